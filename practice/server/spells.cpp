/*
 * Works out which skill a visitor's pose stands for and carries out its effect on the people and
 * beasts of a place. cast takes the phases a client reports, while support and holdStruck deal
 * with skills aimed at a target; these three read the strength for the known level through castOf.
 * What lasts is timed in beats: holdFor and callSwallow queue a ready-made closing message in
 * spells, and endSpells sends it when its beat has come. So endSpells has to run as beats
 * advances, or clients would not be told that a hold is over.
 */
#include <algorithm>
#include <cstdlib>

#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

/// As clients number the steps of a skill; most are told to the others as they were asked for.
enum Phase {
    use = 0,
    recoveryOn = 1,
    recoverySecond = 2,
    recoveryOff = 3,
    charge = 4,
    gathering = 7,
    released = 8,
    shield = 9,
    song = 10
};
/// What takes hold of somebody, as clients number it.
enum Hold { none = 0, bound = 32, shielded = 33, asleep = 41 };

constexpr int supportKind = 2, flashSkill = 6, swallowSkill = 12, sleepSkill = 22, bindSkill = 23;
// Rounded down to whole beats, so a beat that does not divide 1000 ms makes each second a little
// short.
constexpr int beatsASecond = 1000 / LivingWorld::beatMs;

// All zeros for a pose that is no skill; the skill and kind numbers compared here are not 0, so
// such a cast matches none of them.
struct Cast {
    int skill = 0, kind = 0;
    int strength = 0;  ///< seconds or percent, as its description says
};

// A skill the player has not learned counts as level 1. Levels start at 1 and the table at 0, so
// level 3 reads levels[2]; at throws for a level the table lacks.
Cast castOf(const Visitor& who) {
    const SkillKind* kind = skillOfPose(who.pose);
    if (!kind) return {};
    const auto known = who.player->skills.find(kind->id);
    const int level = known == who.player->skills.end() ? 1 : known->second;
    return {kind->id, kind->kind, kind->levels.at(static_cast<std::size_t>(level - 1)).damagePercent};
}

Hold holdOf(const Cast& cast) {
    return cast.skill == sleepSkill ? asleep : cast.skill == bindSkill ? bound : none;
}

ByteWriter phaseMessage(const Person& who, int phase) {
    ByteWriter out;
    out.writeByte(phase);
    out.writeInt(who.id);
    out.writeShort(who.pose);
    return out;
}

// A beast goes out as one byte, its index in the place, a person as a whole id. The holder's id
// follows only when a bound hold begins.
ByteWriter holdMessage(bool isOn, bool isBeast, Hold hold, int target, const Person& holder) {
    ByteWriter out;
    writeBytes(out, {isOn, isBeast, hold});
    isBeast ? out.writeByte(target) : out.writeInt(target);
    if (isOn && hold == bound) out.writeInt(holder.id);
    return out;
}

}  // namespace

// For a beast, target is the index in place.beasts, and at throws when it is out of range; for a
// person it is the id. A hold of 4 seconds ends at beats + 4 * beatsASecond. The queued spells
// keep the address of place, so it must not move or go before they end.
void LivingWorld::holdFor(int seconds, Place& place, const Person& holder, int hold, int target,
                          bool isBeast) {
    const auto kind = static_cast<Hold>(hold);
    tell(place, Cmd::holdEffect, holdMessage(true, isBeast, kind, target, holder));
    const int end = beats + seconds * beatsASecond;
    if (isBeast) place.beasts.at(static_cast<std::size_t>(target)).beatsToAct = seconds * beatsASecond;
    // The closing message is built now, so endSpells needs neither holder nor target later.
    const auto release = [&](bool wasBeast, int whom) {
        spells.push_back({end, &place, Cmd::holdEffect, holdMessage(false, wasBeast, kind, whom, holder)});
    };
    release(isBeast, target);
    if (kind == bound) release(false, holder.id);  // who holds is freed by a message of his own
}

void LivingWorld::endSpells() {
    // The predicate sends while it sorts out, so an ended spell is told once and dropped. Nothing
    // called here may add to spells while erase_if walks it.
    std::erase_if(spells, [this](const Spell& spell) {
        if (spell.end > beats) return false;
        tell(*spell.place, spell.command, spell.release);
        // An owner who has gone elsewhere is no longer reached through the old place and gets the
        // message directly.
        Session* follower = findSession(spell.follower);
        if (follower && follower->visitor->place != spell.place) follower->send(spell.command, spell.release);
        return true;
    });
}

// Whoever is down is raised instead, and the percentage does not count. Others gain a part of
// hpMax, capped there: 200 of 250 with 30 percent gains 75 and ends at 250, not 275. Somebody
// without a session has to be among the place's passersby, as the found entry is used at once.
void LivingWorld::heal(Place& place, Person& who, int percent) {
    constexpr int ownHp = 5, sparkles = 1;
    Session* session = findSession(who.id);
    if (who.hp <= 0)
        return session ? revive(*session)
                       : helpUp(place, *std::ranges::find(place.passersby, who.id, &Passerby::id));
    who.hp = std::min(who.hpMax, who.hp + who.hpMax * percent / 100);
    showHp(place, who, sparkles);
    if (!session) return;
    ByteWriter own;
    own.writeByte(ownHp);
    own.writeLong(who.hp);
    session->send(Cmd::ownCharacter, own);
}

