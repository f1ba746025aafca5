/*
 * Keeps the running skill effects in four lists by depth, and steps, paints and clears them. New
 * effects, from the game or from another effect, are built here and sorted into a list by
 * addSkillEffect. An effect leaves its list in the step in which it sets ended. Pictures are
 * loaded once by id and shared between effects, while each request for a strip gets its own frame
 * data.
 */
#include "world/skills/skill_effect_list.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "base/server_limits.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "host/client_instance.h"
#include "world/people/character.h"
#include "world/skills/skill_effect.h"
#include "world/skills/skill_effect_pictures.h"

void SkillEffectList::updateSkillEffects() {
    // Backwards: what an effect adds waits for the next step.
    for (std::size_t left = effects.size(); left > 0; --left) {
        // An update may shorten the list, even empty it; the count then runs down until it fits
        // again.
        if (left > effects.size()) continue;
        // The copied pointer keeps the effect alive if its own update takes it out of the list.
        // For the same reason it is erased by value below, as its index may have changed.
        const SkillEffectPtr effect = effects[left - 1];
        effect->update();
        if (effect->ended) std::erase(effects, effect);
    }
}

void SkillEffectList::paintSkillEffects(DrawSurface& g) {
    for (const SkillEffectPtr& effect : effects) effect->paint(g);
}

void SkillEffectList::clearSkillEffects() {
    effects.clear();
}

void SkillEffectLists::addSkillEffect(const SkillEffectPtr& effect) {
    SkillEffectList& list = effect->depth == SkillEffectDepth::screen   ? screenLayer
                            : effect->depth == SkillEffectDepth::front  ? frontLayer
                            : effect->depth == SkillEffectDepth::middle ? middleLayer
                                                                        : backLayer;
    serverLimits::add(list.effects, effect);
}

void SkillEffectLists::updateAllSkillEffects() {
    // The order matters for effects that start others: a flash put into a list further on is still
    // updated in this same call, one put into an earlier list waits for the next.
    for (SkillEffectList* list : {&screenLayer, &middleLayer, &frontLayer, &backLayer})
        list->updateSkillEffects();
}

void SkillEffectLists::clearMapSkillEffects() {
    for (SkillEffectList* list : {&frontLayer, &middleLayer, &backLayer}) list->clearSkillEffects();
}

void SkillEffectLists::clearAllSkillEffects() {
    clearMapSkillEffects();
    screenLayer.clearSkillEffects();
    // Only the full clearing drops the pictures; after a map change they are still there for the
    // next effects.
    pictures.clear();
}

ImagePtr SkillEffectLists::loadEffectPicture(int id) {
    if (id < 0) return nullptr;
    // Makes an empty entry for a new id. If the load yields nothing, the entry stays empty and the
    // next call tries again.
    ImagePtr& picture = pictures[id];
    if (!picture) picture = client.pictures->loadImage("/e/e_" + std::to_string(id) + ".png");
    return picture;
}

ImageRegionPtr SkillEffectLists::loadEffectStrip(int id) {
    const ImagePtr image = loadEffectPicture(id);
    const auto strip = std::make_shared<ImageRegion>(image, 0, 0);
    strip->effectId = id;
    // The caller gets a strip in any case, but without frame sizes from the table when there is no
    // picture or no row for the id. A negative id has no picture, so it never reaches the table.
    if (!image || id >= std::ssize(skillEffectPictures)) return strip;
    const SkillEffectPicture& picture = skillEffectPictures[id];
    strip->frameWidth = picture.width;
    // Frames lie one below the other: a picture 120 high with 4 frames gives 30 each.
    strip->frameHeight = picture.height / picture.frames;
    strip->frameCount = picture.frames;
    return strip;
}

void SkillEffectLists::addServerEffectWithKind(int type, int variant, int look, int x, int y, int depth,
                                               int facing, int duration, const SkillTargets& targets,
                                               int grade) {
    addSkillEffect(std::make_shared<SkillEffect>(client, type, variant, look, x, y, depth, facing, duration,
                                                 targets, grade));
}

void SkillEffectLists::addServerEffect(int type, int variant, int look, int x, int y, int depth, int facing,
                                       int duration, const SkillTargets& targets) {
    addServerEffectWithKind(type, variant, look, x, y, depth, facing, duration, targets, 0);
}

void SkillEffectLists::addCasterEffect(int type, int variant, int look, const Character& caster,
                                       const std::shared_ptr<SkillObject>& target, int depth, int duration,
                                       int spread, int grade) {
    addSkillEffect(std::make_shared<SkillEffect>(client, type, variant, look, caster.cloneCaster(), target,
                                                 depth, duration, spread, grade));
}
