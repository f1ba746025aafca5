#pragma once

/// How the frames of a monster's picture are meant, where the server doesn't say it with tables of its own.
enum class MonsterFrameSet {
    usual,    ///< twelve frames: 10 and 11 are the hurt ones
    slow,     ///< the same, each shown longer
    sixteen,  ///< hurt: 1 and 15
    six,      ///< no hurt frames: it strikes in their place
};

constexpr MonsterFrameSet monsterFrameSet(int templateId) {
    if (templateId == 76) return MonsterFrameSet::six;
    if (templateId >= 73) return MonsterFrameSet::slow;
    const bool isSixteen = (templateId >= 58 && templateId <= 65) || templateId == 67 || templateId == 68;
    return isSixteen ? MonsterFrameSet::sixteen : MonsterFrameSet::usual;
}
