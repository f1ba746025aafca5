/*
 * Decides how everyone in the practice world looks and which picture numbers belong to each look.
 * headLooks() and outfitLooks() join their tables in a fixed order, and the place of a look in its
 * list, not its part number, fixes its pictures. parts() then ties part numbers to these pictures,
 * and atlasPlaces() packs some of them with the icons into large sheets. Nothing is cached: each
 * call builds the lists anew, so the numbers agree just because the order stays the same.
 */
#include "practice/world/looks.h"

#include <algorithm>
#include <array>

#include "practice/world/tables.h"

namespace practice {

namespace {

constexpr int raceSkins[raceCount] = {0xF2C79B, 0xFBE3D2, 0xDE9A72};
constexpr int raceHairs[raceCount][3] = {
    {0x4F8A45, 0x2F6B55, 0x8AA83F}, {0xD9E2EE, 0x8FB4D6, 0xF0E3B8}, {0xA8382E, 0xD9692F, 0x5A2E2A}};

/// The heads of new characters: three for each race.
constexpr int newHeads[raceCount][3] = {{64, 30, 31}, {9, 29, 32}, {6, 27, 28}};
constexpr Hair newHairs[raceCount][3] = {{Hair::leaves, Hair::tail, Hair::short_},
                                         {Hair::swept, Hair::long_, Hair::bun},
                                         {Hair::crest, Hair::curls, Hair::short_}};

struct BasicClothes {
    int body, leg, race;
    int cloth, trim, trousers;
};
constexpr BasicClothes basicClothes[] = {
    {1, 2, 0, 0x8DBB6A, 0xF3E2B3, 0x6B5138},   {12, 13, 1, 0xF4F0E6, 0x7FA9CF, 0x7E8FA8},
    {7, 8, 2, 0xD9764A, 0xF5C97C, 0x6A4336},   {57, 58, 0, 0xCFC2A5, 0x9C8A66, 0x8C7757},
    {59, 60, 1, 0xCBD3DA, 0x93A3B3, 0x7F8C99},
};

/// Cloth, trim and trousers of what the shops sell, from plain to precious.
constexpr int clothing[clothingTiers][3] = {{0xDFD0AC, 0x8A744F, 0x7A6547},
                                            {0x6FA56B, 0xE8D9A0, 0x4F6B4A},
                                            {0x5B8FC4, 0xF2EBD8, 0x3E5E86},
                                            {0x9A6BB5, 0xF3D27A, 0x5D4275},
                                            {0xD9A441, 0xFFF2C9, 0x8A4B3A}};
constexpr Cut raceCuts[raceCount] = {Cut::vest, Cut::robe, Cut::armour};

// The leading 0 of each row is overwritten in headLooks() with firstTownHead plus the row's index,
// and both zeros of townClothes likewise in outfitLooks(). NpcRow names people by the same index,
// so moving a row changes faces.
constexpr HeadLook townspeople[townHeads] = {
    {0, 0xF2C79B, 0xE8E4DA, 0x4A3A33, Hair::beard, -1}, {0, 0xF6D2B0, 0xBDB7B0, 0x4A3A33, Hair::bun, -1},
    {0, 0xDE9A72, 0x4A332B, 0x3A2B26, Hair::cap, -1},   {0, 0xF2C79B, 0x3E5E86, 0x2F4A6B, Hair::hood, -1},
    {0, 0xF9DCC0, 0x6B3F2A, 0x4E7D4A, Hair::tail, 0},   {0, 0xFBE3D2, 0xC9D6E4, 0x3F78A8, Hair::long_, 1},
    {0, 0xCF8A66, 0x8A2F2A, 0x6B2A22, Hair::crest, 2},  {0, 0xE9BE93, 0x2E2A33, 0x2E2A33, Hair::short_, -1},
    {0, 0xF2C79B, 0xC97B2E, 0x4E7D4A, Hair::curls, 0},  {0, 0xD8E0E6, 0x8FA3B8, 0x3F78A8, Hair::bald, -1},
    {0, 0xF6D2B0, 0xD98FA0, 0x6B4A7A, Hair::bun, 1},    {0, 0xC98A5E, 0xF0E6D0, 0x3A2B26, Hair::beard, 2}};

constexpr OutfitLook townClothes[townOutfits] = {
    {0, 0, 0xF2C79B, 0x7A6A9E, 0xF0E0B0, 0x4F4468, 0x3A2F45, Cut::robe},
    {0, 0, 0xF2C79B, 0xC9676B, 0xFFF0DC, 0x6B4440, 0x4A2F2C, Cut::apron},
    {0, 0, 0xDE9A72, 0x5E7F8C, 0xE8C27A, 0x3F5560, 0x2E3A42, Cut::jacket},
    {0, 0, 0xF2C79B, 0x4F9377, 0xF3E2B3, 0x2F5B4A, 0x26443A, Cut::jacket},
    {0, 0, 0xFBE3D2, 0xEDE6D6, 0x7FA9CF, 0x8FA3B8, 0x5D6F80, Cut::robe},
    {0, 0, 0xDE9A72, 0xB5563B, 0xF5C97C, 0x5A3A2E, 0x40261F, Cut::armour},
    {0, 0, 0xF2C79B, 0xE0B04F, 0x8A4B3A, 0x7A5A30, 0x573E22, Cut::vest},
    {0, 0, 0xF6D2B0, 0x8FA05A, 0xF7EBC8, 0x5F5638, 0x443C28, Cut::apron}};

struct Joint {
    int dx, dy;  ///< from the point that the client's pose table names to the joint
};
constexpr std::array<Joint, 3> headJoints{{{13, 7}, {11, 7}, {11, 8}}};
// One entry for each pose; bodyCanvas() has 17 hip heights to match and throws for a frame beyond
// them.
constexpr std::array<Joint, 17> bodyJoints{{{6, 12},
                                            {9, 7},
                                            {6, 7},
                                            {10, 6},
                                            {6, 7},
                                            {8, 8},
                                            {7, 7},
                                            {13, 12},
                                            {15, 20},
                                            {8, 20},
                                            {7, 11},
                                            {10, 11},
                                            {9, 13},
                                            {12, 8},
                                            {8, 10},
                                            {6, 11},
                                            {13, 12}}};
constexpr std::array<Joint, 14> legJoints{{{21, 9},
                                           {8, 1},
                                           {8, 2},
                                           {11, 1},
                                           {7, 1},
                                           {11, 2},
                                           {9, 1},
                                           {7, 4},
                                           {5, 5},
                                           {12, 1},
                                           {2, 12},
                                           {1, 11},
                                           {9, 10},
                                           {7, 4}}};

// Turns joints into picture offsets: the joint of the pose minus the joint inside the picture.
// Body frame 7 has its pose joint at 13, 12 and its canvas joint at 16, 20, which gives -3, -8.
// The length of the array sets how many frames the part gets.
template <std::size_t count>
PartTemplate partOf(int kind, const std::array<Joint, count>& joints, PartCanvas (*canvasOf)(int frame),
                    int firstPicture) {
    PartTemplate part{kind, {}};
    for (int frame = 0; const Joint& joint : joints) {
        const PartCanvas canvas = canvasOf(frame);
        part.frames.push_back({firstPicture + frame++, joint.dx - canvas.jointX, joint.dy - canvas.jointY});
    }
    return part;
}

}  // namespace

// New characters take places 0 to 8, the animated pair 9 and 10, the townspeople 11 to 22.
// Inserting a head shifts the pictures of all later heads and, since outfits follow the heads, of
// all bodies and legs.
std::vector<HeadLook> headLooks() {
    std::vector<HeadLook> looks;
    for (int race = 0; race < raceCount; ++race) {
        for (int style = 0; style < 3; ++style) {
            looks.push_back({newHeads[race][style], raceSkins[race], raceHairs[race][style],
                             race == 1   ? 0x3F78A8
                             : race == 0 ? 0x4E7D4A
                                         : 0x6B2A22,
                             newHairs[race][style], race});
        }
    }
    looks.push_back({animatedHeads[0], raceSkins[0], 0xD9863A, 0x4E7D4A, Hair::leaves, 0});
    looks.push_back({animatedHeads[1], raceSkins[0], 0xB9A83F, 0x4E7D4A, Hair::leaves, 0});
    for (int i = 0; i < townHeads; ++i) {
        looks.push_back(townspeople[i]);
        looks.back().part = firstTownHead + i;
    }
    return looks;
}

// Places 0 to 4 are the basic clothes, 5 to 19 the shop clothing and 20 to 27 the town outfits.
std::vector<OutfitLook> outfitLooks() {
    std::vector<OutfitLook> looks;
    for (const BasicClothes& row : basicClothes) {
        looks.push_back(
            {row.body, row.leg, raceSkins[row.race], row.cloth, row.trim, row.trousers, 0x4A332B, Cut::vest});
    }
    for (int race = 0; race < raceCount; ++race) {
        for (int tier = 0; tier < clothingTiers; ++tier) {
            // Race 1 at tier 2 gets place 7, thus body 107 and leg 122. Fifteen bodies fill 100 to
            // 114, right up to the first leg at 115, so a further tier would make bodies run into
            // leg numbers.
            const int place = race * clothingTiers + tier;
            looks.push_back({firstClothingBody + place, firstClothingLeg + place, raceSkins[race],
                             clothing[tier][0], clothing[tier][1], clothing[tier][2], 0x4A332B,
                             tier == 0 ? Cut::vest : raceCuts[race]});
        }
    }
    for (int i = 0; i < townOutfits; ++i) {
        looks.push_back(townClothes[i]);
        looks.back().bodyPart = firstTownBody + i;
        looks.back().legPart = firstTownLeg + i;
    }
    return looks;
}

// Serves bodies and legs too, as they are counted on from the heads: place 2, frame 1 is 3041. A
// frame must stay below the pitch of 20, or it lands in the next look.
int headPicture(int headPlace, int frame) {
    return pictures::partFrames + headPlace * pictures::partFramePitch + frame;
}

// A part number that no head has gives the length of the list, 23, one past the last head.
int placeOfHead(int headPart) {
    const std::vector<HeadLook> looks = headLooks();
    return static_cast<int>(std::ranges::find(looks, headPart, &HeadLook::part) - looks.begin());
}

int facePicture(int headPart) {
    return pictures::faces + placeOfHead(headPart);
}

int portraitPicture(int headPart) {
    return pictures::portraits + placeOfHead(headPart);
}

// Each outfit takes two places behind the 23 heads, the body first: outfit 2 is place 27 and
// begins at 3540, its leg at 3560.
int bodyPicture(int outfitPlace, int frame) {
    return headPicture(static_cast<int>(headLooks().size()) + outfitPlace * 2, frame);
}

int legPicture(int outfitPlace, int frame) {
    return headPicture(static_cast<int>(headLooks().size()) + outfitPlace * 2 + 1, frame);
}

// The result is indexed by part number, which heads, bodies and legs share. Heads are written
// first, so an outfit with the same number would replace one.
std::vector<PartTemplate> parts() {
    const std::vector<HeadLook> heads = headLooks();
    const std::vector<OutfitLook> outfits = outfitLooks();
    int highest = 0;
    // Looking at heads alone suffices while the animated head 543 lies above the highest outfit
    // number, 147. An outfit beyond the highest head would be written outside the vector.
    for (const HeadLook& look : heads) highest = std::max(highest, look.part);

    // A number without a look of its own shows the first head's picture, so that every number can be asked
    // for.
    std::vector<PartTemplate> result(static_cast<std::size_t>(highest) + 1,
                                     partOf(0, headJoints, headCanvas, headPicture(0, 0)));
    for (std::size_t i = 0; i < heads.size(); ++i) {
        result[static_cast<std::size_t>(heads[i].part)] =
            partOf(0, headJoints, headCanvas, headPicture(static_cast<int>(i), 0));
    }
    for (std::size_t i = 0; i < outfits.size(); ++i) {
        const int place = static_cast<int>(i);
        result[static_cast<std::size_t>(outfits[i].bodyPart)] =
            partOf(1, bodyJoints, bodyCanvas, bodyPicture(place, 0));
        result[static_cast<std::size_t>(outfits[i].legPart)] =
            partOf(2, legJoints, legCanvas, legPicture(place, 0));
    }
    return result;
}

namespace {

/// Lays pictures of one size side by side.
class AtlasPacker {
public:
    explicit AtlasPacker(std::size_t pictures) : places(pictures) {}

