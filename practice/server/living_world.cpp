/*
 * Keeps the shared world running: it opens a place for a map and zone when somebody first needs
 * it, fills it with beasts and residents, and moves visitors from one place to another. A journey
 * has two halves. travel takes the visitor out of the old place and sends the new map, and
 * showPlace, once the client is ready, marks him as arrived and introduces him to the others.
 * Messages to a place reach arrived visitors, so that mark decides who sees what. beat is the
 * clock for recovery, changes of shape, residents and beasts.
 */
#include "practice/server/living_world.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <utility>

#include "practice/server/belongings.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

// Race is the index, so it has to be 0 to 2; the lookups with at throw for anything else.
constexpr std::array villages = {0, 7, 14}, houses = {21, 22, 23};  // by race

// Gives the first exit whose widened box holds the point, or null. The pointer leads into the plan
// and lasts no longer than it. With a margin of 24, an exit from x 0 to 24 takes in x from -24 to
// 48.
const MapExit* exitAt(const MapPlan& plan, int x, int y) {
    constexpr int margin = 24, towerFoot = 47;  // which clients leave at any height
    const auto exit = std::ranges::find_if(plan.exits, [&](const MapExit& way) {
        const int top = plan.id == towerFoot ? 0 : way.y1 - margin;
        return x >= way.x1 - margin && x <= way.x2 + margin && y >= top && y <= way.y2 + margin;
    });
    return exit == plan.exits.end() ? nullptr : &*exit;
}

bool isBesideExit(const MapPlan& plan, int x, int room) {
    return std::ranges::any_of(plan.exits,
                               [&](const MapExit& way) { return x > way.x1 - room && x < way.x2 + room; });
}

/// Neither beside an exit, where whoever greets somebody would go through it, nor in front of an NPC.
bool isFreeToStand(const MapPlan& plan, int x) {
    constexpr int armsLength = 40;
    return !isBesideExit(plan, x, armsLength) && !isInFrontOfNpc(plan, x);
}

/// Beside the way back, so that nobody walks out again at once.
Spot arrivalFrom(const MapPlan& plan, int formerMap) {
    // Has to stay larger than the margin in exitAt, or the newcomer would still stand within reach
    // of the exit he came by.
    constexpr int besideEdge = 60;
    const auto way = std::ranges::find(plan.exits, formerMap, &MapExit::map);
    // Some journeys have no exit leading back, and then the start of the map serves.
    if (way == plan.exits.end()) return plan.start;
    const int middle = (way->x1 + way->x2) / 2;
    // An exit at the left border puts him to its right, any other one to its left: one from 0 to
    // 24 gives 84, one beginning at 1416 gives 1356. A door has no such side, so he stands in its
    // middle.
    const int x = way->isDoor ? middle : way->x1 == 0 ? way->x2 + besideEdge : way->x1 - besideEdge;
    return {0, x, groundAt(plan, x)};
}

/// What the client counts itself; the other things go into the bag.
bool takeMoney(Player& player, ItemType type, int count) {
    // True means that the sum has already been added to the player, so the caller must not put the
    // item into the bag as well.
    switch (type) {
        case ItemType::gold: player.gold += count; return true;
        case ItemType::gem: player.gems += count; return true;
        case ItemType::coin: player.rubies += count; return true;
        default: return false;
    }
}

}  // namespace

// Looks at x alone, whatever the height, and 30 pixels away is already far enough.
bool isInFrontOfNpc(const MapPlan& plan, int x) {
    constexpr int shoulders = 30;
    return std::ranges::any_of(plan.npcs, [&](const Spot& npc) { return std::abs(npc.x - x) < shoulders; });
}

// Climbs from the bottom of the map as long as the next tile up is earth, and gives the upper edge
// of that unbroken stack in pixels. Platforms hanging above a gap are therefore not found. With 10
// rows of which 8 and 9 are earth, the result is 8 * tileSize; without earth at the bottom it is
// the lower edge of the map.
int groundAt(const MapPlan& plan, int x) {
    // An x beyond either border uses the outermost column, so the tile lookup stays within the
    // map.
    const int column = std::clamp(x / tileSize, 0, plan.width - 1);
    const auto isEarth = [&](int row) {
        const int id = plan.tiles.at(static_cast<std::size_t>(row * plan.width + column));
        return id >= tile::topLeft && id <= tile::wallNarrow;
    };
    int row = plan.height;
    while (row > 0 && isEarth(row - 1)) --row;
    return row * tileSize;
}

