/*
 * Settles strikes between people and monsters, from the first stroke to death and return. A
 * session's stroke enters through attackBeast or attackPerson, is worked out in strikeBeast or
 * strikeAt and told to the place; harm to a person then ends in hurt, which also closes his fight
 * when he dies. Nothing is left to chance: the counter strikes, shared by everybody in the world,
 * sets damage, critical hits and the moment of a counterstroke, and groundItems picks the loot.
 * Because strike() moves that counter on, whatever depends on it has to be read at the right
 * moment.
 */
#include <algorithm>
#include <array>
#include <cstdlib>

#include "practice/server/accounts.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr int noEffect = -1;
constexpr int criticalEvery = 8;  // strikes

struct Drop {
    int itemId, count;
};
/// What fallen monsters leave, in turn.
constexpr Drop drops[] = {{40, 150}, {60, 1}, {40, 220}, {62, 1}, {41, 1}, {68, 1}};

/// The great ones are told how to strike, each in two ways that take turns.
ByteWriter greatStrike(const Beast& beast, int index, int turn, const Person& target, int damage) {
    // One row for each kind from greatMonster on; at() throws for a kind past the fourth. The
    // parity of the turn picks the column: kind greatMonster + 1 on an odd turn gives 2.
    constexpr std::array<std::array<int, 2>, 4> attacks = {{{11, 12}, {1, 2}, {3, 4}, {0, 2}}};
    const std::array<int, 2>& own = attacks.at(static_cast<std::size_t>(beast.kind - greatMonster));
    ByteWriter out;
    out.writeByte(own[static_cast<std::size_t>(turn % 2)]);
    if (beast.kind == greatMonster) out.writeByte(index);
    out.writeByte(1);
    out.writeInt(target.id);
    out.writeInt(damage);
    if (beast.kind == greatMonster) out.writeByte(target.x < beast.home.x ? -1 : 1);
    return out;
}

bool isThrown(const SkillLevel& level) {
    constexpr int armsReach = 100;
    return level.rangeX > armsReach;
}

bool isThrown(int pose) {
    const SkillKind* kind = skillOfPose(pose);
    return kind && kind->kind == 1 && isThrown(kind->levels.front());
}

int thrownPoseOf(int race) {
    for (const SkillKind& kind : skillKinds())
        if (kind.race == race && kind.kind == 1 && isThrown(kind.levels.front()))
            return kind.levels.front().id;
    return 0;
}

/// A strike of one person at another, as everybody else sees it.
ByteWriter duelMessage(const Person& attacker, const Person& target, int damage, bool isCritical,
                       bool comesLater) {
    ByteWriter out;
    out.writeInt(attacker.id);
    writeBytes(out, {attacker.pose, 1});
    out.writeInt(target.id);
    writeBytes(out, {1, comesLater});  // a hit; its dart may bring it
    out.writeInt(damage);
    writeBytes(out, {0, isCritical});
    return out;
}

ByteWriter deathMessage(const Person& who) {
    ByteWriter out;
    out.writeInt(who.id);
    out.writeByte(0);
    writeShorts(out, {who.x, who.y});
    return out;
}

}  // namespace

// One of them being open to everybody is enough. Otherwise they must be opponents, and one side's
// field will do because beginFight sets both, or both must carry a flag. Flags 3 and 5 are
// hostile, 3 and 3 aren't, 8 and 8 are; 0 is no flag.
bool mayStrike(const Person& one, const Person& other) {
    constexpr int hostileToAll = 8;
    if (one.fighting == Fighting::everybody || other.fighting == Fighting::everybody) return true;
    const bool isFlagHostile = one.flag != other.flag || one.flag == hostileToAll;
    return one.opponent == other.id || (one.flag != 0 && other.flag != 0 && isFlagHostile);
}

// Gives 25 to 33. As 5 and 9 have no common divisor, nine strokes in a row bring nine different
// values: the first counts 1 and gives 25 + 5 = 30, the second 25 + 10 % 9 = 26.
int LivingWorld::strike() {
    constexpr int leastDamage = 25, spread = 9;
    return leastDamage + ++strikes * 5 % spread;
}

