/*
 * Keeps the first disciple as a Passerby in its master's place, under the id firstDisciple plus
 * the master's id. callDisciple adds it, or removes it when ordered home; fuse switches the
 * master's state and then calls callDisciple; accompany moves it and lets it strike. Their
 * decisions rest on discipleOrder in the Player and, for adding it, on isFused in the Visitor.
 */
#include <algorithm>
#include <cstdlib>

#include "practice/server/living_world.h"
#include "practice/server/people.h"
#include "practice/server/place_messages.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

/// What the panel of the disciple calls them.
enum Order { follow, protect, attack, goHome };

/// Out of the reach in which masters aim at who is nearest.
constexpr int besideMaster = 70, nearestToMaster = 50;

/// So far from somebody, or a little further; on his other side if there is room only there.
int standBeside(const MapPlan& plan, int x, int distance) {
    // The wanted side is tried before the other, each time up to three steps further out. A
    // distance of -70 gives -70, 70, -82, 82 and so on to -106 and 106.
    constexpr int mapEdge = 36, aStep = 12, mostSteps = 3;
    const int last = plan.width * tileSize - mapEdge, outward = distance > 0 ? aStep : -aStep;
    for (int steps = 0; steps <= mostSteps; ++steps) {
        for (const int away : {distance + steps * outward, -distance - steps * outward}) {
            const int at = x + away;
            if (at >= mapEdge && at <= last && !isInFrontOfNpc(plan, at)) return at;
        }
    }
    // With no free spot the first wish is taken, held within the edges, even if that is in front
    // of an NPC.
    return std::clamp(x + distance, mapEdge, last);
}

}  // namespace

void LivingWorld::callDisciple(Session& session) {
    constexpr int hp = 150;
    const Visitor& master = *session.visitor;
    const Player& player = *master.player;
    if (player.discipleOrder == goHome) return sendDiscipleAway(session);
    Place& place = *master.place;
    const bool isLearning = player.progress.task < firstFreeTask;
    // The search for its id keeps a second figure from appearing, so this may be called again at
    // any time.
    if (isLearning || master.isFused || findPerson(place, firstDisciple + master.id)) return;
    Passerby disciple;
    disciple.id = firstDisciple + master.id;
    disciple.master = master.id;
    disciple.name = discipleName;
    disciple.race = master.race;
    disciple.head = discipleHead;
    disciple.body = player.body;
    disciple.leg = player.leg;
    disciple.hp = disciple.hpMax = hp;
    disciple.pose = skillId(player.skills.begin()->first, 1);
    disciple.x = standBeside(*place.plan, master.x, -besideMaster);
    // The ground depends on x, so x has to be settled first.
    disciple.y = groundAt(*place.plan, disciple.x);
    tell(place, Cmd::playerAdd, personMessage(disciple));
    place.passersby.push_back(disciple);
}

void LivingWorld::sendDiscipleAway(Session& session) {
    const Visitor& master = *session.visitor;
    const auto isOwn = [&](const Passerby& who) { return who.master == master.id; };
    // If none was there, no client was shown one, and no removal is sent.
    if (std::erase_if(master.place->passersby, isOwn) == 0) return;
    ByteWriter out;
    out.writeInt(firstDisciple + master.id);
    tell(*master.place, Cmd::playerRemove, out);
}

void LivingWorld::fuse(Session& session, int kind) {
    constexpr int part = 1;
    Visitor& who = *session.visitor;
    who.isFused = !who.isFused;
    ByteWriter out;
    // Becoming one sends the kind asked for, 4 or 5; parting sends 1 whatever the kind.
    out.writeByte(who.isFused ? kind : part);
    out.writeInt(who.id);
    tell(*who.place, Cmd::fusion, out);
    // After parting this puts the disciple back beside its master. While they are fused it adds
    // nobody.
    callDisciple(session);
}

void LivingWorld::accompany(Place& place, Passerby& disciple) {
    constexpr int leeway = 40, besidePrey = 40, sight = 120, pause = 5;
    // The master must have a session, as the result is used without a check.
    Session& session = *findSession(disciple.master);
    const Visitor& master = *session.visitor;
    const int order = master.player->discipleOrder;
    // Reach is measured from the master and not from the disciple, so a hunt can't lead it further
    // and further away. Under protect only beasts whose enemy is the master count.
    const auto isPrey = [&](const Beast& beast) {
        const bool isWanted = order == attack || (order == protect && beast.enemyId == master.id);
        return isWanted && beast.hp > 0 && std::abs(beast.home.x - master.x) < sight;
    };
    const auto prey = std::ranges::find_if(place.beasts, isPrey);
    const bool isHunting = prey != place.beasts.end();
    const int goal = isHunting ? prey->home.x : master.x;
    const int distance = isHunting ? besidePrey : besideMaster;
    const int gap = std::abs(goal - disciple.x);
    // Following, it moves when the gap is above 110 or below 50; it then stands about 70 away and
    // stays put while the master takes small steps. Hunting, it moves only above 80.
    if (gap > distance + leeway || (!isHunting && gap < nearestToMaster)) {
        // It stops on the side it comes from: with the goal to its right the distance is negative.
        disciple.x = standBeside(*place.plan, goal, goal > disciple.x ? -distance : distance);
        disciple.y = groundAt(*place.plan, disciple.x);
        return tell(place, Cmd::playerMove, positionMessage(disciple));
    }
    // Patience runs down only while hunting within reach. Set to 5, it lets every fifth such call
    // strike.
    if (!isHunting || --disciple.patience > 0) return;
    disciple.patience = pause;
    strikeBeast(session, disciple, static_cast<int>(prey - place.beasts.begin()));
}

}  // namespace practice
