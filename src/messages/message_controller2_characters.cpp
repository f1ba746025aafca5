/*
 * Applies server messages to characters, bosses and big monsters. A handler usually finds its
 * target by id or place, reads the remaining fields and then changes the target, or does nothing
 * when there is none. Attacks share readBossHits, which pairs victims with damages and passes them
 * to the boss. onBigMonster and onHoldEffect first sort by a kind or target byte and hand the same
 * reader on, so a helper must consume exactly the fields of its own case, in order.
 */
#include <algorithm>
#include <iterator>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/among.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_controller2.h"
#include "screens/world/world_screen.h"
#include "world/data/shared_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/effect_state.h"
#include "world/effects/timed_effect.h"
#include "world/monsters/big_monster.h"
#include "world/monsters/effect_mob.h"
#include "world/monsters/sprite_boss.h"
#include "world/people/boss_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int farOutside = -1000;  // where a boss waits that is not on the map

/// Whom a boss hits, and how hard. A victim may be none.
struct BossHits {
    // The two lists run in parallel: damages[i] belongs to victims[i]. A victim that was not found
    // keeps its place as null.
    std::vector<CharacterPtr> victims;
    std::vector<std::int64_t> damages;
};

/// Free at once, also of an arm that only reaches out yet.
void spitOut(ClientInstance& client, Character& victim) {
    victim.swallowed = false;
    for (const CharacterPtr& other : client.scene->characters)
        if (const auto boss = std::dynamic_pointer_cast<BossCharacter>(other))
            if (boss->grabbedChar.get() == &victim) boss->grabbedChar = nullptr;
}

BossHits readBossHits(ClientInstance& client, ByteReader& in) {
    constexpr int hitBytes = 8;
    // The count is a signed byte, and a negative one is taken as no hits. A hit is 8 bytes, two
    // ints: character id and damage.
    const int count = in.checkedCount(std::max(0, in.readByte()), hitBytes);
    BossHits hits;
    for (int i = 0; i < count; ++i) {
        const int charId = in.readInt();
        client.logger->debugLog("char ID=" + std::to_string(charId));
        hits.victims.push_back(findCharacter(client, charId));
        hits.damages.push_back(in.readInt());
    }
    return hits;
}

/// Some servers leave out what stands at the end.
int readShortOr(ByteReader& in, int absent) {
    constexpr int shortBytes = 2;
    // A single byte left over is too few for a short: it stays unread and the fallback is
    // returned.
    return in.available() >= shortBytes ? in.readShort() : absent;
}

std::shared_ptr<BossCharacter> findBoss(ClientInstance& client, int charId) {
    // Null when the id is unknown and also when it belongs to a character that is not a boss.
    return std::dynamic_pointer_cast<BossCharacter>(client.scene->findCharById(charId));
}

void setLanding(EffectMob& boss, int x, int y) {
    boss.homeX = boss.landX = x;
    boss.homeY = boss.landY = y;
}

void runSpriteBossA(ClientInstance& client, ByteReader& in, SpriteBossA& boss, int kind) {
    constexpr int walk = 5, leave = 7;
    if (kind == walk) return boss.bossAMoveToX(in.readShort());
    if (kind == leave) return boss.leaveMap();
    // From onBigMonster the kinds 3, 4, 5 and 7 arrive here. As 5 and 7 have returned above, 3 and
    // 4 are the attacks that carry hits.
    BossHits hits = readBossHits(client, in);
    boss.bossASetMultiTarget(std::move(hits.victims), std::move(hits.damages), kind);
}

void runSpriteBossB(ClientInstance& client, ByteReader& in, SpriteBossB& boss, int kind) {
    constexpr int leave = 6;
    if (kind == leave) return boss.leaveMap();
    // Kind 6 has returned, so what onBigMonster sends this far are the attacks 0, 1 and 2.
    BossHits hits = readBossHits(client, in);
    boss.bossBSetMultiTarget(std::move(hits.victims), std::move(hits.damages), kind);
}

// Holds, by the skill that makes them.
constexpr int lockOnSkill = 32, bindSkill = 33, freezingSkill = 40, sleepingSkill = 41, fifthFlagSkill = 42;

