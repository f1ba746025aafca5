#pragma once

#include <memory>
#include <string>
#include <vector>

#include "world/monsters/big_monster_base.h"

class ChatHintBox;

/// A large monster that stands until the server has it walk, attack several characters at once or speak.
class BigMonster : public BigMonsterBase {
public:
    BigMonster(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
               std::int64_t hpFull);

    std::shared_ptr<ChatHintBox> speechBubble;
    int shadowY = 0;
    int bigTrailStep = 0;
    int blockTileX = -1, blockEdgeX = -1;
    int lastY = -1;
    std::vector<std::vector<int>> frameTable;  ///< the server's sequences for the template, empty until found

    void bigMonsterMoveTo(int toX, int toY);
    void bigMonsterAttack(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                          int kind, int facing);
    void bigMonsterSetState4() { state = 4; }
    void bigMonsterVanish() { state = MonsterState::Gone; }
    void showMonsterChat(const std::string& text);
    void startDying() override;
    void comeBack() override;
    void update() override;
    void paint(DrawSurface& g) override;

protected:
    FrameImagePtr bodyFrames() const override;

private:
    std::span<const int> sequence(int row) const;  ///< empty when the server sent none
    bool findFrameTable();
    void findShadowGround();
    void updateDyingSequence();
    void updateAttackSequence();
    void updateWalk();
    void keepOffWalls();
};
