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

void printUsage() {
    std::cout << "langmay [--headless] [--steps N] [--picture FILE] [--data FOLDER] [--resources FOLDER] "
                 "[--settings FILE]\n"
                 "  --headless          without a window and sound\n"
                 "  --steps N           ends after N steps of the game\n"
                 "  --picture FILE      writes what is shown at the end, as a PNG\n"
                 "  --data FOLDER       where records are kept\n"
                 "  --resources FOLDER  where pictures, fonts and sounds lie\n"
                 "  --settings FILE     servers and more; without it settings.toml in the data folder\n";
}

struct Arguments {
    platform::PlatformOptions options;
    int steps = 0;
    std::string pictureFile;
    std::string settingsFile;
    bool usable = true;
};

Arguments readArguments(int count, char** values) {
    Arguments result;
    result.options.name = "langmay";
    result.options.title = "Làng Mây";
    for (int i = 1; i < count; ++i) {
        const std::string name = values[i];
        if (name == "--headless") {
            result.options.display = platform::Display::headless;
            result.options.sound = platform::Sound::off;
            continue;
        }
        if (++i >= count) {
            result.usable = false;
            break;
        }
        const std::string value = values[i];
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
            result.usable = false;
        if (name == "--steps" && result.steps < 1) result.usable = false;
    }
    return result;
}

/// Single pictures may be missing; without any the player would look at a black window.
void requirePictures(const platform::Platform& machine) {
    if (!machine.resources->exists("res"))
        throw platform::StartFailure("Thiếu thư mục hình ảnh " + machine.resources->root +
                                     "/res. Hãy cài lại tài nguyên của trò chơi.");
}

void showIcon(const platform::Platform& machine) {
    const std::optional<platform::Bytes> file = machine.resources->read("res/icon.png");
    const auto icon = file ? platform::decodePng(*file) : std::nullopt;
    if (icon) machine.window->setIcon(*icon);
}

/// Whoever started the game from a menu sees no terminal.
void tellFailure(const Arguments& arguments, const std::string& text) {
    std::cerr << text << '\n';
    if (arguments.options.display == platform::Display::window)
        platform::showFailure(arguments.options.title, text);
}

void writeFile(const std::string& path, const platform::Bytes& bytes) {
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    if (!file) throw std::runtime_error("cannot write " + path);
}

void takeSettings(App& app, const std::string& chosenFile) {
    const platform::Platform& machine = app.platform;
    const auto dataFolder = std::filesystem::path(machine.data->root).parent_path();
    const std::string path = chosenFile.empty() ? (dataFolder / "settings.toml").string() : chosenFile;
    std::ifstream file(path, std::ios::binary);
    file.peek();  // a folder can be opened, but not read
    if (!file) {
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
    if (!arguments.usable) {
        printUsage();
        return 2;
    }
    try {
        platform::Platform machine(arguments.options);
        requirePictures(machine);
        showIcon(machine);
        App app(machine);
        takeSettings(app, arguments.settingsFile);
        app.run(arguments.steps);
        if (!arguments.pictureFile.empty()) writeFile(arguments.pictureFile, machine.screenshotPng());
        return 0;
    } catch (const platform::StartFailure& failure) {
        tellFailure(arguments, failure.what());
    } catch (const std::exception& failure) {
        tellFailure(arguments, std::string("Trò chơi phải dừng lại: ") + failure.what());
    }
    return 1;
}
