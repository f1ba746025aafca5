/*
 * Queues drawing and file jobs, which run then works off on several threads in no fixed order.
 * Each picture job builds its own Painter, so jobs share only the maker and whatever their draw
 * functions refer to. The jobs hold a pointer to the maker, so it has to stay in place until run
 * is done.
 */
#include "practice/art/resource_maker.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>

namespace practice {

namespace {

constexpr int largestZoom = 4;

}  // namespace

void ResourceMaker::add(const std::string& name, std::function<platform::Bytes()> make) {
    add([this, name, make = std::move(make)] { write(name, make()); });
}

void ResourceMaker::scaledPicture(const std::string& path, int width, int height, Draw draw) {
    add([=, this] {
        Painter painter(static_cast<float>(width), static_cast<float>(height), largestZoom);
        draw(painter);
        writePicture("res/x4" + path, painter);
    });
}

void ResourceMaker::smallPicture(int number, int width, int height, Draw draw) {
    // The copy for findSmallPicture has to be stored before draw is moved into the job.
    smallPictures.push_back({number, width, height, draw});
    scaledPicture("/SmallImage/Small" + std::to_string(number), width, height, std::move(draw));
}

// The pointer leads into the vector, so use it only until the next smallPicture call.
const ResourceMaker::SmallPicture* ResourceMaker::findSmallPicture(int number) const {
    const auto found = std::ranges::find(smallPictures, number, &SmallPicture::number);
    return found == smallPictures.end() ? nullptr : &*found;
}

void ResourceMaker::zoomPictures(const std::string& path, int width, int height, Draw draw) {
    for (int zoom = 1; zoom <= largestZoom; ++zoom) {
        add([=, this] {
            Painter painter(static_cast<float>(width), static_cast<float>(height), zoom);
            draw(painter);
            writePicture("res/x" + std::to_string(zoom) + path, painter);
        });
    }
}

void ResourceMaker::write(const std::string& name, platform::ByteView bytes) const {
    // res/x4/bg/0.png gives the folder res/x4/bg/; without a slash the folder name is empty, since
    // npos + 1 wraps to 0.
    folder.makeFolder(name.substr(0, name.find_last_of('/') + 1));
    folder.write(name, bytes, platform::Flush::later);
}

void ResourceMaker::writePicture(const std::string& name, const Painter& picture) const {
    write(name + ".png", platform::encodePng(picture.pixels));
}

void ResourceMaker::run() {
    // The picture library sets itself up before the threads start.
    platform::encodePng(platform::Pixels(1, 1));
    std::atomic<std::size_t> next = 0;
    std::mutex failureGuard;
    std::exception_ptr failure;
    const auto work = [&] {
        // next++ gives each index to one thread only. A failed job doesn't stop the rest. Jobs
        // must not add jobs, as the vector is read here without a lock.
        for (std::size_t job = next++; job < jobs.size(); job = next++) {
            try {
                jobs[job]();
            } catch (...) {
                const std::lock_guard lock(failureGuard);
                if (!failure) failure = std::current_exception();
            }
        }
    };
    {
        // The threads join at the end of this block, so the lines after it need no lock.
        // hardware_concurrency may return 0, hence at least one worker.
        std::vector<std::jthread> workers;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
            workers.emplace_back(work);
    }
    jobs.clear();
    if (failure) std::rethrow_exception(failure);
}

}  // namespace practice
