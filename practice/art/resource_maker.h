#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/folder.h"
#include "practice/art/painter.h"

namespace practice {

/// Collects what is to be made and makes it with all processors.
class ResourceMaker {
public:
    using Draw = std::function<void(Painter&)>;

    explicit ResourceMaker(std::string folderPath)
        : folder(std::move(folderPath), platform::Links::followed) {}

    void add(std::function<void()> job) { jobs.push_back(std::move(job)); }
    void add(const std::string& name, std::function<platform::Bytes()> make);

    /// A picture that the client fits to its zoom: drawn at four pixels a unit.
    void scaledPicture(const std::string& path, int width, int height, Draw draw);
    /// One that the client asks for by number.
    void smallPicture(int number, int width, int height, Draw draw);
    struct SmallPicture {
        int number, width, height;
        Draw draw;
    };
    const SmallPicture* findSmallPicture(int number) const;

    /// A picture that is kept for each zoom.
    void zoomPictures(const std::string& path, int width, int height, Draw draw);

    bool has(const std::string& name) const { return folder.exists(name); }
    void write(const std::string& name, platform::ByteView bytes) const;
    void writePicture(const std::string& name, const Painter& picture) const;

    void run();  ///< throws what the first failed job threw

private:
    platform::Folder folder;
    std::vector<std::function<void()>> jobs;
    std::vector<SmallPicture> smallPictures;
};

}  // namespace practice