void holdCharacter(ClientInstance& client, ByteReader& in, bool isOn) {
    struct HoldFlag {
        int skill;
        bool Character::*flag;
    };
    // Skills that do no more than switch one flag. A further skill of that sort needs just a row
    // here.
    constexpr HoldFlag flags[] = {
        {39, &Character::holdFlagM}, {40, &Character::holdFlagN}, {41, &Character::holdFlagP}};
    const int skill = in.readUnsignedByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    // The holder's id is in the message only when a lock-on begins. It is read before the check
    // for a missing target, and for other skills no bytes are taken for it.
    const CharacterPtr holder = skill == lockOnSkill && isOn ? findCharacter(client, in.readInt()) : nullptr;
    if (!who) return;
    if (skill == lockOnSkill) {
        if (!isOn) return who->clearLockOn();
        who->lockOnSkillKind = lockOnSkill;
        if (holder) holder->lockOnCharacter(who);
    }
    if (skill == bindSkill) {
        if (!isOn) return who->clearHoldEffect();
        who->holdByEffect = true;
    }
    // This flag is kept for the local player alone; for anyone else skill 42 changes nothing.
    if (skill == fifthFlagSkill && who->isLocalPlayer) who->holdFlagQ = isOn;
    const auto* const flag = std::ranges::find(flags, skill, &HoldFlag::skill);
    if (flag != std::end(flags)) (*who).*flag->flag = isOn;
}

void releaseMonster(Monster& monster, int skill) {
    if (skill == lockOnSkill) monster.releaseSkillHold();
    if (skill == freezingSkill) monster.releaseSkill40Hold();
    if (skill == sleepingSkill) monster.releaseSkill41Hold();
}

void holdMonster(ClientInstance& client, ByteReader& in, bool isOn) {
    const int skill = in.readUnsignedByte();
    // Monsters are addressed by their place in the scene, not by a character id. This is why the
    // map reader keeps the server's monsters at the front of the list.
    const MonsterPtr monster = client.scene->getMonsterAt(in.readUnsignedByte());
    const CharacterPtr holder = skill == lockOnSkill && isOn ? findCharacter(client, in.readInt()) : nullptr;
    if (!monster) return;
    if (!isOn) return releaseMonster(*monster, skill);
    // Without a holder no lock-on is made, and holdSkillId keeps its value as well.
    if (holder) {
        monster->holdSkillId = lockOnSkill;
        holder->lockOnMonsterTarget(monster);
    }
    if (skill == freezingSkill) monster->skill40Hold = true;
    if (skill == sleepingSkill) monster->skill41Hold = true;
}

void attachEffect(ClientInstance& client, ByteReader& in, const CharacterPtr& who) {
    const int effect = in.readShort();
    const int layer = in.readByte();
    const int loops = in.readByte();
    const int playsPerLoop = in.readShort();
    const int showAlways = in.readByte();
    // Both offsets may be missing at the end of the message and are then 0. With one byte left, it
    // is taken as offsetX.
    const int offsetX = in.available() > 0 ? in.readByte() : 0;
    const int offsetY = in.available() > 0 ? in.readByte() : 0;
    if (who && !client.display->lowGraphics)
        who->addCharEffect(std::make_shared<EffectAnimation>(client, effect, who, layer, loops, playsPerLoop,
                                                             showAlways, offsetX, offsetY));
}

}  // namespace

void onCharacterStrip(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    if (!who) return;
    // Any value but 1 takes the attached effect away, and nothing more is read.
    if (in.readByte() != 1) {
        if (who->attachedEffect) who->attachedEffect->vanish();
        who->attachedEffect = nullptr;
        return;
    }
    const auto companion = std::make_shared<EffectState>(client);
    companion->imageId = in.readShort();
    const int frameCount = in.available() > 0 ? in.readByte() : 0;
    const int cycleLength = in.available() > 0 ? in.readByte() : 0;
    // The announced length is held to the bytes that are left. If 10 steps are announced and 6
    // bytes remain, 6 are read, and width and height fall back to 0. A negative length gives an
    // empty cycle.
    const std::vector<int> cycle =
        readList(in, std::clamp(cycleLength, 0, in.available()), 1, [&](int) { return in.readByte(); });
    const int width = readShortOr(in, 0);
    const int height = readShortOr(in, 0);
    // Without a cycle setFrames is not called, so the effect keeps the frame settings it was built
    // with. It is attached either way.
    if (!cycle.empty()) companion->setFrames(frameCount, cycle, width, height);
    who->attachedEffect = companion;
}

void onBossAttack(ClientInstance& client, ByteReader& in) {
    const auto boss = findBoss(client, in.readInt());
    const int action = in.readByte();
    const int x = in.readShort();
    const int y = in.readShort();
    BossHits hits = readBossHits(client, in);
    // The lists are moved because they are not needed here again. With no boss the hits have been
    // read for nothing.
    if (boss) boss->startBossAction(action, x, y, std::move(hits.victims), std::move(hits.damages));
}

