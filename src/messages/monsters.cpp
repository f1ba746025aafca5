/*
 * Applies what the server tells about monsters to the monsters of the scene: life, death, hits,
 * drops, looks and states. A handler finds its monster by the place in the message, reads the
 * remaining fields, changes the monster and starts the visible effects such as smoke and flying
 * numbers. A place may yield no monster, so the pointer is tested before use. Fields have to be
 * read in the order of the message, because the reader only moves forward. The table at the end
 * joins the handlers to their commands and is published as monsterRows.
 */
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "automation/mass_kill_settings.h"
#include "base/byte_reader.h"
#include "base/read_list.h"
#include "base/text_util.h"
#include "gfx/picture_unpacker.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "messages/template_readers.h"
#include "platform/pixels.h"
#include "requests/command_codes.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/effects/frame_image.h"
#include "world/map/item_map.h"
#include "world/monsters/big_monster.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// ownerId is not part of what readDrop reads; it stays 0 unless the caller fills it in, as
// onMonsterDie does.
struct Drop {
    int itemId = 0;
    int templateId = 0;
    int x = 0;
    int y = 0;
    int ownerId = 0;
};

Drop readDrop(ByteReader& in) {
    Drop drop;
    drop.itemId = in.readShort();
    drop.templateId = in.readShort();
    drop.x = in.readShort();
    drop.y = in.readShort();
    return drop;
}

void dropFrom(ClientInstance& client, const Monster& monster, const Drop& drop) {
    const ItemMapPtr item =
        ItemMap::dropped(client, drop.itemId, drop.templateId, monster.x, monster.y, drop.x, drop.y);
    // Set before dropItem hands the item over, so the item already has its owner when it arrives
    // there.
    item->ownerId = drop.ownerId;
    dropItem(client, item);
}

/// The smoke in which a monster comes and vanishes.
void showPuff(ClientInstance& client, const Monster& monster) {
    client.drawableEffects->spawnAt(effectStrip::smoke, monster.x, monster.y, 1);
}

// Subtracting the height puts the number at the top of the monster: y 300 and height 40 give 260.
void showLoss(ClientInstance& client, const Monster& monster, std::int64_t damage, int colour) {
    client.flyingTexts->addLoss(damage, monster.x, monster.y - monster.height, colour);
}

// The member pointer selects which bool to set, so several handlers share one reading order. The
// flag is read even when no monster is found, which leaves the reader at the end of both fields.
void readFlag(ClientInstance& client, ByteReader& in, bool Monster::*flag) {
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const bool value = in.readBoolean();
    if (monster) (*monster).*flag = value;
}

// The byte after the place is stored as the monster's level; no attack state changes here.
void onMonsterAttackFlag(ClientInstance& client, ByteReader& in) {
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const int level = in.readByte();
    if (monster) monster->level = level;
}

// A monster that is not dead is left alone, and the rest of the message stays unread. The one
// amount serves as both maximum and current life, so the monster returns with full life; hpMax is
// set first so that setHp already meets the new maximum.
void onMonsterRevive(ClientInstance& client, ByteReader& in) {
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    if (!monster || !monster->isDead()) return;
    const int kindByte = in.readByte();
    const int level = in.readByte();
    const std::int64_t hp = readShortAmount(in);
    monster->kindByte = kindByte;
    monster->level = level;
    monster->comeBack();
    monster->hpMax = hp;
    setHp(*monster, hp);
    showPuff(client, *monster);
}

void onMonsterDie(ClientInstance& client, ByteReader& in) {
    // Size of one entry of the list: four shorts from readDrop (8 bytes) and the owner as an int
    // (4 bytes). Change it together with the lambda below.
    constexpr int dropBytes = 12;
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    // A second death message for a monster already gone would otherwise count the hit and drop the
    // items again.
    if (!monster || monster->state == MonsterState::Gone) return;
    const std::int64_t damage = readShortAmount(in);
    const bool isCrit = in.readBoolean();
    const std::vector<Drop> drops = readList(in, in.readCountOrNone(), dropBytes, [&](int) {
        Drop drop = readDrop(in);
        drop.ownerId = in.readInt();
        return drop;
    });
    // Both calls come before startDying, so massKill sees the monster in the state it had before
    // this death.
    client.massKill->countHit(monster);
    client.massKill->resetSuperHits(monster);
    monster->startDying();
    showLoss(client, *monster, damage, isCrit ? FlyingColour::critical : FlyingColour::hitOfOthers);
    for (const Drop& drop : drops) dropFrom(client, *monster, drop);
}

