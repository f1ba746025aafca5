/*
 * Starts the game from the command line and turns the outcome into an exit code: 0 after a run or
 * the help text, 2 for a refused option, 1 for a failure. `main` reads the arguments before it
 * touches the platform, then checks the pictures, sets the icon, makes the App, hands it the
 * settings and runs it. The settings go into the App's `modConfig`, so they can be read only once
 * it exists, and have to be there before `run`. The final picture is taken while the platform is
 * still alive.
 */
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

#include "host/app.h"
#include "host/settings_file.h"
#include "platform/folder.h"
#include "platform/pixels.h"
#include "platform/platform.h"
#include "platform/start_failure.h"
#include "platform/window.h"

namespace {

constexpr const char* usage =
    R"(langmay [--headless] [--steps N] [--picture TỆP] [--data THƯ_MỤC] [--resources THƯ_MỤC] [--settings TỆP]
  --headless           không mở cửa sổ, không có âm thanh
  --steps N            dừng sau N bước của trò chơi
  --picture TỆP        lưu hình cuối cùng thành tệp PNG
  --data THƯ_MỤC       nơi lưu dữ liệu
  --resources THƯ_MỤC  nơi có hình ảnh, phông chữ và âm thanh
  --settings TỆP       máy chủ và các cài đặt khác; nếu không có: settings.toml trong thư mục dữ liệu
)";

struct Arguments {
    platform::PlatformOptions options;
    int steps = 0;
    std::string pictureFile;
    std::string settingsFile;
    std::string refused;  ///< the option that makes no sense; empty when all do
};

// Stops at the first option it refuses and leaves the rest unread. `--help` has no branch of its
// own: it comes out as refused, and `main` looks for it there before it complains.
Arguments readArguments(int count, char** values) {
    Arguments result;
    result.options.name = "langmay";
    result.options.title = "Làng Mây";
    for (int i = 1; i < count && result.refused.empty(); ++i) {
        const std::string name = values[i];
        if (name == "--headless") {
            result.options.display = platform::Display::headless;
            result.options.sound = platform::Sound::off;
            continue;
        }
        // Every option from here on takes the next argument as its value, even one that looks like
        // an option: `--data --headless` names a folder called `--headless`.
        const bool hasValue = ++i < count;
        const std::string value = hasValue ? values[i] : "";
        if (name == "--steps")
            result.steps = std::atoi(value.c_str());
        else if (name == "--picture")
            result.pictureFile = value;
        else if (name == "--data")
            result.options.dataFolder = value;
        else if (name == "--resources")
            result.options.resourceFolder = value;
        else if (name == "--settings")
            result.settingsFile = value;
        else
            result.refused = name;
        // `atoi` gives 0 for text without a leading number, so `--steps abc` is refused just as
        // `--steps 0` is. An option at the end of the line with no value is refused as well. Thus
        // `steps` is 0 only when the option was not given.
        if (!hasValue || (name == "--steps" && result.steps < 1)) result.refused = name;
    }
    return result;
}

/// Single pictures may be missing; without any the player would look at a black window.
void requirePictures(const platform::Platform& machine) {
    // Looks for the folder alone, not for what is in it.
    if (!machine.resources->exists("res"))
        throw platform::StartFailure("Thiếu thư mục hình ảnh " + machine.resources->root +
                                     "/res. Hãy cài lại trò chơi.");
}

void showIcon(const platform::Platform& machine) {
    const std::optional<platform::Bytes> file = machine.resources->read("res/icon.png");
    // A missing icon and one that cannot be decoded end the same way: the window keeps the icon it
    // has.
    const auto icon = file ? platform::decodePng(*file) : std::nullopt;
    if (icon) machine.window->setIcon(*icon);
}

/// Whoever started the game from a menu sees no terminal.
void tellFailure(const Arguments& arguments, const std::string& text) {
    std::cerr << text << '\n';
    // A headless run gets the text on the error stream only.
    if (arguments.options.display == platform::Display::window)
        platform::showFailure(arguments.options.title, text);
}

void writeFile(const std::string& path, const platform::Bytes& bytes) {
    // Binary mode keeps the bytes as they are; text mode on Windows would turn each line feed in
    // the PNG into two bytes.
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    // Catches a failed opening too, since writing to a stream that has failed leaves it failed.
    if (!file) throw std::runtime_error("không ghi được " + path);
}

void takeSettings(App& app, const std::string& chosenFile) {
    const platform::Platform& machine = app.platform;
    // The default file lies beside the data root, not in it: a root of `/a/b` gives
    // `/a/settings.toml`.
    const auto dataFolder = std::filesystem::path(machine.data->root).parent_path();
    const std::string path = chosenFile.empty() ? (dataFolder / "settings.toml").string() : chosenFile;
    std::ifstream file(path, std::ios::binary);
    file.peek();  // a folder can be opened, but not read
    // An empty file passes this test: `peek` then sets only the end flag, which `!file` does not
    // count as a failure.
    if (!file) {
        // Having no default file is normal and stays quiet. A warning is due when the user named
        // the file, or when it exists and cannot be read. Either way the game goes on without it.
        if (!chosenFile.empty() || std::filesystem::exists(path)) machine.log->warning("cannot read " + path);
        return;
    }
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    readSettings(text, *app.modConfig,
                 [&](const std::string& complaint) { machine.log->warning(path + ", " + complaint); });
}

}  // namespace

int main(int count, char** values) {
    const Arguments arguments = readArguments(count, values);
    if (arguments.refused == "--help") {
        std::cout << usage;
        return 0;
    }
    if (!arguments.refused.empty()) {
        std::cerr << "Tùy chọn " << arguments.refused << " không hợp lệ. Cách dùng:\n" << usage;
        return 2;
    }
    try {
        platform::Platform machine(arguments.options);
        requirePictures(machine);
        showIcon(machine);
        App app(machine);
        takeSettings(app, arguments.settingsFile);
        // 0 when no `--steps` was given.
        app.run(arguments.steps);
        if (!arguments.pictureFile.empty()) writeFile(arguments.pictureFile, machine.screenshotPng());
        return 0;
    } catch (const platform::StartFailure& failure) {
        // By now the App and the platform are gone, as they were made inside the `try`, so the
        // message cannot lean on them. This text is shown as it stands; other failures get a
        // sentence in front. This handler has to come before the general one, which would
        // otherwise take both kinds.
        tellFailure(arguments, failure.what());
    } catch (const std::exception& failure) {
        tellFailure(arguments, std::string("Trò chơi phải dừng lại: ") + failure.what());
    }
    return 1;
}
