/*
 * Passes one resource maker, set to the folder from the command line, through all the adders and
 * then runs it. The exit code is 0 when done, 1 after an exception and 2 for wrong usage.
 */
#include <exception>
#include <iostream>

#include "practice/art/artwork.h"
#include "practice/art/resource_maker.h"

int main(int count, char** values) {
    // The program's own name counts too, so 2 means one folder.
    if (count != 2) {
        std::cerr
            << "make-resources FOLDER: writes the pictures, fonts, sounds and maps of the practice world\n";
        return 2;
    }
    try {
        practice::ResourceMaker maker(values[1]);
        using namespace practice;
        for (const auto add :
             {addAtlases, addBackdrops,  addCollection, addEffects,   addFigures, addFonts,
              addFrames,  addHud,        addIcons,      addInterface, addMaps,    addMonsters,
              addMounts,  addPlanetMaps, addScenery,    addSecret,    addSounds,  addTiles,
              addTitle,   addVehicles,   addWeather,    addWheel}) {
            add(maker);
        }
        // Runs once, after each adder has had the maker.
        maker.run();
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
