/*
 * Helpers that the message handlers share: finding characters and companions, refreshing values
 * derived from others, and showing hits, drops, gains and effects. They read no message
 * themselves; they get values already read and apply them to the scene, the player or the effect
 * lists. Several keep a stored copy in step with its source, such as the money texts and a
 * monster's HP bar, so changes should go through them or be followed by them.
 */
#include "messages/handler_tools.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string>

#include "base/server_limits.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "ui/dialogs.h"
#include "world/data/game_data.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/map/item_map.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/companion_picture.h"
#include "world/people/players.h"
#include "world/scene.h"

CharacterPtr findCharacter(ClientInstance& client, int charId) {
    // The player is matched first and taken from players; for others the result is null when the
    // scene doesn't have them.
    return isOwnCharacter(client, charId) ? client.players->getMyCharacter()
                                          : client.scene->findCharById(charId);
}

bool isCompanionOf(const MonsterPtr& monster, int ownerId) {
    // A pet's monsterId holds the id of its owner: a pet with 57 belongs to character 57. Without
    // the isPet test, an ordinary monster numbered 57 would match as well.
    return monster && monster->isPet && monster->monsterId == ownerId;
}

MonsterPtr findCompanion(ClientInstance& client, int ownerId) {
    const auto found = std::ranges::find_if(
        client.scene->monsters, [=](const MonsterPtr& monster) { return isCompanionOf(monster, ownerId); });
    return found == client.scene->monsters.end() ? nullptr : *found;
}

void placeCompanion(const Character& owner) {
    constexpr int lift = 40;
    // The caller makes sure that the owner has an attackMonster; it isn't checked here. The owner
    // can be const because only the monster behind the pointer moves.
    owner.attackMonster->x = owner.x;
    owner.attackMonster->y = owner.y - lift;
}

bool isOwnCharacter(ClientInstance& client, int charId) {
    return client.players->getMyCharacter()->charId == charId;
}

void refreshMoneyTexts(Character& who) {
    // The texts are stored copies, so this has to follow any change of the three counters.
    who.goldText = formatShortMoney(who.gold);
    who.gemsText = formatShortMoney(who.gems);
    who.bonusGemsText = formatShortMoney(who.bonusGems);
}

void celebrateGain(ClientInstance& client, int companionPicture) {
    constexpr int gainEffect = 55;
    const Character& player = *client.players->getMyCharacter();
    const EffectState* companion = player.attachedEffect.get();
    // Only the companion with the given picture celebrates; with another one, or none, the player
    // gets no effect either.
    if (!companion || companion->imageId != companionPicture) return;
    client.drawableEffects->spawnAt(gainEffect, companion->x, companion->y, 1);
    client.drawableEffects->spawnAt(gainEffect, player.x, player.y, 1);
}

void playSkill(ClientInstance& client, Character& who, int skillIndex) {
    who.useSkill(client.gameData->skillAnimations.get(skillIndex), who.groundSide());
}

void faceTowards(Character& who, int x) {
    // At the same x the character faces 1.
    who.dir = who.x <= x ? 1 : -1;
}

void showMonsterDamage(ClientInstance& client, Monster& monster, std::int64_t damage) {
    // Zero damage is a miss: the monster goes back to its home place first, so that the miss text
    // appears there.
    if (damage != 0)
        return client.flyingTexts->addLoss(damage, monster.x, monster.y - monster.height,
                                           FlyingColour::hitOfOthers);
    monster.x = monster.homeX;
    monster.y = monster.homeY;
    client.flyingTexts->addMiss(monster.x, monster.y - monster.height);
}

void dropItem(ClientInstance& client, const ItemMapPtr& item) {
    constexpr int reach = 23;
    // When the scene doesn't take the item, the focus is left alone too.
    if (!client.scene->add(item)) return;
    Character& player = *client.players->getMyCharacter();
    // The reach is a square with its edge included: an item 23 away on both axes clears the
    // focused character, one 24 away on either axis doesn't.
    if (std::abs(item->x - player.x) <= reach && std::abs(item->y - player.y) <= reach)
        player.focusChar = nullptr;
}

void showBagEffect(ClientInstance& client, const CharacterPtr& owner) {
    constexpr int firstAnimated = 201;
    constexpr int lastAnimated = 254;
    // The owner no longer knows which bag was shown before, so every number in the range is
    // removed. Otherwise the old animation would stay beside the new one, or after a change to a
    // bag without any.
    for (int effect = firstAnimated; effect <= lastAnimated; ++effect) owner->removeCharEffect(0, effect);
    if (owner->bagId < firstAnimated || owner->bagId > lastAnimated) return;
    constexpr int layer = 2, endless = -1, playsPerLoop = 10, showAlways = 1;
    // The bag's id serves as the effect's id: bag 210 plays effect 210, and bag 200 has returned
    // above.
    const auto animation = std::make_shared<EffectAnimation>(client, owner->bagId, owner, layer, endless,
                                                             playsPerLoop, showAlways);
    animation->mode = EffectMode::byOwnerStatus;
    owner->addCharEffect(animation);
}

void setHp(Monster& monster, std::int64_t hp) {
    monster.hp = hp;
    monster.refreshHpBar();
}

void hitCharacter(Monster& monster, const CharacterPtr& target, std::int64_t damage, int mpLoss) {
    // A hit still pending would lose its numbers if they were overwritten below, so the new damage
    // is applied at once. Big monsters take this way every time.
    if (monster.hitPending || Monster::isBigMonster(&monster))
        return target->takeDamage(damage, mpLoss, false, true);
    // The damage is stored before the attack starts, because attackCharacter is given only the
    // target.
    monster.hitDamage = damage;
    monster.hitDamage2 = mpLoss;
    monster.attackCharacter(target);
}

void tellOfFullDisk(ClientInstance& client) {
    client.dialogs->showOkDialog("Chưa lưu được đủ dữ liệu. Trò chơi cần ít nhất " +
                                 std::to_string(serverLimits::megabytesLeftFree) +
                                 " MB trống trên ổ đĩa. Hãy dọn chỗ, mở lại trò chơi, rồi thử lại.");
}
