#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "world/data/game_data_records.h"

/// What client, generator and server of the practice world agree on. Each function builds its table anew; the
/// place in a table is the id.
namespace practice {

constexpr int defaultPort = 14445;

constexpr int raceCount = 3;  ///< 0 wood, 1 wind, 2 fire
constexpr int anyRace = 3;
std::string raceName(int race);

// people.cpp: who lives here

struct Npc {
    std::string name;
    int head = 0, leg = 0, body = 0;  ///< part ids
    std::vector<std::vector<std::string>> menu = {};
};
std::vector<Npc> npcs();
/// What the client shows as one of them, and isn't.
constexpr int chestNpc = 3, beanTreeNpc = 4, signNpc = 6;
constexpr bool isThing(int npc) {
    return npc == chestNpc || npc == beanTreeNpc || npc == signNpc;
}

enum class MonsterShape { mushroom, snail, frog, bird, crab, bear, bat, fish, sprite, golem, dummy };

struct Monster {
    std::string name;
    MonsterShape shape = MonsterShape::mushroom;
    int colour = 0;    ///< 0xRRGGBB
    int moveKind = 1;  ///< one of the client's MoveKind
    int hp = 0;
    int range = 0, speed = 0;
    int dart = 0;
};
std::vector<Monster> monsters();
constexpr int scarecrow = 0;  ///< strikes nobody
int preyOf(int race);         ///< what disturbs its villages
/// The client draws these three from effect files, and they fight many at once.
constexpr int firstBoss = 70;
constexpr int greatMonster = 69;  ///< known to the server only: the client asks for its pictures
constexpr const char* greatMonsterFrames = "res/great/frames";
constexpr const char* greatMonsterPicture = "/great/picture";  ///< one for each zoom

// items.cpp: what can be carried

// clang-format off
enum class ItemType {
    shirt = 0, trousers = 1, gloves = 2, boots = 3, charm = 4, hat = 5, bean = 6, book = 7, task = 8,
    gold = 9, gem = 10, backpack = 11, stone = 14, aura = 22, mount = 23, tool = 27, capsule = 29, coin = 34
};

enum class ItemPicture {
    shirt, trousers, gloves, boots, charm, hat, bean, book, gold, gem, backpack, stone, aura, mount,
    capsule, ingot, earrings, potion, fruit, fish, lantern, letter, key, feather, shell, basket, drum,
    ticket, flower, bread, kite, bell, map, coin, crate, banner
};
// clang-format on

/// What a player may carry above the head; the first one takes it down.
constexpr int firstFlag = 180, flagChoices = 5;

struct Item {
    ItemType type = ItemType::tool;
    int race = anyRace;
    std::string name;
    std::string description;
    int level = 0;
    int powerRequired = 0;
    int icon = 0;   ///< small-image id
    int part = -1;  ///< what is worn, as a part id
    bool stackable = false;
    ItemPicture picture = ItemPicture::crate;
    int colour = 0;  ///< 0xRRGGBB of the icon
};
struct ItemRange {
    int firstId = 0;
    std::vector<Item> items;
};
std::vector<ItemRange> items();  ///< two ranges of ids
const Item* findItem(const std::vector<ItemRange>& ranges, int id);

struct ItemOption {
    std::string text;  ///< "#" stands for the value
    int kind = 0;
};
std::vector<ItemOption> itemOptions();

// skills.cpp: what can be learned

struct SkillLevel {
    int id = 0;  ///< over all skills, without a gap; also the number of its pose
    int level = 1;
    std::int64_t powerRequired = 0;
    int manaCost = 0, cooldown = 0, rangeX = 0, rangeY = 0, damagePercent = 0;
    std::string info;
};
struct SkillKind {
    int id = 0;  ///< template id; the client treats several in their own way
    int race = 0;
    std::string name;
    int maxLevel = 7, manaKind = 0;
    int kind = 1;  ///< 1 attack, 2 support, 3 self, 4 special, 0 never used by hand
    int icon = 0;
    std::string effectText;
    std::string description;
    std::vector<SkillLevel> levels;
};
const std::vector<SkillKind>& skillKinds();
const SkillKind* skillOfPose(int pose);  ///< the one that begins with it; none
int skillCount();
int skillId(int kind, int level);  ///< of one level; -1 for what there isn't
std::vector<std::string> skillOptions();
std::vector<std::int64_t> levelThresholds();

// trade.cpp: what the people who live here do for others, and for how much

enum class Service {
    talk,
    shop,
    learning,
    combining,
    ranking,
    achievements,
    wheel,
    tower,
    ultimate,
    stars,
    market,
    captcha,
    neighbour,
    voyage,
    harvest
};
constexpr int towerNpc = 19, starMaker = 21;  ///< clients play with them by themselves
struct Offer {
    Service service = Service::talk;
    std::string caption;
    int map = -1;  ///< where a voyage ends
};
std::vector<Offer> offersOf(int npc, int map, int race);
/// What a capsule offers: by name, as the client knows the maps.
std::vector<int> capsuleMaps(int race);

struct ShopTab {
    std::string title;  ///< two lines
    std::vector<int> items;
};
struct Shop {
    int type = 0;  ///< as the client numbers them
    std::vector<ShopTab> tabs;
};
Shop shopOf(int npc, int race);

struct Price {
    int gold = 0, gems = 0;
};
Price priceOf(const Item& kind);   ///< selling brings a quarter
constexpr int lessonPrice = 400;   ///< of a new skill: a master takes potential, who sells its book gold
constexpr int luckyCoin = 199;     ///< what some shops and the wheel take in place of money
constexpr int whaleBell = 69;      ///< calls the whale of clouds
constexpr int twinEarrings = 454;  ///< make master and disciple one
constexpr int capsule = 193;       ///< good for one journey
constexpr int ingot = 457;         ///< turned into a lot of gold, and the market's money

// story.cpp: what there is to do

/// Nearing a way out, arriving in a map, taking out of the chest, picking up from the ground and so on.
enum class Deed { greeting, hunting, dressing, nearing, arriving, unpacking, harvesting, finding, resting };
constexpr int anything = -2;
struct TaskStep {
    std::string text, hint;
    Deed deed = Deed::greeting;
    int target = 0;  ///< an NPC, a kind of monster, a map or an item
    int count = 1;
    int npc = -1, map = 0;   ///< where the client leads to
    std::string reply = {};  ///< of who is greeted
};
struct Task {
    int number = 0;  ///< the client leads new players through those up to 3 with a pointing hand
    std::string name, description;
    std::vector<TaskStep> steps;
    int gold = 0, potential = 0;  ///< for who has done it
};
constexpr int lessonAtHome = 0;  ///< the client opens no door before it is over
/// The client hands out menu, skills, trade and duels with those before it.
constexpr int firstFreeTask = 14;
std::vector<Task> tasks(int race);

struct Achievement {
    std::string title, description;
    int gems = 0;
};
std::vector<Achievement> achievements();

// effects.cpp: how skills look

std::vector<SkillFrameStrip> effectStrips();
std::vector<ArrowKind> arrowKinds();
std::vector<DartKind> dartKinds();
std::vector<SkillAnimation> skillPoses();

// looks.cpp: how characters are put together

std::vector<PartTemplate> parts();

// maps.cpp: where all this happens

constexpr int tileSize = 24;

namespace tile {
// clang-format off
enum Id {
    empty, topLeft, top, topOther, topRight, topNarrow, wallLeft, earth, earthOther, turfFromLeft, turfFromRight,
    wallRight, wallNarrow, plankLeft, plank, plankRight, waterSurface, waterDeep, waterfall, waterfallTop, tuft,
    flower, pebbles, fence, last = fence
};
// clang-format on
enum Mask { ground = 2, blockRight = 4, blockLeft = 8, falling = 32, wet = 64, fallingTop = 128 };
}  // namespace tile

struct TileType {
    int mask = 0;
    std::vector<int> tiles;
};
constexpr int tileSets = 9;  ///< 1 wood, 5 wind, 9 fire have pictures, and 3, the paving of the stations
std::vector<TileType> tileTypes();  ///< the same in every set

/// A picture that stands in maps; its place in the table is what a map names.
struct Scenery {
    int picture = 0;
    int layer = 1;  ///< 1 behind the tiles, 2 behind the characters, 3 before them
    int width = 0, height = 0;
};
std::vector<Scenery> sceneries();

struct Spot {
    int id = 0;
    int x = 0, y = 0;  ///< pixels, at the feet; for scenery its tile
};
struct MapExit {
    int map = 0;
    int x1 = 0, y1 = 0, x2 = 0, y2 = 0;  ///< pixels
    bool isDoor = false;                 ///< entered by its label, not by walking on
};
struct MapPlan {
    int id = 0, region = 0, tileSet = 1, backdrop = 0;
    int width = 0, height = 0;  ///< tiles
    std::vector<int> tiles;     ///< row by row, 0 is empty
    Spot start;
    std::vector<MapExit> exits;
    std::vector<Spot> monsters, npcs, scenery;
    std::vector<Spot> effects;  ///< animations that play there all the time
    int weather = 0;            ///< number of an ambient effect
};
std::vector<MapPlan> mapPlans();
constexpr int mapWithoutFile = 46;  ///< clients ask for its tiles
const MapPlan* findMap(const std::vector<MapPlan>& plans, int id);
std::string mapName(int id);
constexpr int firstSlope = 39;  ///< + race: where new players begin; no way leads back there
constexpr int mapNameCount = 165;

}  // namespace practice
