#pragma once

#include <string>
#include <vector>

namespace platform {

/// Opens web pages in the user's browser.
class LinkOpener {
public:
    enum class Mode { browser, onlyRemember };

    explicit LinkOpener(Mode openMode) : mode(openMode) {}

    bool open(const std::string& link);  ///< false for anything but an http or https address
    void reapChildren();                 ///< once a frame
    bool isWaiting() const { return !children.empty(); }
    const std::string& lastLink() const { return last; }

private:
    const Mode mode;
    std::string last;
    std::vector<int> children;
};

}  // namespace platform
