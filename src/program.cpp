#include <cstdlib>
#include <exception>
#include <fstream>
#include <iostream>

#include "host/app.h"
#include "platform/platform.h"
#include "platform/start_failure.h"

namespace {

void printUsage() {
    std::cout << "langmay [--headless] [--steps N] [--picture FILE] [--data FOLDER] [--resources FOLDER]\n"
                 "  --headless          without a window and sound\n"
                 "  --steps N           ends after N steps of the game\n"
                 "  --picture FILE      writes what is shown at the end, as a PNG\n"
                 "  --data FOLDER       where records are kept\n"
                 "  --resources FOLDER  where pictures, fonts and sounds lie\n";
}

struct Arguments {
    platform::PlatformOptions options;
    int steps = 0;
    std::string pictureFile;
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
        else
            result.usable = false;
        if (name == "--steps" && result.steps < 1) result.usable = false;
    }
    return result;
}

void writeFile(const std::string& path, const platform::Bytes& bytes) {
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    if (!file) throw std::runtime_error("cannot write " + path);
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
        App app(machine);
        app.run(arguments.steps);
        if (!arguments.pictureFile.empty()) writeFile(arguments.pictureFile, machine.screenshotPng());
        return 0;
    } catch (const platform::StartFailure& failure) {
        std::cerr << failure.what() << '\n';
    } catch (const std::exception& failure) {
        std::cerr << "The program had to end: " << failure.what() << '\n';
    }
    return 1;
}
