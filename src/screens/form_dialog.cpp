/*
 * Lays out, updates and paints a titled box with text fields and two buttons while the world runs
 * on behind it. A derived form calls layTitle first, which settles the horizontal measures, then
 * sets boxY and boxHeight itself, and only then lays the buttons. Key presses go to the focused
 * field, and focusIndex remembers which one that was.
 */
#include "screens/form_dialog.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/popup_box.h"
#include "ui/text_field.h"

// A screen 240 wide gives a box of 220 at x 10; one 800 wide gives the full 320 at x 240. The
// title wraps 20 pixels narrower than the box.
int FormDialog::layTitle(const std::string& title, int font) {
    boxWidth = std::min(client.display->screenWidth - 20, 320);
    boxX = (client.display->screenWidth - boxWidth) / 2;
    lines = client.fonts->font(font).splitToLines(title, boxWidth - 20);
    return boxLineHeight * static_cast<int>(lines.size());
}

void FormDialog::layFields(int count, int top) {
    fields.clear();
    for (int i = 0; i < count; ++i) {
        const auto field = std::make_shared<TextField>(client);
        field->x = boxX + 10;
        field->y = top + fieldPitch * i;
        field->width = boxWidth - 20;
        field->height = client.screenShared->fieldHeight + 2;
        field->drawCaret = !client.display->isIPhone;
        fields.push_back(field);
    }
    focusOnly(client.display->isIPhone ? -1 : 0);  // there the keyboard waits for a tap
}

void FormDialog::layButtons(const std::string& leave, int leaveId, const std::string& confirm,
                            int confirmId) {
    // This form is the listener, so a pressed button comes back to the derived class's perform
    // with the id given here.
    const int middle = client.display->screenWidth / 2;
    const int y = boxY + boxHeight + 5;
    left = std::make_shared<Command>(client, leave, this, leaveId, CommandParam{}, middle - 85, y);
    centre = std::make_shared<Command>(client, confirm, this, confirmId, CommandParam{}, middle + 18, y);
}

void FormDialog::focusOnly(int index) {
    // With -1 no field matches and all lose the focus, yet focusIndex becomes 0, so it still
    // points at a field for later steps.
    focusIndex = std::max(0, index);
    for (int i = 0; i < std::ssize(fields); ++i) fields[static_cast<std::size_t>(i)]->focused = i == index;
}

void FormDialog::keyPress(int key) {
    const auto focused = std::ranges::find_if(fields, &TextField::focused);
    if (focused != fields.end()) (*focused)->keyPressed(key);
}

void FormDialog::update() {
    client.world->update();
    // The fields go first, so that a focus they change is taken into focusIndex in the same step.
    for (const auto& field : fields) field->update();
    const auto focused = std::ranges::find_if(fields, &TextField::focused);
    if (focused != fields.end())
        focusIndex = static_cast<int>(focused - fields.begin());
    else if (!client.display->isIPhone)
        focusOnly(focusIndex);  // a tap on a button took it; the next letter still belongs to one of them
}

void FormDialog::paint(DrawSurface& g) {
    client.world->paint(g);
    // The box is placed in screen coordinates, whatever origin painting the world has left.
    g.resetOrigin();
    paintLinedBox(client, g, boxX, boxY, boxWidth, boxHeight, lines);
    for (const auto& field : fields) field->paintField(g);
    Screen::paint(g);
}
