#pragma once

/// How the monsters of a kind get about, as their templates number it.
namespace MoveKind {
inline constexpr int still = 0, lastWalker = 3, flyer = 4, landingFlyer = 5;  ///< walkers are those between

constexpr bool isFlyer(int kind) {
    return kind == flyer || kind == landingFlyer;
}
/// A monster of any other kind stands for ever after its first pause.
constexpr bool mayMove(int kind) {
    return kind >= still && kind <= landingFlyer;
}
}  // namespace MoveKind