LivingWorld::LivingWorld(Server& owner)
    : plans(mapPlans()), beastKinds(monsters()), itemRanges(items()), server(owner) {}

// Finds the place or opens it on first use. Visitors keep the address of what is returned, so
// places must not shift its elements when it grows. The map has to be known to findMap, because
// its plan is read at once.
Place& LivingWorld::placeOf(int map, int zone) {
    const auto known = std::ranges::find_if(
        places, [&](const Place& place) { return place.plan->id == map && place.zone == zone; });
    if (known != places.end()) return *known;
    Place& place = places.emplace_back();
    place.plan = findMap(plans, map);
    place.zone = zone;
    for (const Spot& spot : place.plan->monsters) {
        // The id of a monster's spot is the index of its kind, which supplies the hit points it
        // starts with.
        const int hp = beastKinds.at(static_cast<std::size_t>(spot.id)).hp;
        place.beasts.push_back({spot.id, spot, hp, hp});
    }
    for (Passerby& who : practice::passersby()) {
        // Residents live in zone 0 alone, which is why visit looks for them there and announce
        // names that zone.
        if (who.map != map || zone != 0) continue;
        who.x = who.column * tileSize;
        who.y = groundAt(*place.plan, who.x);
        who.clan = server.clans.clanOf(who.id);
        place.passersby.push_back(std::move(who));
    }
    return place;
}

// Passes over visitors whose client has not shown the map yet. The action must not add or remove
// sessions, since the loop runs over the server's own list.
void LivingWorld::forEachVisitor(const Place& place, const std::function<void(Session&)>& action) const {
    for (const auto& session : server.sessions)
        if (session->visitor && session->visitor->place == &place && session->visitor->hasArrived)
            action(*session);
}

// Without an exception the message also goes back to whoever caused it; callers pass his session
// when his client needs no copy.
void LivingWorld::tell(const Place& place, int command, const ByteWriter& out, const Session* except) const {
    forEachVisitor(place, [&](Session& session) {
        if (&session != except) session.send(command, out);
    });
}

// Also finds a visitor who is still between two maps; findVisitor is the stricter search.
Session* LivingWorld::findSession(int visitorId) const {
    for (const auto& session : server.sessions)
        if (session->visitor && session->visitor->id == visitorId) return session.get();
    return nullptr;
}

// The session owns the visitor, so the pointer must not be kept beyond the moment he leaves.
Visitor* LivingWorld::findVisitor(const Place& place, int id) const {
    const Session* session = findSession(id);
    const bool isHere = session && session->visitor->place == &place && session->visitor->hasArrived;
    return isHere ? session->visitor.get() : nullptr;
}

void LivingWorld::announce(const Passerby& boss) const {
    ByteWriter out;
    out.writeUTF("BOSS " + boss.name + " vừa xuất hiện tại " + mapName(boss.map) + " khu vực 0");
    // Goes to visitors on every map, even to those whose map is still loading.
    for (const auto& session : server.sessions)
        if (session->visitor) session->send(Cmd::noticeText, out);
}

void LivingWorld::enter(Session& session, Player& player) {
    leave(session);  // one may come as another character without hanging up
    const auto visitor = std::make_shared<Visitor>();
    visitor->id = player.id;
    visitor->name = player.name;
    visitor->race = player.race;
    visitor->head = player.head;
    visitor->body = player.body;
    visitor->leg = player.leg;
    // Money, bag and position are changed through this pointer, so the player has to outlive the
    // visitor.
    visitor->player = &player;
    visitor->clan = server.clans.clanOf(player.id);
    const Strength strength = strengthOf(player);
    visitor->hp = visitor->hpMax = strength.hp;
    visitor->mp = strength.mp;
    // Must be set before the calls below, which find the visitor through the session.
    session.visitor = visitor;
    if (visitor->clan != -1) sendOwnClan(session);
    // Null when the stored map is unknown; the visitor then begins at the start of his race's
    // village.
    const MapPlan* lastMap = findMap(plans, player.map);
    Place& place = placeOf(lastMap ? player.map : villages.at(static_cast<std::size_t>(player.race)), 0);
    // Only x is stored with the player, so it is fitted to the width of the map and the height is
    // worked out from the ground.
    const int x = std::clamp(player.x, 0, place.plan->width * tileSize);
    travel(session, place, lastMap ? Spot{0, x, groundAt(*lastMap, x)} : place.plan->start);
    // The exchange sets the flag at the first entry, so later visitors do not set off the
    // announcements again.
    if (!std::exchange(haveBossesCome, true))
        for (const Passerby& who : practice::passersby())
            if (isBoss(who)) announce(who);
    tellFriends(*visitor, true);
}

