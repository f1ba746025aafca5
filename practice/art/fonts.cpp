#include <stdexcept>
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/resource_maker.h"

namespace practice {

namespace {

/// Narrow, and sharp down to eight pixels with all accents of Vietnamese.
constexpr const char* packagedFonts = "/usr/share/fonts/truetype/clear-sans";

struct Face {
    const char* name;
    const char* file;
};
constexpr Face faces[] = {
    {"barmeneb", "ClearSans-Bold.ttf"},
    {"chelthm", "ClearSans-Medium.ttf"},
    {"staccato", "ClearSans-Bold.ttf"},
};

}  // namespace

void addFonts(ResourceMaker& maker) {
    for (const Face& face : faces) {
        maker.add("FontSys/" + std::string(face.name), [face] {
            const platform::Folder fonts(packagedFonts, platform::Links::followed);
            std::optional<platform::Bytes> bytes = fonts.read(face.file);
            if (!bytes) {
                throw std::runtime_error(
                    "The font " + fonts.root + "/" + face.file +
                    " is missing. Install the package fonts-clear-sans, or start scripts/setup.");
            }
            return std::move(*bytes);
        });
    }
}

}  // namespace practice
