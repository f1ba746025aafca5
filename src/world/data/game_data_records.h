#pragma once

#include <array>
#include <memory>
#include <vector>

/// The records that the server's game data is made of. A projectile or a pose keeps its record while a table
/// is replaced; a place of a table may be empty.
template <class Record>
using RecordTable = std::vector<std::shared_ptr<const Record>>;

struct PartFrame {
    int imageId = 0;
    int dx = 0;
    int dy = 0;
    bool operator==(const PartFrame&) const = default;
};

/// A head, leg, body or bag of a character: one frame for each pose.
struct PartTemplate {
    int kind = 0;
    std::vector<PartFrame> frames;
    bool operator==(const PartTemplate&) const = default;
};

/// Frames of a part by its kind.
inline constexpr std::array<int, 4> partFrameCounts = {3, 17, 14, 2};

struct StripFrame {
    int imageId = 0;
    int dx = 0;
    int dy = 0;
    bool operator==(const StripFrame&) const = default;
};

/// Frames of an effect. Strip numbers count from 1 and mean the place in the table, not the id.
struct SkillFrameStrip {
    int id = 0;
    std::vector<StripFrame> frames;
    bool operator==(const SkillFrameStrip&) const = default;
};

inline const StripFrame* stripFrameAt(const SkillFrameStrip* strip, int place) {
    const bool isThere = strip && place >= 0 && place < static_cast<int>(strip->frames.size());
    return isThere ? &strip->frames[static_cast<std::size_t>(place)] : nullptr;
}

struct ArrowKind {
    int id = 0;
    std::array<int, 3> frameImageIds{};  ///< horizontal, between, diagonal
    bool operator==(const ArrowKind&) const = default;
};

/// Look and motion of a dart or a flying effect; found by its place in the table.
struct DartKind {
    int id = 0;
    int stepsPerFrame = 0;
    int speed = 0;                 ///< at the start, in 1/1024 pixel a step
    int sparkChance = 0;           ///< percent, for each trail point and frame
    std::vector<int> trailFrames;  ///< by age; as many as a trail point lives frames
    std::vector<int> tailFrames;   ///< by age, under the newer half of the trail
    std::vector<int> sparkFramesEven;
    std::vector<int> sparkFramesOdd;
    std::vector<std::vector<int>> headTopFrames;  ///< by phase, then by direction frame
    std::vector<std::vector<int>> headUnderFrames;
    bool operator==(const DartKind&) const = default;
};

/// One step of a skill pose. Strip numbers and arrow numbers count from 1, 0 is none.
struct SkillAnimationFrame {
    int bodyFrame = 0;
    int frontStrip = 0;
    int frontDx = 0;
    int frontDy = 0;
    int backStrip = 0;
    int backDx = 0;
    int backDy = 0;
    int groundStrip = 0;
    int groundDx = 0;
    int groundDy = 0;
    int projectile = 0;  ///< 1 to 99 an arrow, from 100 on a dart
    int projectileDx = 0;
    int projectileDy = 0;
    bool operator==(const SkillAnimationFrame&) const = default;
};

/// The pose that a character plays when it casts the skill of the same id.
struct SkillAnimation {
    int id = 0;
    int hitEffect = 0;  ///< strip number shown on each target
    int spareByte = 0;
    std::vector<SkillAnimationFrame> groundFrames;
    std::vector<SkillAnimationFrame> airFrames;
    bool operator==(const SkillAnimation&) const = default;
};
