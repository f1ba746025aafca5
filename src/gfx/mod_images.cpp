/*
 * Loads the logos, the menu background and the button pictures of one client. Logos are read on
 * the spot because their size is needed at once; the rest goes through the unpacker. Two tables
 * link each button member to its path, so a new button needs a member and a row.
 */
#include "gfx/mod_images.h"

#include <optional>
#include <string>

#include "base/mod_config.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/picture_unpacker.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/pixels.h"
#include "platform/platform.h"

namespace {

// The member pointer names the field, and the loader applies it to its own object.
struct PairRow {
    ButtonImages ModImages::*pair;
    const char* path;  ///< of the normal picture; the pressed one has an "F" behind it
};

constexpr PairRow imagePairs[] = {
    {&ModImages::capsule, "/mainimage/btnCapsule"},    {&ModImages::earring, "/mainimage/btnEarring"},
    {&ModImages::zone, "/mainimage/btnZone"},          {&ModImages::nextMap, "/mainimage/btnNextMap"},
    {&ModImages::previousMap, "/mainimage/btnPreMap"}, {&ModImages::middleMap, "/mainimage/btnMidMap"},
    {&ModImages::modFunction, "/mainImage/imgModFuc"}, {&ModImages::addOn, "/mainImage/btnNut"},
};
constexpr PairRow musicPairs[] = {
    {&ModImages::musicBack, "/mainImage/btnMusicBack"},
    {&ModImages::musicNext, "/mainImage/btnMusicNext"},
    {&ModImages::musicPlay, "/mainImage/btnMusicPlay"},
};

}  // namespace

// Falls back to 1 while the capsule has no picture, so the layout still gets a size above 0.
int ModImages::buttonSize() const {
    return capsule.normal ? capsule.normal->getWidth() : 1;
}

void ModImages::loadModImages() {
    const ModConfig& config = *client.app.modConfig;
    // Without this a second load would append to the old logos.
    logos.clear();
    for (int i = 0; i < config.logoCount; ++i)
        logos.push_back(client.pictures->loadResImage("/logo/" + std::to_string(i)));
    if (!logos.empty() && logos.front()) {
        // getWidth has already divided by the zoom; this turns it back into pixels and divides by
        // 4. A logo 200 pixels wide at zoom 2 gives 100 * 2 / 4 = 50.
        logoWidth = logos.front()->getWidth() * client.surface->zoom / 4;
        logoHeight = logos.front()->getHeight() * client.surface->zoom / 4;
    }
    const bool isFirst = client.isPrimary() && config.backgroundFlag;
    // The first function captures just the resource folder and the flag; the member is set in the
    // second, which receives the finished picture.
    client.unpacker->load(
        [&resources = *client.platform().resources, isFirst] {
            const std::optional<Bytes> file =
                resources.read(isFirst ? "res/logo/bg-0.png" : "res/logo/bg-1.png");
            return file ? platform::decodePng(*file) : std::nullopt;
        },
        [this](const ImagePtr& picture) { client.pictures->background = picture; }, roomForOwn);
    currentLogo = nullptr;

    const auto load = [&](const PairRow& row) {
        const std::string path = row.path;
        client.unpacker->loadScaled(path, (this->*row.pair).normal);
        client.unpacker->loadScaled(path + "F", (this->*row.pair).pressed);
    };
    for (const PairRow& row : imagePairs) load(row);
    // Other clients leave the music buttons without pictures.
    if (client.isPrimary())
        for (const PairRow& row : musicPairs) load(row);
}
