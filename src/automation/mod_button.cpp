#include "automation/mod_button.h"

#include "automation/mod_images.h"
#include "base/not_built.h"
#include "gfx/image.h"

ModButton::ModButton(ClientInstance& instance, const ButtonImages& pictures, const std::string& text,
                     ActionListener* actions, int action, int centreX, int centreY, int icon)
    : client(instance),
      caption(text),
      listener(actions),
      actionId(action),
      image(pictures.normal),
      pressedImage(pictures.pressed),
      x(centreX),
      y(centreY),
      width(image ? image->getWidth() : 0),
      height(image ? image->getHeight() : 0),
      iconId(icon) {}

void ModButton::paint(DrawSurface&) {
    NOT_BUILT();
}

bool ModButton::hitTest() {
    NOT_BUILT();
}

void ModButton::activate() {
    NOT_BUILT();
}

void ModButton::dispose() {
    NOT_BUILT();
}