    void startAtlas() { ++atlas, x = 0, y = 0; }
    void add(int picture, const PartCanvas& canvas) { add(picture, canvas.width, canvas.height); }
    void add(int picture, int width, int height) {
        constexpr int gap = 1;  // so that neighbours never shine through
        // The step uses the height of the new picture, so one atlas must hold pictures of one
        // height. Icons of 20 advance by 21, so twelve fit a row, the last at x 231.
        if (x + width > atlasSide) x = 0, y += height + gap;
        // Checked after the row break, because that break is what can push y past the edge.
        if (y + height > atlasSide) startAtlas();
        places[static_cast<std::size_t>(picture)] = {atlas, x, y, width, height};
        x += width + gap;
    }

    std::vector<AtlasPlace> places;

private:
    int atlas = 0, x = 0, y = 0;
};

}  // namespace

std::vector<AtlasPlace> atlasPlaces() {
    // Bodies and legs enter the atlas in this one frame; their other poses keep width 0.
    constexpr int standing = 1;
    const int heads = static_cast<int>(headLooks().size()), outfits = static_cast<int>(outfitLooks().size());
    // The body picture of an outfit one past the last is the first number after all looks, 4580.
    // Icon numbers must lie below it as well.
    AtlasPacker packer(static_cast<std::size_t>(bodyPicture(outfits, 0)));
    for (const ItemRange& range : items()) {
        for (const Item& item : range.items) packer.add(item.icon, iconSide, iconSide);
    }
    for (const SkillKind& kind : skillKinds()) packer.add(kind.icon, iconSide, iconSide);
    packer.startAtlas();
    for (int head = 0; head < heads; ++head) {
        for (int frame = 0; frame < partFrameCounts[0]; ++frame)
            packer.add(headPicture(head, frame), headCanvas(frame));
    }
    packer.startAtlas();
    for (int outfit = 0; outfit < outfits; ++outfit)
        packer.add(bodyPicture(outfit, standing), bodyCanvas(standing));
    packer.startAtlas();
    for (int outfit = 0; outfit < outfits; ++outfit)
        packer.add(legPicture(outfit, standing), legCanvas(standing));
    // A plain return would copy a member of a local object, so the move is spelled out.
    return std::move(packer.places);
}

}  // namespace practice
