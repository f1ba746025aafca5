#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <unordered_set>
#include <vector>

#include "gfx/image_ptr.h"
#include "world/entities.h"

class ClientInstance;

/// What all monsters of a kind share.
struct MonsterTemplate {
    int id = 0;
    int moveKind = 0;  ///< one of MoveKind
    std::string name;
    std::int64_t hp = 0;
    int range = 0;  ///< half the width of its roaming, 0 never walks
    int speed = 0;
    int arrowKind = 0;     ///< of a ranged attack
    FrameImagePtr frames;  ///< none until wanted
};

/// The monster kinds of the instance, and the pictures that monsters share.
class MonsterTemplates {
public:
    explicit MonsterTemplates(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;
    std::map<int, std::vector<std::vector<int>>> monsterFrameTables;  ///< animation frames by template
    std::vector<MonsterTemplate> templates;                           ///< by template id
    std::vector<int> loadedTemplateIds;      ///< whose frames were loaded, oldest first
    std::unordered_set<int> mapTemplateIds;  ///< of the monsters of the current map; they keep their frames

    ImagePtr monsterHpImage;  ///< the HP strip, which also holds the focus mark
    ImagePtr bigShadowImage;
    FrameImagePtr effectMobFrames;
    FrameImagePtr bossAFrames, bossBFrames;

    MonsterTemplate* find(int templateId) {
        return templateId >= 0 && templateId < int(templates.size()) ? &templates[templateId] : nullptr;
    }
    bool isMapTemplateId(int id) const { return mapTemplateIds.contains(id); }
    void purgeTemplateFrames();  ///< drops the frames that the map doesn't need when many are loaded
    void forgetUnanswered();     ///< the frames that the server never sent
    void loadImages();
    void loadFrames(MonsterTemplate& monster);  ///< from the package, else the server is asked

private:
    void dropFrames(int id);
};