// Goes by the lists of the others: whoever has this person among his friends is told, whether or
// not it is mutual.
void LivingWorld::tellFriends(const Visitor& who, bool isHere) const {
    constexpr int online = 3;
    ByteWriter out;
    out.writeByte(online);
    out.writeInt(who.id);
    out.writeBoolean(isHere);
    for (const auto& other : server.sessions)
        if (other->visitor && other->visitor->player->friends.contains(who.id))
            other->send(Cmd::friendList, out);
}

void LivingWorld::leave(Session& session) {
    if (!session.visitor) return;
    // Comes first because it still needs the visitor and his place.
    depart(session);
    // The exchange clears the session first, while the pointer it returns keeps the visitor alive
    // until tellFriends is done.
    tellFriends(*std::exchange(session.visitor, nullptr), false);
}

// Ends what ties the visitor to this place, but leaves him in the session, so that travel can set
// him down elsewhere.
void LivingWorld::depart(Session& session) {
    Visitor& who = *session.visitor;
    endExchange(session);
    endSummon(session);
    endFight(*who.place, who);
    sendDiscipleAway(session);
    // Somebody who never arrived was not shown to the others, so there is nobody to remove from
    // their screens. Clearing the mark here also keeps the removal message from the one who goes.
    if (!std::exchange(who.hasArrived, false)) return;
    ByteWriter out;
    out.writeInt(who.id);
    tell(*who.place, Cmd::playerRemove, out);
}

// Sends the map but does not show the visitor to anybody; that waits for showPlace.
void LivingWorld::travel(Session& session, Place& place, Spot at) {
    Visitor& who = *session.visitor;
    // There is no place yet on the first journey after enter, hence nothing to depart from.
    if (who.place) {
        depart(session);
        session.send(Cmd::mapChangeStart);
    }
    who.place = &place;
    who.player->map = place.plan->id;
    who.player->x = at.x;
    who.x = at.x;
    who.y = at.y;
    who.arrival = at;
    // Counts the maps sent that showPlace has not yet answered. Two quick journeys make it 2, and
    // each answer takes one off.
    ++who.mapsToShow;
    session.send(Cmd::mapEnter, mapMessage(place, at, who.vehicle));
    noteDeed(session, Deed::arriving, place.plan->id);
}

void LivingWorld::showPlace(Session& session) {
    if (!session.visitor) return;
    Visitor& who = *session.visitor;
    const bool isNewMap = who.mapsToShow > 0;  // else he has come back from another screen
    if (isNewMap) --who.mapsToShow;
    // After two quick journeys the first answer already counts as the arrival. The second finds
    // the mark set and merely puts the visitor at his latest arrival point, without introducing
    // everybody twice.
    if (std::exchange(who.hasArrived, true)) {  // on the map before
        if (isNewMap) move(session, who.arrival.x, who.arrival.y);
        return;
    }
    for (const Passerby& other : who.place->passersby) session.send(Cmd::playerAdd, personMessage(other));
    forEachVisitor(*who.place, [&](Session& other) {
        // He is among the arrived himself by now, since the mark was set above.
        if (&other == &session) return;
        session.send(Cmd::playerAdd, personMessage(*other.visitor));
        other.send(Cmd::playerAdd, personMessage(who));
    });
    // Cleared only after the messages about him have been built, so that the ship belongs to this
    // one journey.
    who.vehicle = 0;
    callDisciple(session);
}

void LivingWorld::move(Session& session, int x, int y) {
    Visitor& who = *session.visitor;
    // The player keeps x but no height; enter finds the ground again.
    who.x = who.player->x = x;
    who.y = y;
    tell(*who.place, Cmd::playerMove, positionMessage(who), &session);
    constexpr int near = 150;
    // Measures from the left edge of the exit and ignores height: with x1 at 1000, any x from 851
    // to 1149 is near.
    for (const MapExit& exit : who.place->plan->exits)
        if (std::abs(exit.x1 - x) < near) noteDeed(session, Deed::nearing, exit.map);
}

