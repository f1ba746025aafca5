#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "ui/listeners.h"
#include "world/people/npc_character.h"

class MapPopup;

/// The bean tree: beans grow with time and are harvested through the popup above it.
class NpcWithButton : public NpcCharacter, public ActionListener {
public:
    NpcWithButton(ClientInstance& instance, int index, int statusByte, int atX, int atY, int templateId,
                  int portrait);
    ~NpcWithButton() override;

    int treeImageId = 0;  ///< 0 until the server has described the tree
    int treeLevel = 0;
    int spareA = 0, spareB = 0;
    int beanCount = 0, beanCountAfterHarvest = 0, beanCapacity = 0;
    std::string treeInfoText, treeName;
    int growSecondsTotal = 0;
    bool upgrading = false;
    std::vector<int> beanX, beanY;
    std::shared_ptr<MapPopup> button;
    bool showButton = false;  ///< the popup's lines must be rebuilt
    bool harvesting = false;
    int secondsLeft = 0;  ///< until the next bean, or the end of the upgrade
    std::int64_t lastSecondTime = 0, nowTime = 0;
    bool refreshPending = false;
    int refreshTicks = 0;

    void update() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;

protected:
    HeadPlace markerPlace() const override;

private:
    bool isCounting() const;  ///< down to the next bean, or to the upgrade's end
    void stepRefresh();
    void rebuildButton();
    void stepHarvest();
};