void onBossState(ClientInstance& client, ByteReader& in) {
    constexpr int release = 0, swallow = 1, grab = 2, bar = 3;
    const int sub = in.readByte();
    if (sub == release) {
        if (const CharacterPtr who = findCharacter(client, in.readInt())) spitOut(client, *who);
    } else if (sub == swallow) {
        const CharacterPtr who = findCharacter(client, in.readInt());
        const int x = in.readShort();
        const int y = in.readShort();
        // x and y are read into locals first, so a missing character changes nothing. One that is
        // found is moved to the given point and marked, until a release comes through spitOut.
        if (!who) return;
        who->x = x;
        who->y = y;
        who->swallowed = true;
    } else if (sub == grab) {
        const auto boss = findBoss(client, in.readInt());
        const int victimId = in.readInt();
        // Hands on the victim's id, not the character, so the victim is not looked up here and
        // need not be known yet.
        if (boss) boss->startGrab(victimId);
    } else if (sub == bar) {
        client.world->bossBarValue = in.readByte();
    }
}

void onEffectMonster(ClientInstance& client, ByteReader& in) {
    // Counting on from 2 gives flyUp 3, hitAtOnce 4, changeLook 5, appear 6, attackNobody 7, land
    // 8, leave 9 and end 10. The numbers are those of the message, so a new name in the middle
    // would shift the ones behind it.
    enum : int { lastAttack = 2, flyUp, hitAtOnce, changeLook, appear, attackNobody, land, leave, end };
    client.logger->debugLog("big boss--------------------------------------------------");
    const auto boss = Monster::findEffectMob(client);
    const int kind = in.readUnsignedByte();
    if (!boss || kind >= end) return;
    // The kinds 0, 1, 2 and 4 carry a list of hits; attackNobody uses the same attack with empty
    // lists.
    if (kind <= lastAttack || kind == hitAtOnce) {
        BossHits hits = readBossHits(client, in);
        boss->effectMobAttack(std::move(hits.victims), std::move(hits.damages), kind);
    } else if (kind == attackNobody) {
        boss->effectMobAttack({}, {}, kind);
    } else if (kind == changeLook) {
        boss->variant = true;
        boss->state = MonsterState::Stand;
    } else if (kind == leave) {
        // Home and landing point are moved out along with the boss, so none of the three still
        // refers to the map.
        setLanding(*boss, farOutside, farOutside);
        boss->x = boss->y = farOutside;
    } else {
        // The kinds left are 3, 6 and 8, and these carry a point.
        const int x = in.readShort();
        const int y = in.readShort();
        // An appearing boss is put at the point directly; its home and landing point are not
        // touched. For flyUp and land the point goes into those instead, and x and y are not
        // written here.
        if (kind == appear) {
            boss->loadEffectData();
            boss->x = x;
            boss->y = y;
            return;
        }
        setLanding(*boss, x, y);
        if (kind == flyUp) boss->effectMobFlyUp();
        if (kind == land) boss->state = MonsterState::Stand;
    }
}

void onBigMonster(ClientInstance& client, ByteReader& in) {
    constexpr int bossBKinds[] = {0, 1, 2, 6}, bossAKinds[] = {3, 4, 5, 7};
    constexpr int firstOfBigMonsters = 10, lastOfBigMonsters = 29;
    const int kind = in.readUnsignedByte();
    const auto isOneOf = [kind](const auto& kinds) { return isAmong(kinds, kind); };
    // Kinds 0 to 7 are shared out between the two sprite bosses and 10 to 29 go to
    // handleBigMonster. 8, 9 and anything from 30 on are ignored.
    if (isOneOf(bossBKinds)) {
        if (const auto boss = Monster::findSpriteBossB(client)) runSpriteBossB(client, in, *boss, kind);
    } else if (isOneOf(bossAKinds)) {
        if (const auto boss = Monster::findSpriteBossA(client)) runSpriteBossA(client, in, *boss, kind);
    } else if (kind >= firstOfBigMonsters && kind <= lastOfBigMonsters) {
        handleBigMonster(client, in, kind);
    }
}

void handleBigMonster(ClientInstance& client, ByteReader& in, int kind) {
    constexpr int move = 10, firstAttack = 11, lastAttack = 20, pause = 21, vanish = 23;
    const auto monster = Monster::getBigMonsterAt(client, in.readUnsignedByte());
    if (!monster) return;
    if (kind == move) {
        const int x = in.readShort();
        monster->bigMonsterMoveTo(x, in.readShort());
    } else if (kind >= firstAttack && kind <= lastAttack) {
        BossHits hits = readBossHits(client, in);
        // The attack number is counted from the move kind: 11 becomes 1 and 20 becomes 10. The
        // closing byte stands behind the hits, which is why those were read in a statement of
        // their own.
        monster->bigMonsterAttack(std::move(hits.victims), std::move(hits.damages), kind - move,
                                  in.readByte());
    } else if (kind == pause) {
        const int x = in.readShort();
        const int y = in.readShort();
        // The target is set before the state changes, so bigMonsterSetState4 already finds the new
        // point.
        monster->moveTargetX = x;
        monster->moveTargetY = y;
        monster->bigMonsterSetState4();
    } else if (kind == vanish) {
        monster->bigMonsterVanish();
    }
}

