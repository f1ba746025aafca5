/*
 * Loads the frames of monster kinds when asked and drops them again to limit how many stay loaded.
 * `loadedTemplateIds` holds the load order, and drops go through `dropFrames`, which keeps that
 * list and the templates in step. Kinds on the current map are spared by the purge and by the
 * limit.
 */
#include "world/monsters/monster_template.h"

#include <algorithm>

#include "gfx/picture_unpacker.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/effects/frame_image.h"

void MonsterTemplates::purgeTemplateFrames() {
    constexpr int many = 10;
    const auto hasFrames = [](const MonsterTemplate& monster) { return monster.frames != nullptr; };
    if (std::ranges::count_if(templates, hasFrames) < many) return;
    for (MonsterTemplate& monster : templates)
        if (!isMapTemplateId(monster.id)) dropFrames(monster.id);
}

void MonsterTemplates::forgetUnanswered() {
    // Frames that are still empty were created by `loadFrames` but never filled.
    for (const MonsterTemplate& monster : templates)
        if (monster.frames && monster.frames->frames.empty()) dropFrames(monster.id);
}

void MonsterTemplates::dropFrames(int id) {
    std::erase(loadedTemplateIds, id);
    if (MonsterTemplate* monster = find(id)) monster->frames = nullptr;
}

void MonsterTemplates::loadImages() {
    client.unpacker->loadScaled("/mainImage/myTexture2dmobHP.png", monsterHpImage);
    client.unpacker->loadScaled("/mainImage/shadowBig.png", bigShadowImage);
}

void MonsterTemplates::loadFrames(MonsterTemplate& monster) {
    constexpr std::size_t mostLoaded = 15;
    // Taken out first, so the id moves to the newest end and can't be chosen for dropping below.
    std::erase(loadedTemplateIds, monster.id);
    const auto notNeeded =
        std::ranges::find_if(loadedTemplateIds, [&](int id) { return !isMapTemplateId(id); });
    if (loadedTemplateIds.size() > mostLoaded && notNeeded != loadedTemplateIds.end()) dropFrames(*notNeeded);

    const std::string folder = "/Mob/" + std::to_string(monster.id);
    monster.frames = std::make_shared<FrameImage>(client);
    // The callback holds the frames themselves, so a picture that arrives after `dropFrames` still
    // has a valid place to go.
    if (monster.frames->loadFramesB(folder + "/data"))
        client.unpacker->loadScaled(folder + "/img.png", [frames = monster.frames](const ImagePtr& picture) {
            frames->image = picture;
        });
    else
        client.requests->requestMonsterTemplate(monster.id);
    loadedTemplateIds.push_back(monster.id);
}
