#pragma once

#include <map>
#include <memory>
#include <vector>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;
class Character;
class SkillEffect;
class SkillObject;

using SkillEffectPtr = std::shared_ptr<SkillEffect>;
using SkillTargets = std::vector<std::shared_ptr<SkillObject>>;

/// The skill effects of one depth.
class SkillEffectList {
public:
    void updateSkillEffects();
    void paintSkillEffects(DrawSurface& g);
    void clearSkillEffects();

    std::vector<SkillEffectPtr> effects;
};

/// The four depths of an instance.
class SkillEffectLists {
public:
    explicit SkillEffectLists(ClientInstance& instance) : client(instance) {}

    void addSkillEffect(const SkillEffectPtr& effect);  ///< to the list of its depth
    void addServerEffect(int type, int variant, int look, int x, int y, int depth, int facing, int duration,
                         const SkillTargets& targets);
    void addServerEffectWithKind(int type, int variant, int look, int x, int y, int depth, int facing,
                                 int duration, const SkillTargets& targets, int grade);
    void addCasterEffect(int type, int variant, int look, const Character& caster,
                         const std::shared_ptr<SkillObject>& target, int depth, int duration, int spread,
                         int grade);
    void updateAllSkillEffects();
    void clearMapSkillEffects();  ///< all but those that lie over the screen
    void clearAllSkillEffects();
    ImagePtr loadEffectPicture(int id);      ///< none for a negative id or a missing picture
    ImageRegionPtr loadEffectStrip(int id);  ///< the same picture by its frames

    ClientInstance& client;
    SkillEffectList screenLayer;
    SkillEffectList frontLayer;
    SkillEffectList middleLayer;
    SkillEffectList backLayer;
    std::map<int, ImagePtr> pictures;  ///< kept until the start menu: a volley asks for one fifteen times
};