void LivingWorld::goThroughExit(Session& session) {
    const Visitor& who = *session.visitor;
    const int formerMap = who.place->plan->id;
    const MapExit* exit = exitAt(*who.place->plan, who.x, who.y);
    if (exit && !isKeptAtHome(session)) {
        // The zone is kept, so people walking together through an exit stay together.
        Place& next = placeOf(exit->map, who.place->zone);
        return travel(session, next, arrivalFrom(*next.plan, formerMap));
    }
    // Whoever is kept at home is set beside the exit he tried, as if he had just come in by it.
    // Without an exit he stays where the server last had him, and the client is put back there.
    const Spot back = exit ? arrivalFrom(*who.place->plan, exit->map) : Spot{0, who.x, who.y};
    move(session, back.x, back.y);
    ByteWriter out;
    writeShorts(out, {back.x, back.y});
    session.send(Cmd::resetPoint, out);
}

void LivingWorld::changeZone(Session& session, int zone) {
    const Visitor& who = *session.visitor;
    // A negative number asks for the next zone, and after the last one comes 0. The current zone
    // or one beyond the last is ignored.
    const int wanted = zone < 0 ? (who.place->zone + 1) % zoneCount : zone;
    if (wanted >= zoneCount || wanted == who.place->zone) return;
    travel(session, placeOf(who.place->plan->id, wanted), {0, who.x, who.y});
}

void LivingWorld::listZones(Session& session) const {
    constexpr int quiet = 0, capacity = 15;
    std::array<int, zoneCount> players = {};
    // Places of one map share the same plan, so comparing the pointers gathers its zones. Visitors
    // still loading are counted too.
    for (const auto& other : server.sessions)
        if (other->visitor && other->visitor->place->plan == session.visitor->place->plan)
            ++players.at(static_cast<std::size_t>(other->visitor->place->zone));
    ByteWriter out;
    out.writeByte(zoneCount);
    for (int zone = 0; zone < zoneCount; ++zone)
        writeBytes(out, {zone, quiet, players[static_cast<std::size_t>(zone)], capacity, 0});
    session.send(Cmd::zoneList, out);
}

void LivingWorld::returnHome(Session& session) {
    revive(session);
    bring(session, houses.at(static_cast<std::size_t>(session.visitor->race)));
}

void LivingWorld::bring(Session& session, int map) {
    Place& place = placeOf(map, 0);
    travel(session, place, place.plan->start);
}

void LivingWorld::ride(Session& session, int map) {
    constexpr int largeShip = 3;
    Visitor& who = *session.visitor;
    // Has to be set before bring, because the map message built in travel carries it; showPlace
    // resets it.
    who.vehicle = largeShip;
    ByteWriter out;
    out.writeInt(who.id);
    out.writeByte(largeShip);
    tell(*who.place, Cmd::vehicle, out);
    bring(session, map);
}

void LivingWorld::showLooks(Session& session) {
    tell(*session.visitor->place, Cmd::ownCharacter, looksMessage(*session.visitor), &session);
}

// The place is passed separately because this serves residents as well as visitors.
void LivingWorld::showClan(const Person& who, Place& place) {
    ByteWriter out;
    writeInts(out, {who.id, who.clan});
    tell(place, Cmd::clanId, out);
}

void LivingWorld::visit(Session& session, int personId) {
    // A player is joined in his own zone and at his own spot, a resident in zone 0.
    if (const Session* other = findSession(personId)) {
        const Visitor& friendly = *other->visitor;
        return travel(session, *friendly.place, {0, friendly.x, friendly.y});
    }
    const std::vector<Passerby> residents = practice::passersby();
    const auto resident = std::ranges::find(residents, personId, &Passerby::id);
    if (resident == residents.end()) return;
    Place& place = placeOf(resident->map, 0);
    // The list above gives the map, but moveAbout may have led him away from home, so his position
    // is taken from the place itself.
    const auto there = std::ranges::find(place.passersby, personId, &Passerby::id);
    travel(session, place, {0, there->x, there->y});
}

Person* LivingWorld::findPerson(Place& place, int id) const {
    const auto passerby = std::ranges::find(place.passersby, id, &Passerby::id);
    // The cast gives both branches one type, since the pointers to a resident and to a visitor do
    // not convert into each other. Null means that neither is here.
    return passerby == place.passersby.end() ? findVisitor(place, id) : static_cast<Person*>(&*passerby);
}