void LivingWorld::attackBeast(Session& session, int index) {
    const Visitor& attacker = *session.visitor;
    const std::vector<Beast>& beasts = attacker.place->beasts;
    const auto place = static_cast<std::size_t>(index);
    // A negative index becomes a huge one through the cast, so one comparison covers both ends.
    if (attacker.hp <= 0 || place >= beasts.size() || beasts[place].hp <= 0) return;
    strikeBeast(session, attacker, index);
    followStroke(attacker, index);
    if (beasts[place].hp > 0) holdStruck(attacker, index, true);
}

void LivingWorld::strikeBeast(Session& owner, const Person& attacker, int index) {
    Place& place = *owner.visitor->place;
    Beast& beast = place.beasts[static_cast<std::size_t>(index)];
    // Must be read before strike() counts on. With 7 strokes counted, the eighth is critical: 25 +
    // 40 % 9 = 29, with 10 trained 39, doubled 78.
    const bool isCritical = strikes % criticalEvery == criticalEvery - 1;
    constexpr std::size_t attack = 2;  // what the player has raised of it
    const int trained = attacker.id == owner.visitor->id ? owner.visitor->player->raised[attack] : 0;
    const int damage = (strike() + trained) * (isCritical ? 2 : 1);
    beast.hp -= damage;
    // Without an enemy a living beast stays idle in actOfBeast, so this keeps a scarecrow from
    // striking back.
    if (beast.kind != scarecrow) beast.enemyId = attacker.id;

    ByteWriter seen;
    seen.writeInt(attacker.id);
    writeBytes(seen, {attacker.pose, index});
    tell(place, Cmd::playerAttackMonster, seen, attacker.id == owner.visitor->id ? &owner : nullptr);
    if (beast.hp <= 0) {
        const Visitor& who = *owner.visitor;  // a disciple brings him what it wins
        const Spot prize = attacker.id == who.id ? Spot{0, beast.home.x, groundAt(*place.plan, beast.home.x)}
                                                 : Spot{0, who.x, who.y};
        return killBeast(owner, beast, damage, isCritical, prize);
    }
    ByteWriter out;
    out.writeByte(index);
    out.writeInt(beast.hp);
    out.writeInt(damage);
    writeBytes(out, {isCritical, noEffect});
    tell(place, Cmd::monsterHp, out);
}

void LivingWorld::killBeast(Session& killer, Beast& beast, int damage, bool isCritical, Spot prize) {
    constexpr int beatsToReturn = 50, powerAndPotential = 2;
    Place& place = *killer.visitor->place;
    // Works only for a reference into this place's own beasts; a copy would have no index.
    const auto index = static_cast<int>(&beast - place.beasts.data());
    beast.hp = 0;
    beast.enemyId = 0;
    beast.beatsToAct = beatsToReturn;

    // Uses the count before the new item raises it: with 7 so far the second entry falls, and the
    // thing gets id 8. A wanted item replaces it, one piece only.
    const Drop& drop = drops[static_cast<std::size_t>(groundItems) % std::size(drops)];
    const int wanted = wantedItem(*killer.visitor->player);
    const GroundItem item{++groundItems, wanted ? wanted : drop.itemId, wanted ? 1 : drop.count, prize.x,
                          prize.y};
    layDown(place, item);
    ByteWriter out;
    out.writeByte(index);
    out.writeInt(damage);
    writeBytes(out, {isCritical, 1});
    writeShorts(out, {item.id, item.itemId, item.x, item.y});
    out.writeInt(killer.visitor->id);
    tell(place, Cmd::monsterDie, out);

    // Goes to power and to potential alike, and one message covers both: 200 hpMax brings 50 of
    // each, less than 4 nothing.
    const int gain = beast.hpMax / 4;
    killer.visitor->player->power += gain;
    killer.visitor->player->potential += gain;
    ByteWriter power;
    power.writeByte(powerAndPotential);
    power.writeInt(gain);
    killer.send(Cmd::mePowerGain, power);
    improveSkills(killer);
    noteDeed(killer, Deed::hunting, beast.kind);
}

