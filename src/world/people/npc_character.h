#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "world/people/character.h"

struct NpcTemplate;

/// Templates of NPCs that the program knows by number.
namespace npcNumber {
inline constexpr int beanTree = 4;
inline constexpr int guide = 5;  ///< explains the tasks
}  // namespace npcNumber

class NpcCharacter : public Character {
public:
    /// Index -1 makes one without a template, which only speaks in a talk popup.
    NpcCharacter(ClientInstance& instance, int index, int statusByte, int atX, int atY, int templateId,
                 int portrait);

    std::shared_ptr<NpcTemplate> npcTemplate;
    int mode = 0;                  ///< index into frameImages
    std::vector<int> frameImages;  ///< of templates 50 and 51
    int markerLift = 0;
    int carriedValue = 0;  ///< ground item that its question is about, 0 none
    int shownStatus = 0;   ///< to return to when the server shows a hidden NPC again
    int countdownSeconds = 0;
    std::int64_t countdownTickTime = 0, countdownNow = 0;

    void setNpcCountdown(int newMode, int seconds);
    void update() override;
    void paint(DrawSurface& g) override;
    void paintNpcName(DrawSurface& g);

protected:
    struct HeadPlace {
        int dx = 0, dy = 0;
    };

    bool diesWithoutHp() const override { return false; }
    void stepStatus() override;
    bool isFocused() const;
    void paintTaskMarker(DrawSurface& g);
    virtual HeadPlace markerPlace() const { return {0, -markerLift}; }

private:
    int kind() const;  ///< id of the template, -1 without one
    void chooseTaskMarker();
    bool isSeen() const;
    void paintFocusMark(DrawSurface& g, int atX, int atY);
    void paintByTemplate(DrawSurface& g);
    void paintTemplateParts(DrawSurface& g);
    void stepSights();
    void playRitual();
    int postPicture() const;  ///< -1 until the server has sent the pictures
    void paintPost(DrawSurface& g);
    HeadPlace headPlace() const;
};
