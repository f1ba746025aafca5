#pragma once

#include <array>
#include <functional>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "base/byte_writer.h"
#include "practice/server/accounts.h"
#include "practice/world/tables.h"

namespace practice {

class Server;
class Session;

/// What is worn over the clothes; -1 nothing.
struct Finery {
    int hat = -1;       ///< an item
    int backpack = -1;  ///< an item, or in its place the clan's emblem
    int mount = -1;     ///< as clients number them
};

/// Whom somebody may strike, as clients number it.
enum class Fighting { nobody = 0, duel = 3, practice = 4, everybody = 5 };

/// Somebody whom others see.
struct Person {
    int id = 0;
    std::string name = {};
    int race = 0;
    int head = 0, body = 0, leg = 0;  ///< part ids
    int x = 0, y = 0;
    int hp = 200, hpMax = 200;
    Fighting fighting = Fighting::nobody, usualFighting = Fighting::nobody;
    int opponent = 0;  ///< in a duel or a practice fight; 0 none
    int clan = -1;     ///< -1 none
    int flag = 0;      ///< 0 none
    int pose = 0;      ///< of the skill in use
    Finery finery = {};
    int vehicle = 0;        ///< in which it arrives; 0 none
    int shieldedUntil = 0;  ///< the beat at which blows hurt again
};

struct Place;

/// What one side gives, and how far it is.
struct Exchange {
    int partner = 0;                     ///< 0 none
    int invited = 0;                     ///< who may still accept
    std::map<int, BagSlot> things = {};  ///< by their place in the bag
    int gold = 0;
    bool isLocked = false, isAgreed = false;
};

/// What a player is about to do with somebody else.
struct Dealings {
    int challenged = 0;  ///< who may still accept a fight, and which
    Fighting challenge = Fighting::nobody;
    int soughtOut = 0;  ///< to whom he is on his way, for a duel
    int npc = -1;       ///< whose shop or menu is open
    int wanted = -1;    ///< the item of which the player says how many
    Exchange exchange = {};
    std::array<int, 4> marketPages = {};  ///< shown in each part of the market
    enum class IntrinsicMenu { closed, choices, price } intrinsicMenu = IntrinsicMenu::closed;
    std::vector<std::function<void(Session&)>> answers = {};  ///< to the open question
    std::vector<int> capsuleMaps = {};                        ///< of the open list of destinations
    int capsule = -1;                                         ///< the item that opened it
    int voyage = -1;                                          ///< where the flight ends
    std::string captcha = {}, typed = {};
    int mapBefore = -1;  ///< the last capsule's journey
};

/// A client's player while it is in the world.
struct Visitor : Person {
    Player* player = nullptr;
    Place* place = nullptr;
    int mp = 100;
    int refreshedUntil = 0;  ///< the beat at which a drink stops working
    bool isTransformed = false;
    bool isFused = false;
    int shapeChange = 0;     ///< the beat at which that begins or ends; 0 never
    int companionUntil = 0;  ///< the beat at which that leaves
    Dealings dealings = {};
    Spot shownPlace = {};     ///< to which the task's arrow points
    Spot arrival = {};        ///< where it was told to stand on this map
    int mapsToShow = 0;       ///< of which its client has been told, and hasn't shown yet
    bool hasArrived = false;  ///< its client shows the map, so that others are told of it
};

/// One of those who live here: walks about, says something now and then.
struct Passerby : Person {
    int map = 0, column = 0;  ///< around which it walks
    std::vector<std::string> lines;
    int patience = 0;      ///< beats until it does something
    int turns = 0;         ///< what it did so far
    int beatsOnFloor = 0;  ///< above 0 until somebody helps it up
    int master = 0;        ///< of a disciple; 0 none
};
constexpr int firstDisciple = 800'000;  ///< + its master's id
constexpr int firstPasserby = 900'000;  ///< their ids; players count from 1
constexpr int firstFoe = -900'000;      ///< clients know a boss by an id below 0
constexpr bool isBoss(const Person& who) {
    return who.id < 0;
}
constexpr bool isDisciple(const Person& who) {
    return who.id >= firstDisciple && who.id < firstPasserby;
}
std::vector<Passerby> passersby();

struct Beast {
    int kind = 0;
    Spot home;
    int hp = 0, hpMax = 0;
    int enemyId = 0;     ///< whom it strikes back at
    int beatsToAct = 0;  ///< until the next strike, or until it comes back to life
};

struct GroundItem {
    int id = 0, itemId = 0;
    int count = 1;
    int x = 0, y = 0;
    std::vector<Trait> traits = {};
};

/// A zone of a map with all that is in it.
struct Place {
    const MapPlan* plan = nullptr;
    int zone = 0;
    std::vector<Beast> beasts;
    std::vector<GroundItem> items;
    std::vector<Passerby> passersby;
};

/// What happens between the people, the monsters and the things of all maps. All of it on the server's
/// thread.
class LivingWorld {
public:
    static constexpr int zoneCount = 3;
    static constexpr int beatMs = 200;

