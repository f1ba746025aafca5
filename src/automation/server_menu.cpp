/*
 * Recognises a menu that came from the server and picks entries in it for the automatic features.
 * Both other methods rest on isServerMenuOpen.
 */
#include "automation/auto_features.h"
#include "host/client_instance.h"
#include "ui/menu.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"

bool AutoFeatures::isServerMenuOpen(int npcTemplate) const {
    const Menu& menu = *client.menu;
    if (!menu.showing || menu.closing || menu.commands.empty() || !menu.isServers) return false;
    return npcTemplate == anybody ||
           (menu.npc && menu.npc->npcTemplate && menu.npc->npcTemplate->id == npcTemplate);
}

// Also true for a server menu of another NPC.
bool AutoFeatures::isPlayerChoosing(int npcTemplate) const {
    return client.menu->showing && !isServerMenuOpen(npcTemplate);
}

void AutoFeatures::chooseServerEntry(int index, int npcTemplate) {
    if (!isServerMenuOpen(npcTemplate)) return;
    client.menu->selected = index;
    client.menu->menuPerformSelected();
    // Asked again, since performing the selection may already have closed the menu.
    if (client.menu->showing) client.menu->menuFire();
}