void onMonsterAttackMe(ClientInstance& client, ByteReader& in) {
    const CharacterPtr player = client.players->getMyCharacter();
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const std::int64_t damage = readShortAmount(in);
    // The loss of mana is optional; a message that ends after the damage counts as 0.
    const int mpLoss = in.available() > 0 ? in.readInt() : 0;
    if (!monster) return;
    player->dieOnNextHit = false;
    client.players->nextMap.freeHands();
    hitCharacter(*monster, player, damage, mpLoss);
}

// The message carries the life that is left, while hitCharacter wants the loss: with hp 500 and
// newHp 380 it gets 120. The subtraction uses hp as it stands after landBlows. A newHp below 1
// sets dieOnNextHit before the hit is given, and mp keeps its value when the message has no more
// bytes.
void onMonsterAttackPlayer(ClientInstance& client, ByteReader& in) {
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const CharacterPtr target = client.scene->findCharById(in.readInt());
    const std::int64_t newHp = readAmount(in);
    if (!monster || !target) return;
    target->landBlows();
    if (in.available() > 0) target->mp = in.readInt();
    target->dieOnNextHit = newHp < 1;
    hitCharacter(*monster, target, target->hp - newHp, 0);
}

// The damage field doubles as a code. 1 means that life alone changes, so nothing is shown; -1
// makes the monster with template 117 speak. A 0 skips setInjured but still reaches
// showMonsterDamage, and 25 does both. Life is set before these cases part, so it is updated in
// each of them.
void onMonsterHp(ClientInstance& client, ByteReader& in) {
    constexpr int speaks = -1, hpOnly = 1, speakerTemplate = 117;
    constexpr int frontLayer = 3, noEffect = -1;
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const std::int64_t hp = readShortAmount(in);
    const std::int64_t damage = readShortAmount(in);
    if (!monster) return;
    setHp(*monster, hp);

    // The cast gives null for a monster that is not a BigMonster; a -1 for such a monster goes on
    // below, may still show an effect and ends at the test for negative damage.
    const auto speaker = std::dynamic_pointer_cast<BigMonster>(monster);
    if (damage == speaks && speaker && speaker->templateId == speakerTemplate) {
        // The shortest speech takes 4 bytes: a boolean, a byte and the 2-byte length of the text.
        if (in.available() < 4) return;
        in.readBoolean();
        in.readByte();
        return speaker->showMonsterChat(in.readUTF());
    }
    if (damage == hpOnly) return;
    if (damage > hpOnly) monster->setInjured();

    // The critical mark and the effect come together or not at all; without them the hit is
    // ordinary and has no effect.
    const bool hasDetails = in.available() > 0;
    const bool isCrit = hasDetails && in.readBoolean();
    const int effect = hasDetails ? in.readByte() : noEffect;
    if (effect != noEffect)
        client.effectAnimations->addEffect(
            std::make_shared<EffectAnimation>(client, effect, monster->x, monster->y, frontLayer, 1, -1));
    if (damage < 0) return;
    if (isCrit) return showLoss(client, *monster, damage, FlyingColour::critical);
    showMonsterDamage(client, *monster, damage);
}

void onMonsterHpMiss(ClientInstance& client, ByteReader& in) {
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const int hp = in.readInt();
    if (!monster) return;
    setHp(*monster, hp);
    client.flyingTexts->addMiss(monster->x, monster->y - monster->height);
}

void onMonsterDropItem(ClientInstance& client, ByteReader& in) {
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const Drop drop = readDrop(in);
    if (!monster || monster->state == MonsterState::Gone) return;
    // The monster vanishes at once in smoke, without startDying. Marking it Gone also makes a
    // repeated message stop at the test above, so the item falls once.
    monster->state = MonsterState::Gone;
    showPuff(client, *monster);
    dropFrom(client, *monster, drop);
}

void onMobImageSwap(ClientInstance& client, ByteReader& in) {
    constexpr int ownPicture = 0, otherPicture = 1;
    // Here the mode comes before the place, and an image id follows only in mode 1.
    const int mode = in.readByte();
    if (mode != ownPicture && mode != otherPicture) return;
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const int imageId = mode == otherPicture ? in.readShort() : 0;
    if (!monster) return;
    if (mode == otherPicture)
        monster->setStillImage(imageId);
    else
        monster->clearStillImage();
}

