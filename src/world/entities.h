/*
 * Declares the classes of the world without defining them and names a shared_ptr for each, so that
 * headers can pass and store these pointers without including the full classes.
 */
#pragma once

#include <memory>

class Character;
class NpcCharacter;
class Monster;
class Item;
class ItemMap;
class Skill;
class MapWaypoint;
class EffectAnimation;
class FrameImage;

using CharacterPtr = std::shared_ptr<Character>;
using NpcPtr = std::shared_ptr<NpcCharacter>;
using MonsterPtr = std::shared_ptr<Monster>;
using ItemPtr = std::shared_ptr<Item>;
using ItemMapPtr = std::shared_ptr<ItemMap>;
using SkillPtr = std::shared_ptr<Skill>;
using MapWaypointPtr = std::shared_ptr<MapWaypoint>;
using EffectAnimationPtr = std::shared_ptr<EffectAnimation>;
using FrameImagePtr = std::shared_ptr<FrameImage>;
