#pragma once

#include "platform/quad_sink.h"
#include "platform/texture.h"

namespace platform {

/// Takes quads one by one and hands over those that follow each other with one texture as one run.
class QuadBatch {
public:
    explicit QuadBatch(QuadSink& quadSink) : sink(quadSink) {}

    void add(const TexturePtr& newTexture, BlendMode newBlend, const Quad& quad) {
        if (newTexture != texture || newBlend != blend) {
            flush();
            texture = newTexture;
            blend = newBlend;
        }
        quads.push_back(quad);
    }

    void flush() {
        if (quads.empty()) return;
        handedOver.clear();      // here, so that quads whose painting failed don't come back
        handedOver.swap(quads);  // the sink may ask for a flush itself
        sink.draw(texture.get(), blend, handedOver);
    }

    void setClip(std::optional<PixelRect> clip) {
        flush();
        sink.setClip(clip);
    }

private:
    QuadSink& sink;
    TexturePtr texture;  ///< kept alive until its quads are painted
    BlendMode blend = BlendMode::alpha;
    std::vector<Quad> quads, handedOver;
};

}  // namespace platform
