/*
 * Defines the constructor, update, paint, command and harvest functions with NOT_BUILT() as their
 * whole body.
 */
#include "world/npc_with_button.h"

#include "base/not_built.h"

// All seven arguments go on to NpcCharacter, whose constructor runs before this body.
NpcWithButton::NpcWithButton(ClientInstance& instance, int index, int statusByte, int atX, int atY,
                             int templateId, int portrait)
    : NpcCharacter(instance, index, statusByte, atX, atY, templateId, portrait) {
    NOT_BUILT();
}

void NpcWithButton::update() {
    NOT_BUILT();
}

void NpcWithButton::paint(DrawSurface&) {
    NOT_BUILT();
}

void NpcWithButton::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void NpcWithButton::rebuildButton() {
    NOT_BUILT();
}

void NpcWithButton::stepHarvest() {
    NOT_BUILT();
}