void LivingWorld::say(Session& session, const std::string& text) {
    ByteWriter out;
    out.writeInt(session.visitor->id);
    out.writeUTF(text);
    tell(*session.visitor->place, Cmd::charChat, out);
}

void LivingWorld::raiseFlag(Session& session, int flag) {
    session.visitor->flag = flag;
    ByteWriter out;
    out.writeByte(1);
    out.writeInt(session.visitor->id);
    out.writeByte(flag);
    tell(*session.visitor->place, Cmd::flag, out);
}

// Keeps at most 100 things by giving up the oldest, at the front. Only its disappearance is told
// here; callers announce the new item themselves.
void LivingWorld::layDown(Place& place, const GroundItem& item) {
    constexpr std::size_t most = 100;
    if (place.items.size() == most) {
        ByteWriter out;
        out.writeShort(place.items.front().id);
        tell(place, Cmd::groundItemGone, out);
        place.items.erase(place.items.begin());
    }
    place.items.push_back(item);
}

void LivingWorld::throwAway(Session& session, int bagPlace) {
    constexpr int reach = 25;
    Visitor& who = *session.visitor;
    // Takes the thing and empties the slot in one step. A slot number outside the bag throws
    // before anything has changed.
    const BagSlot thing = std::exchange(who.player->bag.at(static_cast<std::size_t>(bagPlace)), {});
    // Falls 25 to the left of the thrower, but never nearer than 25 to the left border: from 300
    // it lands at 275, from 30 at 25.
    const int x = std::max(reach, who.x - reach);
    const GroundItem item{++groundItems, thing.itemId, thing.count, x, groundAt(*who.place->plan, x),
                          thing.traits};
    layDown(*who.place, item);
    ByteWriter out;
    out.writeByte(bagPlace);
    writeShorts(out, {item.id, item.x, item.y});
    session.send(Cmd::groundItemDroppedByMe, out);
    ByteWriter seen;
    seen.writeInt(who.id);
    writeShorts(seen, {item.id, item.itemId, item.x, item.y});
    tell(*who.place, Cmd::groundItemDroppedByOther, seen, &session);
}

void LivingWorld::pickUp(Session& session, int groundItemId) {
    constexpr int reach = 100;
    Visitor& who = *session.visitor;
    std::vector<GroundItem>& lying = who.place->items;
    const auto found = std::ranges::find(lying, groundItemId, &GroundItem::id);
    if (found == lying.end() || std::abs(found->x - who.x) > reach) return;
    // Copied because the erase below ends the life of the found element, while the messages still
    // need it.
    const GroundItem item = *found;
    const Item* kind = findItem(itemRanges, item.itemId);
    const bool isForTask = kind && kind->type == ItemType::task;  // goes to who asked for it
    const bool isMoney = kind && takeMoney(*who.player, kind->type, item.count);
    // The order matters: putInto is tried only for what is neither money nor wanted for a task. If
    // the bag is full, the item has not been erased yet and stays on the ground.
    if (!isMoney && !isForTask &&
        !putInto(who.player->bag, {item.itemId, item.count, item.traits}, kind && kind->stackable))
        return hint(session, "Hành trang đã đầy.");
    lying.erase(found);

    ByteWriter out;
    out.writeShort(item.id);
    out.writeUTF("");
    out.writeShort(item.count);
    if (isMoney) out.writeShort(item.count);
    session.send(Cmd::groundItemPickedByMe, out);
    if (!isMoney) sendBag(session);
    if (isForTask) noteDeed(session, Deed::finding, item.itemId);
    ByteWriter seen;
    seen.writeShort(item.id);
    seen.writeInt(who.id);
    tell(*who.place, Cmd::groundItemPickedByOther, seen, &session);
}

/// Whom somebody stands beside stays there and listens: the other one may want to trade or to visit.
bool LivingWorld::hasCompany(const Place& place, const Passerby& who) const {
    constexpr int besideX = 60, besideY = 40;
    // Somebody in a fight is not held up by company.
    return who.fighting == Fighting::nobody && std::ranges::any_of(server.sessions, [&](const auto& session) {
               const auto& other = session->visitor;
               return other && other->place == &place && std::abs(other->x - who.x) < besideX &&
                      std::abs(other->y - who.y) < besideY;
           });
}

