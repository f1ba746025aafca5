#pragma once

#include <vector>

#include "world/entities.h"

class ClientInstance;

/// The effect templates of an instance by effect id. Animations look theirs up at every step, so that an
/// evicted template can go and come back.
class EffectTemplateCache {
public:
    explicit EffectTemplateCache(ClientInstance& instance) : client(instance) {}

    FrameImagePtr findTemplate(int effectId) const;
    std::vector<FrameImagePtr> templatesOf(int file) const;  ///< some effects share a file
    void cacheTemplate(const FrameImagePtr& frameImage);
    void evictTemplate(int effectId);
    void forgetUnanswered();  ///< the templates that the server never sent
    /// Loads the template or asks the server for it; trackPoint is set for animations placed at a point.
    void obtainTemplate(int effectId, bool trackPoint);

    ClientInstance& client;
    std::vector<FrameImagePtr> templateCache;  ///< oldest first
    std::vector<int> pointTemplateIds;         ///< templates loaded for point animations, oldest first
};
