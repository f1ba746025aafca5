/*
 * Keeps flags in step with the server: the choices offered in the panel, the flag a character
 * carries and the picture that belongs to a flag number. One command covers all three, and its
 * first byte picks the row in flagMessages. A character's flag and a flag's picture arrive
 * separately and are matched by the flag number, for which world->pairList remembers the pictures.
 */
#include <algorithm>
#include <memory>
#include <string>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/item_records.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "world/data/item.h"
#include "world/data/item_templates.h"
#include "world/people/character.h"
#include "world/people/flag_image.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// A choice of the flag list; its place there is the flag's number, so that an unknown item keeps it.
ItemPtr readFlagChoice(ClientInstance& client, ByteReader& in) {
    constexpr int noItem = -1;
    const auto choice = std::make_shared<Item>();
    const int templateId = in.readShort();
    // No options follow a missing item, so reading on would eat into the next choice. The blank
    // item is returned to hold the place.
    if (templateId == noItem) return choice;
    choice->itemTemplate = client.itemTemplates->get(templateId);
    choice->options = readItemOptions(client, in, in.readCountOrNone());
    return choice;
}

void onFlagChoices(ClientInstance& client, ByteReader& in) {
    client.panel->flagList =
        readList(in, in.readCount(), emptyItemBytes, [&](int) { return readFlagChoice(client, in); });
    client.panel->openFlagList();
    client.panel->show();
}

void onCharacterFlag(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const int flag = in.readByte();
    client.logger->debugLog("---------------actionFlag1:  " + std::to_string(charId) + " : " +
                            std::to_string(flag));
    // Somebody who isn't found has no flagId to set, but the world screen is told all the same.
    if (const CharacterPtr who = findCharacter(client, charId)) who->flagId = flag;
    client.world->setCharAction(charId, flag);
}

void onFlagImage(ClientInstance& client, ByteReader& in) {
    const int flag = in.readByte();
    const int picture = in.readShort();
    auto& pictures = client.world->pairList;
    // The list holds one picture for a flag number: a second message for flag 3 changes the entry
    // instead of adding another.
    const auto known = std::ranges::find(pictures, flag, [](const auto& one) { return one->cflag; });
    if (known != pictures.end())
        (*known)->IDimageFlag = picture;
    else
        pictures.push_back(std::make_shared<FlagImage>(FlagImage{flag, picture}));
    const auto show = [&](const CharacterPtr& who) {
        // Those who already carry the flag get the picture at once, as their flagId may have been
        // set before it arrived.
        if (who->flagId == flag) who->flagImageId = picture;
    };
    std::ranges::for_each(client.scene->characters, show);
    // The player is reached through players, so the update doesn't depend on the scene's list
    // holding them.
    show(client.players->getMyCharacter());
}

constexpr MessageRow flagMessages[] = {
    {0, "FLAG_CHOICES", onFlagChoices},
    {1, "CHARACTER_FLAG", onCharacterFlag},
    {2, "FLAG_IMAGE", onFlagImage},
};

void onFlag(ClientInstance& client, ByteReader& in) {
    // This byte is the number within flagMessages, not the command, which flagTable has matched
    // already.
    runRow(flagMessages, in.readByte(), client, in);
}

constexpr MessageRow flagTable[] = {
    {Cmd::flag, "FLAG", onFlag, AnsweredBy::controller2},
};

}  // namespace

const TopicRows flagRows = flagTable;
