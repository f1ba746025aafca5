/*
 * Defines the character's constructor, countdown, update, painting and task marker functions with
 * bodies that consist of NOT_BUILT() alone.
 */
#include "world/npc_character.h"

#include "base/not_built.h"

// Only the client instance goes on to Character; the six integers are unnamed because nothing here
// reads them.
NpcCharacter::NpcCharacter(ClientInstance& instance, int, int, int, int, int, int) : Character(instance) {
    NOT_BUILT();
}

void NpcCharacter::setNpcCountdown(int, int) {
    NOT_BUILT();
}

void NpcCharacter::update() {
    NOT_BUILT();
}

void NpcCharacter::paint(DrawSurface&) {
    NOT_BUILT();
}

void NpcCharacter::paintNpcName(DrawSurface&) {
    NOT_BUILT();
}

void NpcCharacter::chooseTaskMarker() {
    NOT_BUILT();
}

void NpcCharacter::paintByTemplate(DrawSurface&) {
    NOT_BUILT();
}

void NpcCharacter::paintTemplateParts(DrawSurface&) {
    NOT_BUILT();
}

void NpcCharacter::paintTaskMarker(DrawSurface&) {
    NOT_BUILT();
}
