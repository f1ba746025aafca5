#pragma once

#include <memory>
#include <vector>

#include "world/entities.h"

class ClientInstance;

/// The effect templates of an instance by effect id. An animation holds its own one longer than the cache
/// does, and takes a newer one when there is one.
class EffectTemplateCache {
public:
    explicit EffectTemplateCache(ClientInstance& instance) : client(instance) {}

    FrameImagePtr findTemplate(int effectId) const;
    /// Some effects share one; also those only in use.
    std::vector<FrameImagePtr> templatesOf(int file) const;
    void cacheTemplate(const FrameImagePtr& frameImage);
    void evictTemplate(int effectId);
    void forgetUnanswered();  ///< the templates that the server never sent
    /// Loads the template or asks the server for it; trackPoint is set for animations placed at a point.
    FrameImagePtr obtainTemplate(int effectId, bool trackPoint);

    ClientInstance& client;
    std::vector<FrameImagePtr> templateCache;  ///< oldest first
    std::vector<int> pointTemplateIds;         ///< templates loaded for point animations, oldest first

private:
    std::vector<std::weak_ptr<FrameImage>> askedFor;  ///< of the server
};
