/*
 * Checks the tables of the practice world against each other and against the client's resource
 * files, without starting a server. Pictures and map files named in the tables must exist, body
 * parts must fit together in each pose, beings and exits must stand on the ground, and tasks must
 * lead to maps that hold what they ask for. Figure paints a character from the real pictures into
 * a grid and measures how much of it hangs together. The map tests work on tile numbers and
 * positions alone.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <set>
#include <vector>

#include "platform/folder.h"
#include "platform/pixels.h"
#include "practice/server/living_world.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"
#include "world/monsters/move_kind.h"
#include "world/people/character.h"

using namespace practice;

namespace {

const platform::Folder resources(RESOURCE_FOLDER, platform::Links::followed);

// These pictures have four pixels to a unit, which Figure::scale has to match.
std::string smallPicture(int number) {
    return "res/x4/SmallImage/Small" + std::to_string(number) + ".png";
}

/// What is painted of a character, as the client puts it together; the feet stand in the middle of the lower
/// edge.
class Figure {
public:
    // In units and in pixels per unit: the grid is 80 * 4 = 320 pixels wide and as high.
    static constexpr int side = 80, scale = 4;

    // The looks are part numbers in the order of the slots. The pose gives each slot a frame and
    // an offset, and the frame has an offset of its own. The origin lies at 40, 70. place.dy
    // counts upwards and frame.dy downwards: with frame.dy 5 and place.dy 20 the picture's top is
    // at 70 + 5 - 20 = 55.
    Figure(const std::vector<PartTemplate>& parts, int pose, std::array<int, 3> looks) {
        for (std::size_t slot = 0; slot < looks.size(); ++slot) {
            const auto& place = Character::partFrames[static_cast<std::size_t>(pose)][slot];
            const PartFrame& frame = parts.at(static_cast<std::size_t>(looks[slot]))
                                         .frames.at(static_cast<std::size_t>(place.frame));
            paint(frame.imageId, side / 2 + place.dx + frame.dx, side - 10 + frame.dy - place.dy);
        }
    }

    /// The share of what is painted that hangs together with the first painted spot.
    double largestPiece() const {
        // Fills each piece once, starting at its first spot not yet seen, and compares the largest
        // with the sum of all. With pieces of 950 and 50 spots the result is 0.95.
        std::vector<bool> seen(painted.size());
        std::size_t largest = 0, all = 0;
        for (std::size_t start = 0; start < painted.size(); ++start) {
            if (!painted[start] || seen[start]) continue;
            const std::size_t size = fillFrom(start, seen);
            largest = std::max(largest, size);
            all += size;
        }
        // A figure with nothing painted gives 0 instead of a division by zero, and so fails the
        // test too.
        return all ? static_cast<double>(largest) / static_cast<double>(all) : 0;
    }

private:
    static constexpr int width = side * scale;

    // Unit positions are scaled, pixels are added as they are. Pixel 3, 2 of a picture at unit 30,
    // 50 lands at (200 + 2) * 320 + 120 + 3 = 64763.
    void paint(int picture, int unitX, int unitY) {
        const auto pixels = platform::decodePng(resources.read(smallPicture(picture)).value());
        for (int y = 0; y < pixels->height; ++y) {
            for (int x = 0; x < pixels->width; ++x) {
                // Nearly transparent pixels do not count, or a faint edge could join pieces that
                // look apart. Outside the grid at() throws instead of writing.
                if (pixels->at(x, y)[3] > 100)
                    painted.at(static_cast<std::size_t>((unitY * scale + y) * width + unitX * scale + x)) =
                        true;
            }
        }
    }

    // Counts the painted spots that can be reached from start by steps to the left, right, up and
    // down. The open spots are kept in a vector, so a large piece does not need deep recursion.
    std::size_t fillFrom(std::size_t start, std::vector<bool>& seen) const {
        std::vector<std::size_t> open{start};
        seen[start] = true;
        std::size_t size = 0;
        for (; !open.empty(); ++size) {
            const std::size_t at = open.back();
            open.pop_back();
            // Above the first row the subtraction wraps to a huge unsigned number, which the
            // comparison with the size then rejects.
            for (const std::size_t next : {at - 1, at + 1, at - width, at + width}) {
                if (next >= painted.size() || !painted[next] || seen[next]) continue;
                // Marked when put on the list and not when taken off, or a spot with two open
                // neighbours would be counted twice.
                seen[next] = true;
                open.push_back(next);
            }
        }
        return size;
    }

    std::vector<bool> painted = std::vector<bool>(static_cast<std::size_t>(width * width));
};

}  // namespace

TEST(PracticeWorld, HasEveryPictureThatItsTablesName) {
    // A set, because many frames share a picture and a missing one should be reported once.
    std::set<std::string> files;
    for (const PartTemplate& part : parts())
        for (const PartFrame& frame : part.frames) files.insert(smallPicture(frame.imageId));
    for (const SkillFrameStrip& strip : effectStrips())
        for (const StripFrame& frame : strip.frames) files.insert(smallPicture(frame.imageId));
    for (const DartKind& kind : dartKinds()) {
        for (const auto* list :
             {&kind.trailFrames, &kind.tailFrames, &kind.sparkFramesEven, &kind.sparkFramesOdd})
            for (const int picture : *list) files.insert(smallPicture(picture));
        for (const auto* heads : {&kind.headTopFrames, &kind.headUnderFrames})
            for (const std::vector<int>& phase : *heads)
                for (const int picture : phase) files.insert(smallPicture(picture));
    }
    for (const ItemRange& range : items())
        for (const practice::Item& item : range.items) files.insert(smallPicture(item.icon));
    for (const SkillKind& kind : skillKinds()) files.insert(smallPicture(kind.icon));
    const auto kinds = monsters();
    for (std::size_t id = 0; id < kinds.size(); ++id) {
        // Rows without a name, and the great monster, are not expected to have these files.
        if (kinds[id].name.empty() || id == greatMonster) continue;
        files.insert("res/Mob/" + std::to_string(id) + "/data");
        files.insert("res/x4/Mob/" + std::to_string(id) + "/img.png");
    }
    for (const Scenery& row : sceneries())
        files.insert("res/x4/mapBackGround/" + std::to_string(row.picture) + ".png");
    for (const MapPlan& plan : mapPlans()) {
        // Only the map file is left out for this one; its tile set is still needed.
        if (plan.id != mapWithoutFile) files.insert("res/mymap/" + std::to_string(plan.id));
        files.insert("res/x2/t/" + std::to_string(plan.tileSet) + ".png");
    }
    for (const std::string& file : files) EXPECT_TRUE(resources.exists(file)) << file;
}

TEST(PracticeWorld, FiguresAreOfOnePieceInEveryPose) {
    const std::vector<PartTemplate> all = parts();
    constexpr int poses = static_cast<int>(Character::partFrames.size());
    for (const std::array looks : {std::array{64, 2, 1}, {9, 13, 12}, {6, 8, 7}}) {  // head, leg, body
        // Just over 99 of 100 painted spots must belong to one piece. A few stray pixels are
        // allowed, a head or leg that floats is not.
        for (int pose = 0; pose < poses; ++pose)
            EXPECT_GT(Figure(all, pose, looks).largestPiece(), 0.99) << "pose " << pose;
    }
}

TEST(PracticeWorld, HatsSitOnTheHeadInEveryPose) {
    constexpr int head = 64, body = 1;
    const std::vector<PartTemplate> all = parts();
    for (std::size_t pose = 0; pose < Character::hatOffsets.size(); ++pose) {
        // The upper edge of a part in this pose, measured from the figure's origin with the same
        // signs as in Figure.
        const auto topOf = [&](int look, int slot) {
            const auto& place = Character::partFrames[pose][static_cast<std::size_t>(slot)];
            const auto& frames = all.at(static_cast<std::size_t>(look)).frames;
            return frames.at(static_cast<std::size_t>(place.frame)).dy - place.dy;
        };
        const int brim = topOf(body, Character::slotBody) + Character::hatOffsets[pose][1];
        const int eyes = topOf(head, Character::slotHead) + headCanvas(0).jointY;
        // Heights grow downwards, so the eyes lie 3 to 5 units below the brim: with the brim at
        // -30 they must be between -27 and -25.
        EXPECT_NEAR(eyes - brim, 4, 1) << "pose " << pose;
    }
}

TEST(PracticeWorld, MapsCanBeWalked) {
    const std::vector<MapPlan> plans = mapPlans();
    const std::vector<TileType> types = tileTypes();
    const std::vector<practice::Monster> kinds = monsters();
    for (const MapPlan& plan : plans) {
        SCOPED_TRACE(mapName(plan.id));
        const auto isGround = [&](int x, int y) {
            // The right edge of the map belongs to the last column: at x = 20 * tileSize a map 20
            // wide gives 19, not 20. Rows are not limited, so a y below the map makes at() throw.
            const int column = std::min(x / tileSize, plan.width - 1);
            const int id = plan.tiles.at(static_cast<std::size_t>(y / tileSize * plan.width + column));
            return std::ranges::any_of(types, [&](const TileType& type) {
                return type.mask == tile::ground && std::ranges::count(type.tiles, id);
            });
        };
        // Ground at y and none one pixel higher means that y is exactly the upper edge of a tile,
        // neither inside the earth nor above it.
        const auto expectFeetAt = [&](int x, int y) {
            EXPECT_TRUE(isGround(x, y)) << x << ", " << y;
            EXPECT_FALSE(isGround(x, y - 1)) << x << ", " << y;
        };
        expectFeetAt(plan.start.x, plan.start.y);
        EXPECT_FALSE(isInFrontOfNpc(plan, plan.start.x)) << "who arrives can be seen";
        for (const Spot& being : plan.npcs) expectFeetAt(being.x, being.y);
        for (const Spot& being : plan.monsters) {
            const bool flies = kinds.at(static_cast<std::size_t>(being.id)).moveKind == MoveKind::flyer;
            // Flyers need free space a little below them, where walkers need their feet on the
            // edge.
            if (flies)
                EXPECT_FALSE(isGround(being.x, being.y + 24)) << being.x;
            else
                expectFeetAt(being.x, being.y);
        }
        for (const MapExit& exit : plan.exits) {
            expectFeetAt((exit.x1 + exit.x2) / 2, exit.y2);
            const MapPlan* next = findMap(plans, exit.map);
            // Ends the whole test, since next is read below.
            ASSERT_TRUE(next);
            // The slopes, one map for each race from firstSlope on, may be left without a way
            // back. Other exits must lead to a map with an exit to this one.
            const bool isOneWay = plan.id >= firstSlope && plan.id < firstSlope + raceCount;
            EXPECT_TRUE(isOneWay || std::ranges::count(next->exits, plan.id, &MapExit::map))
                << "no way back from " << mapName(exit.map);
        }
    }
}

/// Half in the earth or over an edge otherwise.
TEST(PracticeWorld, WalkingMonstersHaveLevelGround) {
    constexpr int halfWidth = 14;
    const std::vector<practice::Monster> kinds = monsters();
    for (const MapPlan& plan : mapPlans()) {
        for (const Spot& spot : plan.monsters) {
            const practice::Monster& kind = kinds.at(static_cast<std::size_t>(spot.id));
            // Relies on the order of MoveKind, where the kinds that walk come up to lastWalker.
            if (kind.moveKind > MoveKind::lastWalker) continue;
            // The farthest a monster's side can get from its spot: a range of 50 gives 64. Only
            // the ground at both ends is compared with the spot's height, not what lies between.
            const int reach = kind.range + halfWidth;
            for (const int x : {spot.x - reach, spot.x + reach})
                EXPECT_EQ(groundAt(plan, x), spot.y)
                    << mapName(plan.id) << ", " << kind.name << " at column " << spot.x / tileSize
                    << ", beside it at " << x / tileSize;
        }
    }
}

TEST(PracticeWorld, EachTaskLeadsToWhatItNeeds) {
    const std::vector<MapPlan> plans = mapPlans();
    for (int race = 0; race < raceCount; ++race) {
        for (const Task& task : tasks(race)) {
            for (const TaskStep& step : task.steps) {
                SCOPED_TRACE(task.name + ", " + step.text + " of race " + std::to_string(race));
                if (step.map < 0) continue;  // anywhere
                const MapPlan* plan = findMap(plans, step.map);
                ASSERT_TRUE(plan);
                // A hunt names its monster itself, and a search depends on what the race hunts.
                // Other deeds need no monster, and -1 lets the check below pass.
                const int prey = step.deed == Deed::hunting   ? step.target
                                 : step.deed == Deed::finding ? preyOf(race)
                                                              : -1;
                EXPECT_TRUE(prey < 0 || std::ranges::count(plan->monsters, prey, &Spot::id));
                EXPECT_TRUE(step.npc < 0 || std::ranges::count(plan->npcs, step.npc, &Spot::id));
            }
        }
    }
}
