/*
 * Supplies effect templates by id, from memory, from packaged files or by a request to the server.
 * A template that has no file is cached while still empty, so that later animations of the effect
 * share it instead of asking again. Two limits evict old entries, one on the whole cache and one
 * on templates made for map points. Eviction drops the cache's pointer alone, and an animation
 * that uses the template keeps it alive.
 */
#include "world/effects/effect_template_cache.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "base/among.h"
#include "gfx/draw_surface.h"
#include "gfx/picture_files.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/effects/frame_image.h"
#include "world/map/map_tiles.h"

namespace {

// Reaching 11 templates drops the oldest 5 and leaves 6, so the trimming does not recur on every
// insertion.
constexpr int fullCache = 11;
constexpr int evictedAtOnce = 5;
constexpr int mostPointTemplates = 20;

/// Effects 42 to 46 show other pairs of frames of one file.
int fileOf(int effectId) {
    constexpr int sharedFile = 106;
    return effectId >= 42 && effectId <= 46 ? sharedFile : effectId;
}

}  // namespace

FrameImagePtr EffectTemplateCache::findTemplate(int effectId) const {
    // The id is read through each pointer, so the cache must not hold a null one.
    const auto found = std::ranges::find(templateCache, effectId, &FrameImage::id);
    return found == templateCache.end() ? nullptr : *found;
}

std::vector<FrameImagePtr> EffectTemplateCache::templatesOf(int file) const {
    std::vector<FrameImagePtr> found;
    const auto isOfFile = [&](const FrameImagePtr& effect) { return effect && fileOf(effect->id) == file; };
    std::ranges::copy_if(templateCache, std::back_inserter(found), isOfFile);
    // Finds templates that were evicted while an animation still holds them. One that is still
    // cached is in both lists, hence the test against duplicates.
    for (const auto& asked : askedFor)
        if (const FrameImagePtr effect = asked.lock(); isOfFile(effect) && !isAmong(found, effect))
            found.push_back(effect);
    return found;
}

void EffectTemplateCache::cacheTemplate(const FrameImagePtr& frameImage) {
    templateCache.push_back(frameImage);
    if (client.map->mapId != mapNumber::arena && templateCache.size() >= fullCache)
        templateCache.erase(templateCache.begin(), templateCache.begin() + evictedAtOnce);
}

void EffectTemplateCache::evictTemplate(int effectId) {
    const auto found = std::ranges::find(templateCache, effectId, &FrameImage::id);
    if (found != templateCache.end()) templateCache.erase(found);
}

void EffectTemplateCache::forgetUnanswered() {
    // Having no frames is the sign of a missing answer. Once dropped, the effect is loaded or
    // requested afresh the next time it is obtained.
    std::erase_if(templateCache, [](const FrameImagePtr& cached) { return cached->frames.empty(); });
}

FrameImagePtr EffectTemplateCache::obtainTemplate(int effectId, bool trackPoint) {
    if (const FrameImagePtr cached = findTemplate(effectId)) return cached;
    const auto made = std::make_shared<FrameImage>(client);
    // Must be set before loading, since readFormatB looks at the id to decide whether to split the
    // sequence by status.
    made->id = effectId;
    const int file = fileOf(effectId);
    const std::string folder = "/effectdata/" + std::to_string(file);
    // At zoom 2 effect 44 reads /x2/effectdata/106/data, while its picture is named without the
    // zoom folder.
    const std::string data = "/x" + std::to_string(client.surface->zoom) + folder + "/data";
    const bool isFormatA = file > 100 && file < 200;
    if (isFormatA ? made->loadFramesA(data) : made->loadFramesB(data)) {
        made->image = client.pictures->loadScaledImage(folder + "/img.png");
    } else {
        client.requests->requestEffectTemplate(file);
        std::erase_if(askedFor, [](const auto& asked) { return asked.expired(); });
        // Held weakly, so waiting for an answer keeps no unused template alive.
        askedFor.push_back(made);
    }
    cacheTemplate(made);
    if (!trackPoint) return made;
    // Tested before the new id is added, so the queue holds at most 21. An id whose template has
    // already left the cache is simply dropped.
    if (pointTemplateIds.size() > mostPointTemplates) {
        evictTemplate(pointTemplateIds.front());
        pointTemplateIds.erase(pointTemplateIds.begin());
    }
    pointTemplateIds.push_back(effectId);
    return made;
}