void onMonsterMaxHp(ClientInstance& client, ByteReader& in) {
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const int hpMax = in.readInt();
    if (monster) monster->hpMax = hpMax;
}

// All blocks are read before the template is checked, since the kind stands behind them and a
// frame table may follow. Monsters already in the scene keep their own width and height, so they
// are updated one by one from the newly loaded frames.
void onMonsterTemplate(ClientInstance& client, ByteReader& in) {
    const int templateId = in.readPlace();
    const int format = in.readByte();
    const std::optional<Bytes> frameData = readByteBlock(in);
    const std::optional<Bytes> picture = readByteBlock(in);
    const int kind = in.readByte();
    const MonsterTemplate* monsterTemplate = client.monsterTemplates->find(templateId);
    if (!monsterTemplate || !monsterTemplate->frames || !frameData || !picture) return;

    FrameImage& frames = *monsterTemplate->frames;
    if (format == 0)
        frames.loadFramesBFromBytes(*frameData);
    else
        frames.loadFramesCFromBytes(*frameData, format);
    // The bytes and the frames pointer are captured by value, so neither function depends on the
    // locals of this handler.
    client.unpacker->load([bytes = *picture] { return platform::decodePng(bytes); },
                          [shown = monsterTemplate->frames](const ImagePtr& image) { shown->image = image; });
    frames.kind = kind;
    for (const MonsterPtr& monster : client.scene->monsters) {
        if (!monster || monster->templateId != templateId) continue;
        monster->width = frames.width;
        monster->height = frames.height;
    }
    // For kinds 1 and 2 the message goes on with a frame table, which must be read last.
    if (kind == 1 || kind == 2) readMonsterFrameTable(client, in, templateId);
}

void onMonsterStatusA(ClientInstance& client, ByteReader& in) {
    readFlag(client, in, &Monster::serverFlagA);
}

void onMonsterRooted(ClientInstance& client, ByteReader& in) {
    readFlag(client, in, &Monster::rooted);
}

void onMonsterStatusC(ClientInstance& client, ByteReader& in) {
    readFlag(client, in, &Monster::serverFlagC);
}

// Does not use readFlag, because the end of the frost also needs the monster's position for an
// effect.
void onMonsterFrozen(ClientInstance& client, ByteReader& in) {
    constexpr int thawStrip = 77;
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const bool isFrozen = in.readBoolean();
    if (!monster) return;
    monster->frozen = isFrozen;
    if (!isFrozen) client.drawableEffects->spawnAt(thawStrip, monster->x, monster->y - 9, 1);
}

void onMonsterHeld(ClientInstance& client, ByteReader& in) {
    readFlag(client, in, &Monster::halted);
}

constexpr MessageRow monsterTable[] = {
    {Cmd::monsterAttackFlag, "MONSTER_ATTACK_FLAG", onMonsterAttackFlag},
    {Cmd::monsterRevive, "MONSTER_REVIVE", onMonsterRevive},
    {Cmd::monsterDie, "MONSTER_DIE", onMonsterDie},
    {Cmd::monsterAttackMe, "MONSTER_ATTACK_ME", onMonsterAttackMe},
    {Cmd::monsterAttackPlayer, "MONSTER_ATTACK_PLAYER", onMonsterAttackPlayer},
    {Cmd::monsterHp, "MONSTER_HP", onMonsterHp},
    {Cmd::monsterHpMiss, "MONSTER_HP_MISS", onMonsterHpMiss},
    {Cmd::monsterDropItem, "MONSTER_DROP_ITEM", onMonsterDropItem},
    {Cmd::mobImageSwap, "MOB_IMAGE_SWAP", onMobImageSwap},
    {Cmd::monsterMaxHp, "MONSTER_MAX_HP", onMonsterMaxHp},
    {Cmd::monsterTemplate, "MONSTER_TEMPLATE", onMonsterTemplate},
    {Cmd::monsterStatusA, "MONSTER_STATUS_A", onMonsterStatusA},
    {Cmd::monsterRooted, "MONSTER_ROOTED", onMonsterRooted},
    {Cmd::monsterStatusC, "MONSTER_STATUS_C", onMonsterStatusC},
    {Cmd::monsterFrozen, "MONSTER_FROZEN", onMonsterFrozen},
    {Cmd::monsterHeld, "MONSTER_HELD", onMonsterHeld},
};

}  // namespace

// Stands outside the unnamed namespace so that it defines the variable declared in
// message_topics.h, through which messageTopics reaches the table.
const TopicRows monsterRows = monsterTable;
