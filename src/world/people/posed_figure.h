#pragma once

#include "world/people/character.h"

struct PartFrame;

/// A person in one pose, put together from its parts: all small pictures are placed from the point between
/// the feet. A part that is missing is left out.
class PosedFigure {
public:
    PosedFigure(ClientInstance& instance, int feetX, int feetY, int facing, int pose)
        : client(instance),
          x(feetX),
          y(feetY),
          side(facing == 1 ? 1 : -1),
          places(Character::partFrames.at(static_cast<std::size_t>(pose))) {}

    /// Head, leg and body in the order in which they cover each other.
    void paint(DrawSurface& g, int headId, int bodyId, int legId) const;
    void paintPart(DrawSurface& g, const PartTemplate* part, Character::PartSlot slot) const;

    bool isUnpacked(const PartTemplate* part, Character::PartSlot slot) const;
    const PartFrame& frameOf(const PartTemplate* part, Character::PartSlot slot) const;
    /// The right edge when it faces left.
    int leftOf(const PartTemplate* part, Character::PartSlot slot) const;
    int topOf(const PartTemplate* part, Character::PartSlot slot) const;
    int transform() const;
    int anchor() const;

    ClientInstance& client;
    const int x;
    const int y;
    const int side;  ///< 1 faces right, -1 left
    const std::array<Character::PartPlace, 3>& places;
};
