#pragma once

#include <array>
#include <vector>

/// How the people of the practice world look: which pictures there are and what is on them. The tables refer
/// to them by number, the generator draws them.
namespace practice {

/// Where each sort of small picture begins. What the client asks for by itself has a number of its own below.
namespace pictures {
constexpr int itemIcons = 2000;   ///< + item id
constexpr int skillIcons = 2500;  ///< + skill template id
constexpr int guides = 2600;  ///< the small companion that gives hints: + race * 3 + frame; 2 is its portrait
constexpr int flags = 2620;   ///< + flag id
constexpr int beanTree = 2640;
constexpr int portraits = 2700;   ///< + place of the head
constexpr int faces = 2800;       ///< + place of the head: for rows of lists
constexpr int partFrames = 3000;  ///< + place of the look * partFramePitch + frame
constexpr int partFramePitch = 20;
constexpr int effectFrames = 5000;  ///< + style * effectStylePitch + tone * effectTonePitch + frame
constexpr int effectStylePitch = 50, effectTonePitch = 8;
constexpr int dartFrames = 6500;  ///< + kind * dartPitch + frame
constexpr int dartPitch = 12;
constexpr int highest = 11120;  ///< flakes of the weather, asked for by number
constexpr int count = highest + 1;
constexpr int flagCount = 13;
}  // namespace pictures

enum class Hair { short_, tail, bun, swept, crest, long_, bald, leaves, curls, cap, hood, beard };

struct HeadLook {
    int part = 0;
    int skin = 0, hairColour = 0, eyes = 0;  ///< 0xRRGGBB
    Hair hair = Hair::short_;
    int race = 0;  ///< its mark: a leaf, pointed ears, small horns; -1 none
};

enum class Cut { vest, robe, jacket, apron, armour };

struct OutfitLook {
    int bodyPart = 0, legPart = 0;
    int skin = 0, cloth = 0, trim = 0, trousers = 0, shoes = 0;  ///< 0xRRGGBB
    Cut cut = Cut::vest;
};

std::vector<HeadLook> headLooks();
std::vector<OutfitLook> outfitLooks();

/// The order of the part pictures: all heads, then a body and a leg for each outfit.
int headPicture(int headPlace, int frame);
int placeOfHead(int headPart);
int facePicture(int headPart);      ///< for a row of a list
int portraitPicture(int headPart);  ///< for the head of a panel
int bodyPicture(int outfitPlace, int frame);
int legPicture(int outfitPlace, int frame);

/// Where the joint of a frame lies in its picture, in units; the same for all looks.
struct PartCanvas {
    int width, height;
    int jointX, jointY;  ///< the middle of a head, the hip of a body or a leg
};
constexpr PartCanvas headCanvas(int /*frame*/) {
    return {26, 26, 13, 13};
}
/// The client lays hats on the upper edge of a body's picture, in each pose so much lower: only with this
/// room above the hip do they sit on the head.
constexpr PartCanvas bodyCanvas(int frame) {
    constexpr std::array aboveHip = {14, 14, 14, 14, 14, 14, 14, 20, 28, 28, 17, 18, 19, 14, 14, 19, 14};
    const int jointY = aboveHip.at(static_cast<std::size_t>(frame));
    return {32, jointY + 8, 16, jointY};
}
constexpr PartCanvas legCanvas(int /*frame*/) {
    return {28, 24, 14, 12};
}
constexpr int faceSide = 23;
constexpr PartCanvas portraitCanvas{44, 46, 22, 24};  ///< stands in the head of a panel

/// What bursts, shines or points when something happens; each in every tone.
// clang-format off
enum class EffectStyle {
    puff, hit, sparkle, dust, dizzy, ring, slash, flame, leaves, swirl, bubbles, bolt, rocks, petals,
    question, exclamation, pea, vanish, crosses, last = crosses
};
// clang-format on
constexpr int effectStyles = static_cast<int>(EffectStyle::last) + 1;
constexpr int effectTones[] = {0x7DB95F, 0x8BCAFF, 0xE8803A, 0xF5BE4B, 0xA97FC9, 0xFFF4E2};
constexpr int toneCount = 6;
enum Tone { leafTone, skyTone, flameTone, goldTone, plumTone, whiteTone };
constexpr int effectFrameCount = 6;
int effectPicture(EffectStyle style, int tone, int frame);

/// Moths around a lantern. The client has no file of theirs: it asks the server when it first sees one.
constexpr int mothEffect = 190;
constexpr const char* sentEffects = "/sentEffects/";  ///< folder of the pictures and frame files to be sent

/// Hats and mounts, which clients ask for by name.
constexpr const char* fineryPictures = "/finery/";
constexpr int firstNamedMount = 30'000;  ///< clients add the mount's number

/// What flies. Its pictures: the head in two phases and three directions, its glow, three ages of the trail.
enum class DartShape { orb, leaf, arrow, star, bubble, last = bubble };
constexpr int dartShapes = static_cast<int>(DartShape::last) + 1;
constexpr int dartKindCount = dartShapes * toneCount;
constexpr int dartPhases = 2, dartDirections = 3, dartTrail = 3;
constexpr int dartGlow = dartPhases * dartDirections;
int dartPicture(int kind, int frame);

/// Where a small picture lies in the five large ones, in units; width 0: it has only a file of its own.
struct AtlasPlace {
    int atlas = 0, x = 0, y = 0, width = 0, height = 0;
};
constexpr int atlasCount = 5, atlasSide = 256, iconSide = 20;
std::vector<AtlasPlace> atlasPlaces();  ///< by picture

// Part ids that more than one table names.
constexpr std::array<int, 2> animatedHeads{542, 543};  ///< they take turns
constexpr int firstTownHead = 70;
constexpr int townHeads = 12;
constexpr int firstTownBody = 130, firstTownLeg = 140;
constexpr int townOutfits = 8;
constexpr int firstClothingBody = 100, firstClothingLeg = 115;  ///< + race * clothingTiers + tier
constexpr int clothingTiers = 5;

}  // namespace practice
