#include "gfx/image_region.h"

#include <algorithm>
#include <iterator>

#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "host/client_instance.h"
#include "world/skills/skill_effect_list.h"
#include "world/skills/skill_effect_pictures.h"

ImageRegion::ImageRegion(ClientInstance& client, int skillEffectId)
    : regionImage(client.skillEffects->loadEffectPicture(skillEffectId)), effectId(skillEffectId) {
    if (!regionImage || effectId < 0 || effectId >= std::ssize(skillEffectPictures)) return;
    const SkillEffectPicture& picture = skillEffectPictures[effectId];
    frameWidth = picture.width;
    frameHeight = picture.height / picture.frames;
    frameCount = picture.frames;
}

ImageRegion::ImageRegion(const ImagePtr& image, int width, int height) : regionImage(image) {
    if (!regionImage) return;
    frameWidth = width;
    frameHeight = height;
    frameCount = std::max(1, height == 0 ? 0 : regionImage->getHeight() / height);
}

void ImageRegion::paintFrame(int frame, int x, int y, int transform, int anchor, DrawSurface& g) {
    const int shown = frame >= 0 && frame < frameCount ? frame : frameCount - 1;
    g.drawRegion(regionImage, 0, shown * frameHeight, frameWidth, frameHeight, transform, x, y, anchor);
}
