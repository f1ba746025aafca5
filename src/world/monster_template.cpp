/*
 * Loads the frames of a monster template from its own folder, or asks the server for them when
 * that fails. The other methods hold NOT_BUILT() alone.
 */
#include "world/monster_template.h"

#include "base/not_built.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "protocol/request_sender.h"
#include "world/frame_image.h"

bool MonsterTemplates::isMapTemplateId(const std::string&) const {
    NOT_BUILT();
}

void MonsterTemplates::purgeTemplateFrames() {
    NOT_BUILT();
}

void MonsterTemplates::loadImages() {
    NOT_BUILT();
}

void MonsterTemplates::loadFrames(MonsterTemplate& monster) {
    const std::string id = std::to_string(monster.id);
    const std::string folder = "/Mob/" + id;
    monster.frames = std::make_shared<FrameImage>(client);
    if (monster.frames->loadFramesB(folder + "/data"))
        monster.frames->image = client.canvas->loadScaledImage(folder + "/img.png");
    else
        client.requests->requestMonsterTemplate(monster.id);
    // Noted in both cases, so an id in the list doesn't prove that an image was loaded.
    loadedTemplateIds.push_back(id);
}