/// Strikes back at who struck it last, as long as that one stays near.
void LivingWorld::actOfBeast(Place& place, Beast& beast) {
    constexpr int pause = 8, sight = 120, height = 72, most = 40, kiOfOthers = 100;
    const auto index = static_cast<int>(&beast - place.beasts.data());
    // Living beasts without an enemy leave before the countdown, so their pause doesn't run.
    // Fallen ones have no enemy either, but must be counted to come back.
    if ((beast.hp > 0 && beast.enemyId == 0) || --beast.beatsToAct > 0) return;
    beast.beatsToAct = pause;
    if (beast.hp <= 0) {
        beast.hp = beast.hpMax;
        ByteWriter out;
        writeBytes(out, {index, 0, 0});
        out.writeInt(beast.hp);
        return tell(place, Cmd::monsterRevive, out);
    }
    // An enemy who has left, fallen or gone too far from the monster's home is forgotten; the next
    // stroke at it sets a new one.
    Person* enemy = findPerson(place, beast.enemyId);
    if (!enemy || enemy->hp <= 0 || std::abs(enemy->x - beast.home.x) > sight ||
        std::abs(enemy->y - beast.home.y) > height) {
        beast.enemyId = 0;
        return;
    }
    // 800 hpMax gives 14; from 2880 on it stays at 40.
    const int damage = std::min(most, 4 + beast.hpMax / 80);
    if (beast.kind >= greatMonster) {
        tell(place, beast.kind == firstBoss ? Cmd::effectMonster : Cmd::bigMonster,
             greatStrike(beast, index, ++strikes, *enemy, damage));
        return hurt(place, *enemy, damage);
    }
    ByteWriter out;
    out.writeByte(index);
    out.writeInt(damage);
    out.writeInt(0);
    Session* session = findSession(enemy->id);
    if (session) session->send(Cmd::monsterAttackMe, out);
    ByteWriter seen;
    seen.writeByte(index);
    seen.writeInt(enemy->id);
    // hurt comes last, so the loss has to be taken off here by hand.
    seen.writeLong(std::max(0, enemy->hp - damage));
    seen.writeInt(session ? session->visitor->mp : kiOfOthers);
    tell(place, Cmd::monsterAttackPlayer, seen, session);
    hurt(place, *enemy, damage);
}

/// Every third time somebody who lives here throws something back.
void LivingWorld::attackPerson(Session& session, int personId) {
    constexpr int patience = 3;
    Visitor& attacker = *session.visitor;
    Place& place = *attacker.place;
    if (attacker.hp <= 0 || personId == attacker.id) return;
    Person* target = findPerson(place, personId);
    // support is asked before the target's hp and the right to strike, so it may also take over
    // for somebody who has fallen or mustn't be struck; then no attack follows.
    if (!target || support(session, *target) || target->hp <= 0 || !mayStrike(attacker, *target)) return;
    strikeAt(place, attacker, *target);
    if (target->hp > 0) holdStruck(attacker, personId, false);
    // Only somebody without a session answers, and the third stroke is counted over the whole
    // world, not for this pair.
    if (findSession(personId) || target->hp <= 0 || strikes % patience != 0) return;
    target->pose = thrownPoseOf(target->race);
    strikeAt(place, *target, attacker);
}