    explicit LivingWorld(Server& owner);

    // living_world.cpp: coming, going, walking, speaking
    void enter(Session& session, Player& player);
    void leave(Session& session);
    void depart(Session& session);     ///< from its place: what was between it and others has ended
    void showPlace(Session& session);  ///< who else is there, and to them who has come
    void move(Session& session, int x, int y);
    void goThroughExit(Session& session);
    void changeZone(Session& session, int zone);
    void listZones(Session& session) const;  ///< of its map, with how many players are in each
    void returnHome(Session& session);
    void bring(Session& session, int map);  ///< by ship or capsule
    void ride(Session& session, int map);   ///< in a vehicle that others see
    void showLooks(Session& session);       ///< to the others, when they have changed
    void showClan(const Person& who, Place& place);
    void visit(Session& session, int personId);  ///< wherever that one is
    void say(Session& session, const std::string& text);
    void pickUp(Session& session, int groundItemId);
    void throwAway(Session& session, int bagPlace);
    void layDown(Place& place, const GroundItem& item);  ///< where too much lies, the oldest goes
    void raiseFlag(Session& session, int flag);
    void transform(Session& session);  ///< for a minute
    void beat();

    // fights.cpp: strikes, deaths, revivals
    void attackBeast(Session& session, int place);
    void attackPerson(Session& session, int personId);
    void revive(Session& session);

    // disciples.cpp: at their masters' sides
    void callDisciple(Session& session);  ///< unless it was sent home or has become one with its master
    void sendDiscipleAway(Session& session);
    void fuse(Session& session, int kind);  ///< as clients number it; who is fused already parts again

    // spells.cpp: what skills do besides harm
    void cast(Session& session, int phase);          ///< what needs no target, as the client numbers it
    bool support(Session& session, Person& target);  ///< false with a skill that strikes
    void showHp(const Place& place, const Person& who, int effect = 0);  ///< to the others

    void beginFight(Place& place, Person& one, Person& other, Fighting kind);
    void endFight(Place& place, Person& who);  ///< for both

    Person* findPerson(Place& place, int id) const;  ///< a visitor, or one who lives there
    Visitor* findVisitor(const Place& place, int id) const;
    Session* findSession(int visitorId) const;

    int beats = 0;       ///< since the world began
    int summonerId = 0;  ///< who has called the whale; 0 nobody
    const std::vector<MapPlan> plans;
    const std::vector<Monster> beastKinds;
    const std::vector<ItemRange> itemRanges;

private:
    // living_world.cpp
    Place& placeOf(int map, int zone);
    void travel(Session& session, Place& place, Spot at);
    void forEachVisitor(const Place& place, const std::function<void(Session&)>& action) const;
    void tell(const Place& place, int command, const ByteWriter& out, const Session* except = nullptr) const;
    void moveAbout(Place& place, Passerby& who);
    bool hasCompany(const Place& place, const Passerby& who) const;
    void changeShape(Visitor& who);
    void tellFriends(const Visitor& who, bool isHere) const;
    /// When it comes, and only then: clients count from that moment how long it has been there.
    void announce(const Passerby& boss) const;

    // fights.cpp
    void actOfBeast(Place& place, Beast& beast);
    void killBeast(Session& killer, Beast& beast, int damage, bool isCritical, Spot prize);
    void hurt(Place& place, Person& who, int damage);
    void helpUp(Place& place, Passerby& who);
    void strikeAt(Place& place, const Person& attacker, Person& target);
    void strikeBeast(Session& owner, const Person& attacker, int index);
    void accompany(Place& place, Passerby& disciple);
    void setFighting(Place& place, Person& who, Fighting fighting);
    int strike();  ///< damage, a little different each time

    // spells.cpp
    void heal(Place& place, Person& who, int percent);  ///< who lies there gets up
    void holdStruck(const Visitor& who, int target, bool isBeast);
    void holdFor(int seconds, Place& place, const Person& holder, int hold, int target, bool isBeast);
    void dazzle(Session& session, int seconds);
    void callSwallow(Visitor& owner, int seconds);
    void followStroke(const Visitor& owner, int beast);
    void endSpells();
    struct Spell {
        int end = 0;  ///< the beat
        const Place* place = nullptr;
        int command = 0;
        ByteWriter release;
        int follower = 0;  ///< a visitor who is told wherever he is by then
    };
    std::vector<Spell> spells;

    Server& server;
    std::list<Place> places;  ///< those that somebody has been in; visitors point at theirs
    int groundItems = 0;
    int strikes = 0;
    bool haveBossesCome = false;  ///< with the first visitor
};

/// A fight may have ended while the strike was on its way.
bool mayStrike(const Person& one, const Person& other);

bool isInFrontOfNpc(const MapPlan& plan, int x);
/// Where feet stand on the earth of a map.
int groundAt(const MapPlan& plan, int x);

}  // namespace practice
