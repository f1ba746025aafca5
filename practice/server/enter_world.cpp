
/*
 * Brings a player into the world: it sends the character with all belongings, the stats, skill
 * bars and task, hands the player to the LivingWorld, and then sends the rest. The messages are
 * bare fields without names, so the order of the writes is the format itself, and a field added or
 * left out shifts all that follow.
 */
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

// The count goes first, then one number for each skill, in which skillId joins kind and level.
void writeSkills(ByteWriter& out, const Player& player) {
    out.writeByte(static_cast<int>(player.skills.size()));
    for (const auto& [kind, level] : player.skills) out.writeShort(skillId(kind, level));
}

void writePortraits(ByteWriter& out) {
    const std::vector<HeadLook> looks = headLooks();
    out.writeShort(static_cast<int>(looks.size()));
    // The look at position i gets the picture portraits + i, so the order of headLooks must match
    // that of the pictures.
    for (std::size_t i = 0; i < looks.size(); ++i)
        writeShorts(out, {looks[i].part, pictures::portraits + static_cast<int>(i)});
}

void sendOwnCharacter(Session& session, const Player& player) {
    ByteWriter out;
    out.writeByte(0);
    out.writeInt(player.id);
    writeBytes(out, {0, player.race});
    out.writeShort(player.head);
    out.writeUTF(player.name);
    writeBytes(out, {0, 0});
    out.writeLong(player.power);
    writeShorts(out, {1, 1});  // what comes back by itself
    out.writeByte(player.race);
    writeSkills(out, player);
    out.writeLong(player.gold);
    for (const int money : {player.rubies, player.gems}) out.writeInt(money);
    writeSlots(out, player.worn);
    writeSlots(out, player.bag);
    writeSlots(out, player.chest);
    writePortraits(out);
    // Each race has three guide pictures in a row: race 2 gets guides + 6, + 7 and + 8.
    const int guide = pictures::guides + player.race * 3;
    writeShorts(out, {guide, guide + 1, guide + 2});
    out.writeByte(0);
    out.writeInt(0);
    out.writeByte(0);
    out.writeShort(-1);
    out.writeByte(0);
    out.writeShort(-1);
    out.writeByte(0);
    session.send(Cmd::ownCharacter, out);
}

void sendSkillBars(Session& session, const Player& player) {
    const auto sendBar = [&](const char* name, const Bytes& kinds) {
        ByteWriter out;
        // The bars share their command with the character itself; 61 here and 0 there tell them
        // apart.
        out.writeByte(61);
        out.writeUTF(name);
        out.writeInt(static_cast<int>(kinds.size()));
        out.writeBytes(kinds);
        session.send(Cmd::ownCharacter, out);
    };
    sendBar("KSkill", player.skillBar);
    sendBar("OSkill", player.skillBar);
    // A negative chosenSkill means none is chosen, and the bar then goes out with length 0.
    sendBar("CSkill",
            player.chosenSkill < 0 ? Bytes() : Bytes{static_cast<std::uint8_t>(player.chosenSkill)});
}

}  // namespace

void enterWorld(Session& session, Player& player) {
    // Has to come first, so that the skills written into the messages are the improved ones.
    improveSkills(player);
    sendOwnCharacter(session, player);
    sendStats(session, player);
    sendSkillBars(session, player);
    sendTask(session, player);
    session.server.world->enter(session, player);
    showFinery(session);
    sendIntrinsic(session);
    sendWhatIsNew(session);
    sayWhatToDo(session);
}

}  // namespace practice