void LivingWorld::showHp(const Place& place, const Person& who, int effect) {
    constexpr int hpOfOther = 14;
    ByteWriter out;
    out.writeByte(hpOfOther);
    out.writeInt(who.id);
    out.writeLong(who.hp);
    out.writeByte(effect);
    out.writeLong(who.hpMax);
    tell(place, Cmd::ownCharacter, out, findSession(who.id));
}

/// It strikes what its owner strikes.
void LivingWorld::callSwallow(Visitor& owner, int seconds) {
    // A second call while the bird is there changes nothing, not even its end. owner.id goes along
    // as follower so that the end reaches the owner in another place, too.
    constexpr int comes = 0, isGone = 7, paperBird = 4, hp = 260;
    if (owner.companionUntil > beats) return;
    owner.companionUntil = beats + seconds * beatsASecond;
    ByteWriter out;
    out.writeByte(comes);
    out.writeInt(owner.id);
    out.writeShort(paperBird);
    out.writeInt(hp);
    tell(*owner.place, Cmd::companionMonster, out);
    ByteWriter end;
    end.writeByte(isGone);
    end.writeInt(owner.id);
    spells.push_back({owner.companionUntil, owner.place, Cmd::companionMonster, end, owner.id});
}

void LivingWorld::followStroke(const Visitor& owner, int beast) {
    constexpr int attacks = 1;
    if (owner.companionUntil <= beats) return;
    ByteWriter out;
    out.writeByte(attacks);
    out.writeInt(owner.id);
    out.writeByte(beast);
    tell(*owner.place, Cmd::companionMonster, out);
}

// False, with nothing done, when the pose is no supporting skill, so the caller can go on to treat
// it as something else.
bool LivingWorld::support(Session& session, Person& target) {
    const Visitor& who = *session.visitor;
    const Cast cast = castOf(who);
    if (cast.kind != supportKind) return false;
    ByteWriter seen = phaseMessage(who, use);
    // Two empty lists, of beasts and of people, in the layout that dazzle fills.
    writeBytes(seen, {0, 0});
    tell(*who.place, Cmd::skillPhase, seen, &session);
    heal(*who.place, target, cast.strength);
    return true;
}

void LivingWorld::holdStruck(const Visitor& who, int target, bool isBeast) {
    const Cast cast = castOf(who);
    if (const Hold hold = holdOf(cast); hold != none)
        holdFor(cast.strength, *who.place, who, hold, target, isBeast);
}

/// Beasts near by, and those who may be struck.
void LivingWorld::dazzle(Session& session, int seconds) {
    // The counts go before the lists but are known only after the search, so the lists are
    // gathered in writers of their own. Only the x distance matters: from 500, beasts at 350 to
    // 650 are reached.
    constexpr int reach = 150;
    const Visitor& who = *session.visitor;
    Place& place = *who.place;
    ByteWriter beasts, people;
    int beastCount = 0, personCount = 0;
    for (int i = 0; i < std::ssize(place.beasts); ++i) {
        Beast& beast = place.beasts[static_cast<std::size_t>(i)];
        if (beast.hp <= 0 || std::abs(beast.home.x - who.x) > reach) continue;
        beast.beatsToAct = seconds * beatsASecond;
        writeBytes(beasts, {i, seconds});
        ++beastCount;
    }
    forEachVisitor(place, [&](Session& other) {
        const Visitor& near = *other.visitor;
        if (&other == &session || std::abs(near.x - who.x) > reach || !mayStrike(who, near)) return;
        people.writeInt(near.id);
        people.writeByte(seconds);
        ++personCount;
    });
    ByteWriter out = phaseMessage(who, use);
    out.writeByte(beastCount);
    out.writeBytes(beasts.toByteArray());
    out.writeByte(personCount);
    out.writeBytes(people.toByteArray());
    tell(place, Cmd::skillPhase, out);
}

void LivingWorld::cast(Session& session, int phase) {
    constexpr int chargeMs = 3000, reachOfSong = 200;
    Visitor& who = *session.visitor;
    Place& place = *who.place;
    const Cast cast = castOf(who);
    if (who.hp <= 0) return;
    ByteWriter out = phaseMessage(who, phase);
    switch (phase) {
        case use:
            if (cast.skill == flashSkill) dazzle(session, cast.strength);
            return;
        case recoveryOn:
        case recoveryOff: return tell(place, Cmd::skillPhase, out, &session);
        case recoverySecond:  // its client counts it, too
            who.hp = std::min(who.hpMax, who.hp + who.hpMax * cast.strength / 100);
            return showHp(place, who);
        case charge:
        case gathering: out.writeShort(chargeMs); return tell(place, Cmd::skillPhase, out);
        case released:
            if (cast.skill == swallowSkill) callSwallow(who, cast.strength);
            return;
        case shield:
            // Noted for the server and queued by holdFor with the same length, so both run out at
            // one beat.
            who.shieldedUntil = beats + cast.strength * beatsASecond;
            return holdFor(cast.strength, place, who, shielded, who.id, false);
        // heal also raises those who are down, and the caster is in reach of his own song, at
        // distance 0.
        case song:
            for (Passerby& near : place.passersby)
                if (std::abs(near.x - who.x) <= reachOfSong) heal(place, near, cast.strength);
            forEachVisitor(place, [&](Session& other) {
                if (std::abs(other.visitor->x - who.x) <= reachOfSong)
                    heal(place, *other.visitor, cast.strength);
            });
            return;
        default: return;
    }
}

}  // namespace practice