void onMapAnimation(ClientInstance& client, ByteReader& in) {
    constexpr int onePlay = -1;
    const int loops = in.readByte();
    const int layer = in.readByte();
    const int effect = in.readUnsignedByte();
    // Older or shorter messages may stop after the effect number; the animation is then placed at
    // 0, 0 with -1 as its last argument.
    const int x = readShortOr(in, 0);
    const int y = readShortOr(in, 0);
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, effect, x, y, layer, loops, readShortOr(in, onePlay)));
}

void onPlaceCharacter(ClientInstance& client, ByteReader& in) {
    constexpr int plainFlash = 60, skillFlash = 173;
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int x = in.readShort();
    const int y = in.readShort();
    const int kind = in.readByte();
    if (!who) return;
    // Kind 0 shows flash 60 and any other kind 173. The kind also goes on to scheduleTeleport
    // unchanged.
    client.drawableEffects->spawnOnCharacter(kind == 0 ? plainFlash : skillFlash, who, 1);
    who->scheduleTeleport(x, y, kind);
}

void onFusion(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    if (const CharacterPtr who = findCharacter(client, in.readInt())) who->startBindState(kind);
}

void onFlag(ClientInstance& client, ByteReader& in) {
    runRow(flagMessages, in.readByte(), client, in);
}

void onCharacterFlag(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const int flag = in.readByte();
    client.logger->debugLog("---------------actionFlag1:  " + std::to_string(charId) + " : " +
                            std::to_string(flag));
    if (const CharacterPtr who = findCharacter(client, charId)) who->flagId = flag;
    // Told to the world screen by id, even when the character is not known here and its flagId
    // could not be set.
    client.world->setCharAction(charId, flag);
}

void onFlagImage(ClientInstance& client, ByteReader& in) {
    const int flag = in.readByte();
    const int picture = in.readShort();
    auto& pictures = client.world->pairList;
    // One entry for a flag: a known flag gets its picture replaced, a new one is appended.
    const auto known = std::ranges::find(pictures, flag, [](const auto& one) { return one->cflag; });
    if (known != pictures.end())
        (*known)->IDimageFlag = picture;
    else
        pictures.push_back(std::make_shared<FlagImage>(FlagImage{flag, picture}));
    const auto show = [&](const CharacterPtr& who) {
        if (who->flagId == flag) who->flagImageId = picture;
    };
    // Characters may have received their flag before its picture came, so those carrying it are
    // updated now. The player's own character is handled separately.
    std::ranges::for_each(client.scene->characters, show);
    show(client.players->getMyCharacter());
}

void onTimedIcon(ClientInstance& client, ByteReader& in) {
    const int effect = in.readShort();
    const int seconds = in.readShort();
    // An effect that is already running gets the new time, so the player does not see two icons
    // for it.
    if (const auto running = findPlayerEffect(client, effect)) return running->restart(seconds);
    client.players->playerEffects.push_back(std::make_shared<TimedEffect>(client, effect, seconds));
}

void onNoticePopup(ClientInstance& client, ByteReader& in) {
    const std::string text = in.readUTF();
    const int kind = in.readShort();
    const int value = in.readShort();
    client.players->getMyCharacter()->setHeadMessage(text, kind, value, in.readShort());
}

void onRank(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->topRank = in.readInt();
}

void onSizePercent(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (who) who->sizePercent = in.readByte();
}

void onHoldEffect(ClientInstance& client, ByteReader& in) {
    constexpr int on = 1, clearFirst = 2;
    constexpr int characters = 0, monsters = 1;
    const int mode = in.readByte();
    const int target = in.readByte();
    if (target == characters) {
        // Mode 2 has one more character id in front. Its holds are cleared, and then the usual
        // fields follow, read as for a hold that ends, because only mode 1 counts as on. Monsters
        // have no such extra id.
        if (mode == clearFirst)
            if (const CharacterPtr freed = findCharacter(client, in.readInt())) freed->clearAllHolds();
        holdCharacter(client, in, mode == on);
    } else if (target == monsters) {
        holdMonster(client, in, mode == on);
    }
}

void onCharacterEffect(ClientInstance& client, ByteReader& in) {
    constexpr int add = 0, remove = 1, removeAll = 2;
    const int sub = in.readByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    // Goes ahead of the null check, as attachEffect copes with a missing character itself.
    if (sub == add) return attachEffect(client, in, who);
    if (!who) return;
    if (sub == remove) who->removeCharEffect(0, in.readShort());
    // For the removal of all effects the first argument is -1 and the id is a mere 0; the removal
    // of one passes 0 and the id from the message.
    if (sub == removeAll) who->removeCharEffect(-1, 0);
}
