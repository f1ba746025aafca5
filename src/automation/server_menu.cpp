#include <variant>

#include "automation/auto_features.h"
#include "base/among.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/world_actions.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/scene.h"

namespace {

constexpr int serverEntryActions[] = {worldAction::chooseNpcEntry, canvasAction::npcEntry,
                                      canvasAction::npcEntryToo};

/// Who stands on the map and offers this entry; none when the speaker is not here.
NpcPtr speakerHere(const ClientInstance& client, const Command& entry) {
    const auto* who = std::get_if<CharacterPtr>(&entry.parameter);
    const NpcPtr npc = who ? std::dynamic_pointer_cast<NpcCharacter>(*who) : client.menu->npc;
    return npc;
}

}  // namespace

bool AutoFeatures::isServerMenuOpen(int npcTemplate) const {
    const Menu& menu = *client.menu;
    if (!menu.showing || menu.closing || menu.commands.empty()) return false;
    const Command& entry = *menu.commands.front();
    if (!isAmong(serverEntryActions, entry.actionId)) return false;
    const NpcPtr speaker = speakerHere(client, entry);
    if (npcTemplate == nobodyHere) return true;
    return speaker && speaker->npcTemplate && speaker->npcTemplate->id == npcTemplate;
}

bool AutoFeatures::isPlayerChoosing(int npcTemplate) const {
    return client.menu->showing && !isServerMenuOpen(npcTemplate);
}

void AutoFeatures::chooseServerEntry(int index, int npcTemplate) {
    if (!isServerMenuOpen(npcTemplate)) return;
    client.menu->selected = index;
    client.menu->menuPerformSelected();
    if (client.menu->showing) client.menu->menuFire();
}
