#include <stdexcept>
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/resource_maker.h"

namespace practice {

namespace {

/// Narrow, and clear down to nine pixels with all accents of Vietnamese. The same letters in every Debian
/// release from 12 on, so that texts have the same room everywhere.
constexpr const char* packagedFonts = "/usr/share/fonts/truetype";

struct Face {
    const char* name;
    const char* file;
};
constexpr Face faces[] = {
    {"barmeneb", "noto/NotoSansDisplay-Bold.ttf"},
    {"chelthm", "noto/NotoSansDisplay-Regular.ttf"},
    {"staccato", "noto/NotoSansDisplay-Bold.ttf"},
    {"symbols", "dejavu/DejaVuSans.ttf"},  // stars, hearts, faces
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
                    " is missing. Install fonts-noto-core and fonts-dejavu-core, or start scripts/setup.");
            }
            return std::move(*bytes);
        });
    }
}

}  // namespace practice
