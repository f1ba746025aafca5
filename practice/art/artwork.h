#pragma once

namespace practice {

class ResourceMaker;

// Each adds the pictures, sounds or files of one topic.
void addAtlases(ResourceMaker& maker);  ///< of the small pictures that the others add
void addBackdrops(ResourceMaker& maker);
void addCollection(ResourceMaker& maker);  ///< the window of the monster cards
void addEffects(ResourceMaker& maker);
void addFigures(ResourceMaker& maker);
void addFonts(ResourceMaker& maker);
void addFrames(ResourceMaker& maker);
void addHud(ResourceMaker& maker);  ///< bars, slots and buttons that lie over the world
void addIcons(ResourceMaker& maker);
void addInterface(ResourceMaker& maker);
void addMaps(ResourceMaker& maker);
void addMonsters(ResourceMaker& maker);
void addMounts(ResourceMaker& maker);
void addPlanetMaps(ResourceMaker& maker);
void addScenery(ResourceMaker& maker);
void addSecret(ResourceMaker& maker);  ///< the key by which client and server know each other
void addSounds(ResourceMaker& maker);
void addTiles(ResourceMaker& maker);
void addTitle(ResourceMaker& maker);
void addVehicles(ResourceMaker& maker);
void addWeather(ResourceMaker& maker);
void addWheel(ResourceMaker& maker);  ///< the game of chance

}  // namespace practice
