/*
 * Builds the parts of the platform, finds their folders and ends each frame. The screen is opened
 * first and shared by window, renderer and input; then the data folders are made and leftovers of
 * unfinished writing are cleared away, by a worker if there is a window. A frame ends with showing
 * the picture, reaping the children of opened links and waiting until the next one is due. Where a
 * folder, a font or random numbers cannot be had, a StartFailure carries a message for the player.
 */
#include "platform/platform.h"

#include <fcntl.h>
#include <sys/random.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "platform/audio.h"
#include "platform/clock.h"
#include "platform/fixed_step_loop.h"
#include "platform/folder.h"
#include "platform/glyph_source.h"
#include "platform/input.h"
#include "platform/link_opener.h"
#include "platform/renderer.h"
#include "platform/screen_device.h"
#include "platform/start_failure.h"
#include "platform/threads.h"
#include "platform/user_folder.h"

namespace platform {

namespace {

std::string environment(const char* name) {
    const char* value = std::getenv(name);
    // An unset variable reads as an empty one, since a string cannot be made from null.
    return value ? value : "";
}

std::string dataFolder(const PlatformOptions& options) {
    // Made absolute at once, so that a later change of the working directory does not move the
    // data.
    return options.dataFolder.empty() ? userFolder(options.name)
                                      : std::filesystem::absolute(options.dataFolder).string();
}

std::string resourceFolder(const PlatformOptions& options) {
    if (!options.resourceFolder.empty()) return std::filesystem::absolute(options.resourceFolder);
    // Taking the error here keeps read_symlink from throwing; the path is then empty, and the
    // result is a plain "resources" in the working directory.
    std::error_code unknown;
    return std::filesystem::read_symlink("/proc/self/exe", unknown).parent_path() / "resources";
}

/// Where a program is started without them, its first connections would take their places, and the log's
/// lines.
void fillStandardPlaces() {
    // The system gives out the lowest free number, so the loop fills the gaps from 0 to 2 and
    // stops at the first number above them, which is closed again, or at a failure.
    int place = 0;
    while (place >= 0 && place <= STDERR_FILENO) place = ::open("/dev/null", O_RDWR);
    ::close(place);
}

std::shared_ptr<ScreenDevice> openScreen(const PlatformOptions& options) {
    // Has to come before the screen, whose connection could otherwise take one of these numbers.
    fillStandardPlaces();
    const bool hasWindow = options.display == Display::window;
    return hasWindow ? ScreenDevice::openWindow(options.title, options.width, options.height)
                     : ScreenDevice::openHeadless(options.width, options.height);
}

std::string randomHex() {
    std::uint8_t bytes[16] = {};
    if (::getrandom(bytes, sizeof bytes, 0) != sizeof bytes)
        throw StartFailure(
            "Không lấy được số ngẫu nhiên từ hệ thống. Hãy khởi động lại máy rồi mở lại trò chơi.");
    std::string hex;
    for (const std::uint8_t byte : bytes) {
        // Two digits for each byte, 0xa7 becoming "a7", which makes the 32 characters that
        // deviceIdentifier looks for.
        hex += "0123456789abcdef"[byte >> 4];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

}  // namespace

std::string userFolder(const std::string& program) {
    const std::string shared = environment("XDG_DATA_HOME");
    if (shared.starts_with('/')) return shared + "/" + program;  // the standard wants others ignored
    const std::string home = environment("HOME");
    if (home.empty())
        throw StartFailure(
            "Chưa đặt biến HOME nên không biết lưu dữ liệu ở đâu. Hãy đặt HOME rồi mở lại trò chơi.");
    return home + "/.local/share/" + program;
}

// The screen is opened as an argument and so before any member is built; the standard places are
// filled by then.
Platform::Platform(PlatformOptions platformOptions)
    : Platform(platformOptions, openScreen(platformOptions)) {}

// Without a window there is no worker, and links are only remembered.
Platform::Platform(const PlatformOptions& platformOptions, const std::shared_ptr<ScreenDevice>& screen)
    : options(platformOptions),
      clock(options.clock ? options.clock : std::make_shared<SystemClock>()),
      log(std::make_unique<SystemLog>(options.log)),
      disk(options.display == Display::window ? std::make_unique<Worker>() : nullptr),
      data(std::make_unique<Folder>(dataFolder(options) + "/records", Links::refused, disk.get(), log.get())),
      kept(std::make_unique<Folder>(dataFolder(options) + "/kept", Links::refused)),
      resources(std::make_unique<Folder>(resourceFolder(options), Links::followed)),
      window(std::make_unique<Window>(screen, options.safeArea)),
      renderer(Renderer::create(screen)),
      input(std::make_unique<Input>(screen)),
      audio(std::make_unique<Audio>(options.sound == Sound::on ? Audio::Device::system
                                                               : Audio::Device::silent)),
      links(std::make_unique<LinkOpener>(
          options.display == Display::window ? LinkOpener::Mode::browser : LinkOpener::Mode::onlyRemember)),
      steps(std::make_unique<FixedStepLoop>(*clock)) {
    try {
        data->makeFolder();
        kept->makeFolder();
    } catch (const FileError& refused) {
        // The system's own reason goes to the log, while the player is told what to do.
        log->warning(refused.what());
        throw StartFailure("Trò chơi không ghi được vào thư mục dữ liệu " + dataFolder(options) +
                           ". Hãy cho phép ghi hoặc chọn thư mục khác, rồi mở lại trò chơi.");
    }
    // No start waits for a look at thousands of files.
    const auto tidyUp = [records = data.get()] { records->removeUnfinished(); };
    // Without a worker the tidying is done right here, before the constructor returns.
    disk ? disk->post(tidyUp) : tidyUp();
}

Platform::~Platform() = default;

void Platform::endFrame() {
    // An unseen window is not painted, but the reaping and the waiting go on.
    if (window->isSeen()) renderer->present();
    links->reapChildren();
    // A frame that comes late does not make the next ones hurry.
    nextFrameMicros = std::max(nextFrameMicros + 1'000'000 / window->frameRate(), clock->steadyMicros());
    clock->waitUntil(nextFrameMicros);
}

Bytes Platform::screenshotPng() {
    // Takes the picture from the renderer, so it needs no window.
    return encodePng(renderer->readPicture());
}

FontFilePtr Platform::loadFont(const std::string& resource) const {
    std::optional<Bytes> bytes = resources->read(resource);
    if (!bytes) {
        throw StartFailure("Thiếu phông chữ " + resource + " trong " + resources->root +
                           ". Hãy cài lại trò chơi.");
    }
    return std::make_shared<FontFile>(FontFile{resource, std::move(*bytes)});
}

std::string Platform::deviceIdentifier() const {
    const std::string name = "device-identifier";
    // Only an identifier of full length is taken; a missing one, or one of another length, is
    // replaced by a new one.
    if (const auto stored = kept->read(name); stored && stored->size() == 32)
        return {stored->begin(), stored->end()};
    const std::string identifier = randomHex();
    // Stored before it is handed out, so that the next call finds the same one.
    kept->write(name, {reinterpret_cast<const std::uint8_t*>(identifier.data()), identifier.size()});
    return identifier;
}

}  // namespace platform
