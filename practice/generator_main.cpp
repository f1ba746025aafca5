#include <exception>
#include <iostream>

#include "practice/art/artwork.h"
#include "practice/art/resource_maker.h"

int main(int count, char** values) {
    if (count != 2) {
        std::cerr
            << "make-resources FOLDER: writes the pictures, fonts, sounds and maps of the practice world\n";
        return 2;
    }
    try {
        practice::ResourceMaker maker(values[1]);
        practice::addFigures(maker);
        practice::addFonts(maker);
        using namespace practice;
        for (const auto add : {addAtlases, addBackdrops, addEffects, addFigures, addFonts, addFrames, addHud,
                               addIcons, addInterface, addMaps, addMonsters, addPlanetMaps, addScenery,
                               addSecret, addSounds, addTiles, addTitle, addVehicles, addWeather}) {
            add(maker);
        }
        maker.run();
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
