/*
 * Draws a figure by looking up one frame per part and placing it relative to the feet. The pose's
 * place and the part's own frame each add an offset. For a figure facing left, the horizontal
 * offset, the picture and its anchor are all mirrored, and the three must change together.
 */
#include "world/people/posed_figure.h"

#include "gfx/draw_anchors.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"

namespace {

// Stands in for a missing part or frame, so callers of frameOf need no null check.
constexpr PartFrame nothing{.imageId = -1};

}  // namespace

void PosedFigure::paint(DrawSurface& g, int headId, int bodyId, int legId) const {
    const auto& parts = client.gameData->partTemplates;
    paintPart(g, parts.find(headId), Character::slotHead);
    paintPart(g, parts.find(legId), Character::slotLeg);
    paintPart(g, parts.find(bodyId), Character::slotBody);
}

void PosedFigure::paintPart(DrawSurface& g, const PartTemplate* part, Character::PartSlot slot) const {
    client.smallImages->drawSmallImage(g, frameOf(part, slot).imageId, leftOf(part, slot), topOf(part, slot),
                                       transform(), anchor());
}

bool PosedFigure::isUnpacked(const PartTemplate* part, Character::PartSlot slot) const {
    return client.smallImages->isUnpacked(frameOf(part, slot).imageId);
}

const PartFrame& PosedFigure::frameOf(const PartTemplate* part, Character::PartSlot slot) const {
    const auto frame = static_cast<std::size_t>(places[slot].frame);
    return part && frame < part->frames.size() ? part->frames[frame] : nothing;
}

int PosedFigure::leftOf(const PartTemplate* part, Character::PartSlot slot) const {
    // With x 100 and offsets adding up to 7, the result is 107 facing right and 93 facing left.
    return x + side * (places[slot].dx + frameOf(part, slot).dx);
}

int PosedFigure::topOf(const PartTemplate* part, Character::PartSlot slot) const {
    // The place's dy counts upwards, the frame's downwards: y 200, place 40 and frame 3 give 163.
    return y + frameOf(part, slot).dy - places[slot].dy;
}

int PosedFigure::transform() const {
    return side == 1 ? RegionTransform::none : RegionTransform::mirrored;
}

int PosedFigure::anchor() const {
    return side == 1 ? 0 : DrawAnchors::TOP_RIGHT;
}