void LivingWorld::moveAbout(Place& place, Passerby& who) {
    constexpr int pause = 15, step = 60, turnsBetweenWords = 5, signWidth = 85;
    // Patience keeps falling while somebody stands by, so he acts on the first beat after the
    // company has gone.
    if (--who.patience > 0 || hasCompany(place, who)) return;
    // The id spreads the residents over pauses of 15 to 21 beats, so that they do not all stir at
    // once; id 10 waits 18.
    who.patience = pause + who.id % 7;
    const int turn = ++who.turns;
    if (turn % turnsBetweenWords == 0) {
        if (isBesideExit(*place.plan, who.x, signWidth)) return;  // nobody could read it
        ByteWriter out;
        out.writeInt(who.id);
        out.writeUTF(who.lines.at(static_cast<std::size_t>(turn / turnsBetweenWords) % who.lines.size()));
        return tell(place, Cmd::charChat, out);
    }
    constexpr std::array stroll = {1, 2, 1, 0, -1, -2, -1, 0};  // steps from home
    // Counted from the home column and not from where he stands, so he cannot drift away: turn 1
    // leads 120 pixels to the right, turn 4 leads 60 to the left. Two tiles at each border stay
    // free.
    const int x =
        std::clamp(who.column * tileSize + step * stroll[static_cast<std::size_t>(turn) % stroll.size()],
                   2 * tileSize, (place.plan->width - 2) * tileSize);
    // The turn is used up all the same, so the next one tries another step.
    if (!isFreeToStand(*place.plan, x)) return;
    who.x = x;
    who.y = groundAt(*place.plan, who.x);
    tell(place, Cmd::playerMove, positionMessage(who));
}

void LivingWorld::transform(Session& session) {
    constexpr int beatsToGather = 10;
    Visitor& who = *session.visitor;
    // Anything but 0 means that a change is pending, be it into the shape or out of it, so asking
    // again has no effect until it is over. Asked at beat 200, the shape begins at 210 and ends at
    // 510.
    if (who.shapeChange == 0) who.shapeChange = beats + beatsToGather;
}

// Serves both the beginning and the end by flipping the state. The message for the end stops after
// the id.
void LivingWorld::changeShape(Visitor& who) {
    constexpr int begins = 0, ends = -1, asItIs = -1, stronger = 1, beatsInShape = 300;
    who.isTransformed = !who.isTransformed;
    who.shapeChange = who.isTransformed ? beats + beatsInShape : 0;
    ByteWriter out;
    out.writeByte(who.isTransformed ? begins : ends);
    out.writeInt(who.id);
    if (who.isTransformed) {
        writeShorts(out, {asItIs, asItIs, asItIs});
        out.writeByte(stronger);
    }
    tell(*who.place, Cmd::appearanceOverride, out);
}

void LivingWorld::beat() {
    constexpr int beatsBetweenLooks = 5, beatsBetweenGulps = 25;
    constexpr int beatsToRecover = 39;  // each client counts by itself what comes back to its player
    // Raised before anything is compared, so that the whole round works with the same number.
    ++beats;
    endSpells();
    for (const auto& session : server.sessions) {
        if (!session->visitor) continue;
        Visitor& who = *session->visitor;
        if (who.hp > 0 && beats < who.refreshedUntil && beats % beatsBetweenGulps == 0) refresh(*session);
        // One point every 39 beats, up to the maximum; whoever lies on the floor gets none.
        if (who.hp > 0 && who.hp < who.hpMax && beats % beatsToRecover == 0) {
            ++who.hp;
            showHp(*who.place, who);
        }
        // Tests for the exact beat, so a change has to be set for a later one. The 0 for no change
        // does not match.
        if (who.shapeChange == beats) changeShape(who);
        if (who.hasArrived && beats % beatsBetweenLooks == 0) keepShowingTheWay(*session);
    }
    // Runs through every opened place, whether or not a visitor is there, so life goes on in empty
    // ones.
    for (Place& place : places) {
        for (Passerby& who : place.passersby) {
            // Those on their feet follow their master if they have one and otherwise wander. The
            // others count down their time on the floor and are helped up when it reaches 0.
            if (who.hp > 0)
                who.master != 0 ? accompany(place, who) : moveAbout(place, who);
            else if (--who.beatsOnFloor <= 0)
                helpUp(place, who);
        }
        for (Beast& beast : place.beasts) actOfBeast(place, beast);
    }
}

}  // namespace practice