void LivingWorld::strikeAt(Place& place, const Person& attacker, Person& target) {
    const bool isCritical = strikes % criticalEvery == criticalEvery - 1;
    // Both are noted before the damage is done: endFight, called by hurt on a death, resets
    // opponent and fighting.
    const bool isPractice = target.fighting == Fighting::practice, isAgreed = target.opponent == attacker.id;
    int damage = strike() * (isCritical ? 2 : 1);
    // Practice leaves 1 hp, and reaching it ends the fight below: with 20 hp a stroke of 30 takes
    // 19.
    if (isPractice) damage = std::min(damage, target.hp - 1);
    if (target.shieldedUntil > beats) damage = 0;
    Session* struck = findSession(target.id);
    tell(place, Cmd::playerAttackPlayer, duelMessage(attacker, target, damage, isCritical, false), struck);
    if (struck)  // who is hit sees it coming
        struck->send(Cmd::playerAttackPlayer,
                     duelMessage(attacker, target, damage, isCritical, isThrown(attacker.pose)));
    hurt(place, target, damage);
    if (isPractice && target.hp == 1) endFight(place, target);
    if (struck && target.hp <= 0 && !isAgreed) struck->visitor->player->enemies.insert(attacker.id);
}

void LivingWorld::setFighting(Place& place, Person& who, Fighting fighting) {
    constexpr int fightingMode = 35;
    who.fighting = fighting;
    ByteWriter out;
    out.writeByte(fightingMode);
    out.writeInt(who.id);
    out.writeByte(static_cast<int>(fighting));
    tell(place, Cmd::ownCharacter, out);
}

void LivingWorld::beginFight(Place& place, Person& one, Person& other, Fighting kind) {
    if (one.opponent == other.id && one.fighting == kind) return;  // both have asked, and both said yes
    // Old fights end first, so that former opponents aren't left bound; done after the next two
    // lines, it would undo the new pair.
    for (Person* who : {&one, &other}) endFight(place, *who);
    one.opponent = other.id;
    other.opponent = one.id;
    for (Person* who : {&one, &other}) setFighting(place, *who, kind);
}

void LivingWorld::endFight(Place& place, Person& who) {
    Person* opponent = who.opponent == 0 ? nullptr : findPerson(place, who.opponent);
    if (!opponent) return;
    for (Person* one : {&who, opponent}) {
        one->opponent = 0;
        setFighting(place, *one, one->usualFighting);
        const Person& other = one == opponent ? who : *opponent;
        if (Session* session = findSession(one->id))
            hint(*session, "Trận đấu với " + other.name + " đã kết thúc");
    }
}

void LivingWorld::hurt(Place& place, Person& who, int damage) {
    constexpr int beatsOnFloor = 25, beatsUntilBossReturns = 300;
    const int weak = who.hpMax / 3;
    // The hint comes only on the stroke that crosses a third: with hpMax 300, going from 120 to 90
    // brings it, from 90 to 60 doesn't.
    const bool wasStrong = who.hp > weak;
    who.hp = std::max(0, who.hp - damage);
    Session* session = findSession(who.id);
    if (who.hp > 0) {
        if (session && wasStrong && who.hp <= weak)
            hint(*session, "Sắp kiệt sức! Chạm vào hạt đậu để hồi HP và KI.");
        return;
    }
    tell(place, Cmd::playerDie, deathMessage(who), session);
    endFight(place, who);
    if (!session) {
        // Whoever has no session must be among the passersby, since the entry found is used
        // straight away.
        std::ranges::find(place.passersby, who.id, &Passerby::id)->beatsOnFloor =
            isBoss(who) ? beatsUntilBossReturns : beatsOnFloor;
        return;
    }
    ByteWriter out;
    out.writeByte(0);
    writeShorts(out, {who.x, who.y});
    out.writeLong(session->visitor->player->power);
    session->send(Cmd::meDie, out);
}

void LivingWorld::helpUp(Place& place, Passerby& who) {
    who.hp = who.hpMax;
    tell(place, Cmd::playerRevive, positionMessage(who));
    // Clients take it that death has made him peaceful.
    if (who.usualFighting != Fighting::nobody) setFighting(place, who, who.usualFighting);
    if (isBoss(who)) announce(who);
}

void LivingWorld::revive(Session& session) {
    Visitor& who = *session.visitor;
    // Otherwise a living visitor would have his hp filled up by this.
    if (who.hp > 0) return;
    who.hp = who.hpMax;
    session.send(Cmd::meRevive);
    tell(*who.place, Cmd::playerRevive, positionMessage(who), &session);
}

}  // namespace practice
