#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "world/data/item.h"
#include "world/entities.h"

class ClientInstance;
class DrawSurface;
class InfoPopup;

/// A card of the collection: a monster or a character's look, with options that unlock by level.
class RadarCard {
public:
    struct Sparkle {
        int x = 0;
        int y = 0;
        int delay = 0;
        int counter = 0;
        int frame = -1;
    };
    static constexpr std::array<int, 10> iconFrames = {0, 0, 0, 0, 0, 1, 1, 1, 1, 1};

    explicit RadarCard(ClientInstance& instance) : client(instance) {}

    void setCard(int id, int position, int icon, int frame, bool look, int monsterTemplateId,
                 const std::string& cardName, const std::string& text, const CharacterPtr& lookFigure,
                 std::vector<ItemOption> cardOptions);
    void setLevel(int newLevel);
    void setInUse(bool used);
    void setProgress(int reached, int maximum) { progress = reached, maxProgress = maximum; }
    void buildInfoText();          ///< and its layout in the radar's text box
    std::string describe() const;  ///< with the marks of a popup's lines
    static CharacterPtr newLookCharacter(ClientInstance& client, int head, int body, int leg, int bag);

    void paintIcon(DrawSurface& g, int x, int y);
    void paintSparkles(DrawSurface& g, int x, int y);

    ClientInstance& client;
    int cardId = 0;
    int number = 0;  ///< 1 for the first card of the list
    int iconId = 0;
    int frameKind = 0;
    int progress = 0;
    int maxProgress = 0;
    bool isLook = false;
    CharacterPtr lookCharacter;
    MonsterPtr monster;
    std::string name;
    std::string description;
    int level = 0;  ///< 0: not collected yet
    bool inUse = false;
    std::vector<ItemOption> options;
    int iconFrameIndex = 0;
    std::int64_t nextTemplateRequest = 0;
    std::string infoText;
    std::shared_ptr<InfoPopup> infoPopup;
    std::vector<Sparkle> sparkles;

private:
    bool paintAura(DrawSurface& g, int x, int y);  ///< false: the card shows no glow
};
using RadarCardPtr = std::shared_ptr<RadarCard>;

RadarCardPtr findRadarCard(const std::vector<RadarCardPtr>& cards, int cardId);
