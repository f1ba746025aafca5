/*
 * Holds the find, store, evict and obtain operations of the effect template cache, each a
 * NOT_BUILT body.
 */
#include "world/effect_template_cache.h"

#include "base/not_built.h"

FrameImagePtr EffectTemplateCache::findTemplate(int) const {
    NOT_BUILT();
}

void EffectTemplateCache::cacheTemplate(const FrameImagePtr&) {
    NOT_BUILT();
}

void EffectTemplateCache::evictTemplate(int) {
    NOT_BUILT();
}

void EffectTemplateCache::obtainTemplate(int, bool) {
    NOT_BUILT();
}
