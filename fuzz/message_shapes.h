/*
 * Makes message payloads by chance out of short field patterns. A MessageWriter takes one row of
 * the table and reads its pattern from left to right; writeFields and writeList hand each other
 * one string view by reference, which is the place reached so far. Chance comes from the caller's
 * engine, so the same seed and the same order of calls give the same bytes. Texts of full length
 * are only marked at first, and withLongTexts puts them into a finished payload as a step of its
 * own.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <random>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/byte_writer.h"
#include "net/wire_codec.h"
#include "requests/command_codes.h"

/// A message that a practice server rarely or never sends, field by field: a number stands for itself as a
/// byte, b a byte, s a short, i an int, l a long, a an amount that is short on the wire, t a text, w a
/// character's id, m a monster's place, p a point, and [...] a list behind its count.
struct MessageShape {
    // messageEvent keeps only the low eight bits, so a command above 255 would turn into another
    // one: 300 becomes 44.
    int command;
    // Digits that touch make one byte: "16" is one, "1 6" are two. Each [ needs its ], since a
    // stray ] ends the message early, and a list without entries is skipped by counting brackets
    // with no check for the end.
    const char* fields;
};

// A command may have several rows, one for each way its fields can run: trade starts with 0, 1, 2,
// 6 or 7. Fixed numbers also reach cases that chance seldom hits: a drawn b is 6 only about once
// in 1024 times, one in four for a free draw and then one in 256.
inline constexpr MessageShape messageShapes[] = {
    // the way into the game
    {Cmd::beforeLogin, "2 t b b"},
    {Cmd::beforeLogin, "6 b t"},
    {Cmd::characterList, "[i t s s s l b]"},
    {Cmd::deleteAccountEntry, "b"},
    {Cmd::backToStartMenu, ""},
    {Cmd::serverMessage, "t"},
    {Cmd::registerResult, "b t"},
    {Cmd::showCreateCharacter, ""},
    {Cmd::openRegistration, "b"},
    {Cmd::chooseServer, "b"},
    {Cmd::waitSeconds, "s"},
    {Cmd::guestAccount, "t"},
    {Cmd::loginFlag, "b"},
    {Cmd::dataMessage, "16"},
    {Cmd::dataMessage, "17"},
    {Cmd::dataMessage, "18 w"},
    {Cmd::dataMessage, "20 b"},
    {Cmd::dataMessage, "35 t"},
    {Cmd::clientType, "b"},
    {Cmd::storedRecord, "b i 0 2 b b"},

    // maps
    {Cmd::mapChangeStart, ""},
    {Cmd::mapEnter,
     "b b b b b t b p [p p b b t] 2 b b b b b 70 b a b a p b b 0 b b b b b 71 b a b a p b b 0 b [b p b s] "
     "[s s p i] 0 0 0 0 b b b"},
    {Cmd::mapEnter,
     "b b b b b t b p [p p b b t] 2 b b b b b 72 b a b a p b b 0 b b b b b b b a b a p b b 1 b [b p b s] "
     "[s s p i] 0 0 0 0 b b b"},
    {Cmd::mapTimedEffect, "b t s"},
    {Cmd::mapAnimation, "b b b p s"},
    {Cmd::pickList, "[t t]"},
    {Cmd::summonEvent, "0 s s b w t p b"},
    {Cmd::summonEvent, "1"},
    {Cmd::transport, "s b"},
    {Cmd::worldState, "b"},
    {Cmd::worldState, "101"},
    {Cmd::npcCountdown, "s [s] b i"},
    {Cmd::npcVisibility, "b b"},
    {Cmd::battleZone, "0 0 s t t i s b"},
    {Cmd::battleZone, "0 1 i i"},
    {Cmd::battleZone, "0 2 b"},
    {Cmd::battleZone, "0 4 b b"},
    {Cmd::battleZone, "0 5 s"},
    {Cmd::magicTree, "0 s t s s b s s t i [b b] b"},
    {Cmd::magicTree, "1 t t"},
    {Cmd::magicTree, "2 s i"},
    {Cmd::groundItemLies, "s s p i"},
    {Cmd::groundItemGone, "s"},
    {Cmd::groundItemPickedByMe, "s t s s"},
    {Cmd::groundItemPickedByOther, "s w"},
    {Cmd::groundItemDroppedByMe, "b s p"},
    {Cmd::groundItemDroppedByOther, "w s s p"},

    // people
    {Cmd::playerAdd, "w i b b b b b s t l l s s b b p s s [b i i s] b b s b b s b s b b"},
    {Cmd::playerAdd, "w 255 255 255 156 b b b b b s t l l s s b b p s s [b i i s] b b s b b s b s b b"},
    {Cmd::playerMove, "w p"},
    {Cmd::playerRemove, "w"},
    {Cmd::playersPosition, "[w p i]"},
    {Cmd::vehicle, "w b"},
    {Cmd::resetPoint, "p"},
    {Cmd::moveFast, "w p w p"},
    {Cmd::placeCharacter, "w p b"},
    {Cmd::appearanceOverride, "0 w s s s b"},
    {Cmd::appearanceOverride, "255 w"},
    {Cmd::viewedCharPower, "w l t"},
    {Cmd::characterStrip, "w 1 s b 3 b b b s s"},
    {Cmd::characterStrip, "w 0"},
    {Cmd::sizePercent, "w b"},
    {Cmd::fusion, "b w"},
    {Cmd::timedIcon, "s s"},
    {Cmd::holdEffect, "b 0 b w w"},
    {Cmd::holdEffect, "1 0 32 w w"},
    {Cmd::holdEffect, "1 0 33 w"},
    {Cmd::holdEffect, "1 0 40 w"},
    {Cmd::holdEffect, "1 0 42 w"},
    {Cmd::holdEffect, "1 1 32 m w"},
    {Cmd::holdEffect, "b 1 41 m"},
    {Cmd::characterEffect, "0 w s b b s b"},
    {Cmd::characterEffect, "1 w s"},
    {Cmd::characterEffect, "2 w"},
    {Cmd::ownCharacter, "4 l i l l i"},
    {Cmd::ownCharacter, "5 l"},
    {Cmd::ownCharacter, "6 l"},
    {Cmd::ownCharacter, "14 w l b l"},
    {Cmd::ownCharacter, "15 w l l p"},
    {Cmd::ownCharacter, "35 w b"},
    {Cmd::ownCharacter, "63 [t t s]"},

    // fights
    {Cmd::playerDie, "w b p"},
    {Cmd::playerAttackPlayer, "w b [w] 1 b a b b"},
    {Cmd::playerAttackPlayer, "w b b w 1 b a b b"},
    {Cmd::playerAttackNP, "w b [m] w w"},
    {Cmd::playerAttackMonster, "w b m m m"},
    {Cmd::playerDamaged, "w l a b b"},
    {Cmd::playerRevive, "w p"},
    {Cmd::pvpInvite, "b w i t"},
    {Cmd::pvpInvite, "3 w i t"},
    {Cmd::huntMe, "w"},
    {Cmd::huntTarget, "w"},
    {Cmd::clearHunt, "w"},
    {Cmd::skillPhase, "0 w s [b b] [w b]"},
    {Cmd::skillPhase, "0 w 0 42 [m b] [w b]"},
    {Cmd::skillPhase, "1 w s"},
    {Cmd::skillPhase, "3 w s"},
    {Cmd::skillPhase, "5 w s"},
    {Cmd::skillPhase, "6 w s"},
    {Cmd::skillPhase, "8 w s"},
    {Cmd::skillPhase, "4 w s s"},
    {Cmd::skillPhase, "7 w s s"},
    {Cmd::skillPhase, "20 w s b b s b b b b"},
    {Cmd::skillPhase, "21 w s p s s b [1 w] b b"},
    {Cmd::meDie, "b p l"},
    {Cmd::meRevive, ""},

    // monsters and bosses
    {Cmd::bossAttack, "w b p [w i]"},
    {Cmd::bossState, "0 w"},
    {Cmd::bossState, "1 w p"},
    {Cmd::bossState, "2 w w"},
    {Cmd::bossState, "3 b"},
    {Cmd::effectMonster, "b [w i]"},
    {Cmd::effectMonster, "3 p"},
    {Cmd::effectMonster, "6 p"},
    {Cmd::effectMonster, "8 p"},
    {Cmd::effectMonster, "9"},
    {Cmd::bigMonster, "b [w i]"},
    {Cmd::bigMonster, "5 s"},
    {Cmd::bigMonster, "10 m p"},
    {Cmd::bigMonster, "12 m [w i] b"},
    {Cmd::bigMonster, "21 m p"},
    {Cmd::bigMonster, "23 m"},
    {Cmd::companionMonster, "0 w s a"},
    {Cmd::companionMonster, "1 w m"},
    {Cmd::companionMonster, "2 w w a l"},
    {Cmd::companionMonster, "3 w 0 0 0 m a a"},
    {Cmd::companionMonster, "4 w"},
    {Cmd::companionMonster, "5 w b 0 0 0 m i i"},
    {Cmd::companionMonster, "6 w"},
    {Cmd::companionMonster, "7 w"},
    {Cmd::companionAttackMonster, "w m"},
    {Cmd::monsterAttackFlag, "m b"},
    {Cmd::monsterRevive, "m b b a"},
    {Cmd::monsterDie, "m a b [s s p i]"},
    {Cmd::monsterHp, "m a a b b"},
    {Cmd::monsterAttackMe, "m a i"},
    {Cmd::monsterAttackPlayer, "m w l i"},
    {Cmd::monsterHpMiss, "m i"},
    {Cmd::monsterDropItem, "m s s p"},
    {Cmd::mobImageSwap, "1 m s"},
    {Cmd::mobImageSwap, "0 m"},
    {Cmd::monsterMaxHp, "m i"},
    {Cmd::monsterRooted, "m b"},
    {Cmd::monsterFrozen, "m b"},
    {Cmd::monsterHeld, "m b"},

    // what the player has
    {Cmd::pendingGoldGain, "i"},
    {Cmd::pendingGoldToGold, "i"},
    {Cmd::meGoldGain, "i"},
    {Cmd::meCounters, "s s"},
    {Cmd::skillCooldowns, "s i s i"},
    {Cmd::maxStamina, "s"},
    {Cmd::stamina, "s"},
    {Cmd::skillBar, "b b b b b b b b b b"},
    {Cmd::autoPlay, "b"},
    {Cmd::noticePopup, "t s s s"},
    {Cmd::discipleBaseStats, "a a a i i"},
    {Cmd::equippedItemOptions, "b i b b s b s"},
    {Cmd::useItemQuestion, "b b b t"},
    {Cmd::itemUpdate, "b b s i t t [b s]"},
    {Cmd::consign, "b b b [s s i i b i b [b s] 0]"},
    {Cmd::trade, "0 w"},
    {Cmd::trade, "1 w"},
    {Cmd::trade, "2 b"},
    {Cmd::trade, "6 i [s i [b s]]"},
    {Cmd::trade, "7"},
    {Cmd::objectiveProgress, "b s"},

    // what is said and asked
    {Cmd::charChat, "w t"},
    {Cmd::clanId, "w i"},
    {Cmd::clanInvite, "t i i"},
    {Cmd::clanMember, "0 w s s s s t b t i i i i i"},
    {Cmd::clanMember, "1 b"},
    {Cmd::clanMember, "2 w s s s s t b t i i i i i"},
    {Cmd::captcha, "0 0 0 t"},
    {Cmd::captcha, "1"},
    {Cmd::captcha, "2"},
    {Cmd::banner, "2 w b s"},
    {Cmd::banner, "4 t"},
    {Cmd::serverNoticeLine, "t"},
    {Cmd::tickerText, "t"},
    {Cmd::resetCommands, ""},
    {Cmd::luckyNumber, "0 t"},
    {Cmd::luckyNumber, "1 b t t"},
    {Cmd::npcPopup, "s t 0"},
    {Cmd::npcPopup, "s t 1 t t"},
    {Cmd::serverQuestion, "0 t t"},
    {Cmd::serverMenu, "t [t s]"},
    {Cmd::openUiMenu, "t t t"},
    {Cmd::npcTalk, "s t s"},
    {Cmd::singleOptionMenu, "t"},
    {Cmd::inputPrompt, "t s"},
    {Cmd::npcSpeech, "s t"},
    {Cmd::clientInput, "t [t b] 1 i i t"},
};

/// Stands for the longest text that a message can hold, so that inputs stay short.
inline constexpr const char* longTextMark = "~~~";

/// Fills a shape with what a thoughtless server might mean by it: now and then far outside of what is usual.
class MessageWriter {
public:
    // The engine is borrowed and must outlive the writer; each draw moves it on. The ids are the
    // writer's own, and a shape with a w needs at least one of them.
    MessageWriter(std::minstd_rand& chance, std::vector<int> ids)
        : random(chance), characterIds(std::move(ids)) {}

    WireFrame write(const MessageShape& shape) {
        // Without this the bytes of the last message would stand before the new ones.
        out = {};
        std::string_view fields = shape.fields;
        writeFields(fields);
        return {shape.command, out.toByteArray()};
    }

private:
    // The limit must not be 0. As a condition, below(8) is false once in eight times, which is how
    // rare values are picked further down.
    std::size_t below(std::size_t limit) { return random() % limit; }
    // Callers spell out the count, as it cannot be deduced from a bare list in braces. A value
    // listed twice comes twice as often.
    template <std::size_t count>
    int any(const std::array<int, count>& values) {
        return values[below(count)];
    }

    /// Up to the end or the bracket that closes a list.
    void writeFields(std::string_view& fields) {
        // The closing bracket is left in place, because writeList expects to stand on it after
        // each pass.
        while (!fields.empty() && fields.front() != ']') {
            const char field = fields.front();
            if (field >= '0' && field <= '9') {
                int number = 0;
                for (; !fields.empty() && fields.front() >= '0' && fields.front() <= '9';
                     fields.remove_prefix(1))
                    number = 10 * number + fields.front() - '0';
                out.writeByte(number);
                // The digits are already eaten; going on below would swallow the character behind
                // them.
                continue;
            }
            fields.remove_prefix(1);
            if (field == '[')
                writeList(fields);
            else
                writeField(field);
        }
    }

    // Writes a count from 0 to 3, then the entry's pattern that many times with new values each
    // time. "[w i]" with a count of 2 gives 2, id, int, id, int. Inner lists come back here
    // through writeFields, so each outer entry draws its own inner count.
    void writeList(std::string_view& fields) {
        const auto count = static_cast<int>(below(4));
        out.writeByte(count);
        const std::string_view entry = fields;
        for (int i = 0; i < count; ++i) {
            fields = entry;
            writeFields(fields);
        }
        // With no entry the pattern is still unread and must be skipped. In "s i [b s]]" the depth
        // goes from 1 to 2, back to 1 and to 0 at the last bracket, which the loop's own step
        // still removes. After an entry only the closing bracket is left to remove.
        if (count == 0)
            for (int depth = 1; depth > 0; fields.remove_prefix(1))
                depth += fields.front() == '[' ? 1 : fields.front() == ']' ? -1 : 0;
        else
            fields.remove_prefix(1);
    }

    // A letter without a case writes nothing, just like a blank, so a new kind of field needs a
    // case here.
    void writeField(char field) {
        constexpr int most = 0x7fffffff;
        switch (field) {
            case 'b':
                // Three times out of four a small value, 0 and 1 being twice as likely as the
                // others; else any byte.
                out.writeByte(below(4) ? any<8>({0, 0, 1, 1, 2, 3, 5, 10}) : static_cast<int>(below(256)));
                break;
            case 's': out.writeShort(any<10>({0, 1, 2, 5, 20, 60, 300, -1, 0x7fff, -0x8000})); break;
            case 'a':
            case 'i': out.writeInt(any<9>({0, 1, 5, 100, 100'000, -1, -100, most, -most - 1})); break;
            case 'l':
                // One 2^62 fits into a signed 64-bit number, but the sum of two does not. Its type
                // also makes the whole choice 64 bits wide.
                out.writeLong(below(8) ? any<6>({0, 1, 100, 5000, 1'000'000, -5}) : std::int64_t{1} << 62);
                break;
            case 't': out.writeUTF(text()); break;
            case 'w': out.writeInt(below(8) ? characterIds[below(characterIds.size())] : -1); break;
            case 'm': out.writeByte(below(8) ? static_cast<int>(below(6)) : -1); break;
            case 'p':
                // Both halves are drawn apart, so about 23 of 100 points (1 - 7/8 * 7/8) have at
                // least one coordinate at an end of the short.
                out.writeShort(below(8) ? static_cast<int>(below(900)) : any<2>({0x7fff, -0x8000}));
                out.writeShort(below(8) ? static_cast<int>(below(450)) : any<2>({0x7fff, -0x8000}));
                break;
            default: break;  // a blank
        }
    }

    std::string text() {
        constexpr std::array texts = {"", "Chào!", "|5|Chào\nbạn|2|nhé", "12345"};
        // The mark comes once in twenty times and stays three letters long until withLongTexts
        // replaces it.
        return below(20) ? texts[below(texts.size())] : longTextMark;
    }

    std::minstd_rand& random;
    std::vector<int> characterIds;
    ByteWriter out;
};

// Copies the payload and puts 32767 letters and blanks in place of each mark. A mark of 5 bytes
// becomes 32769 with the length, so each one adds 32764.
inline Bytes withLongTexts(const Bytes& payload) {
    // The mark as it lies in a payload: the length 3 in two bytes, high one first, then the
    // letters of longTextMark. The two must change together, or no mark is found.
    constexpr std::array<std::uint8_t, 5> mark = {0, 3, '~', '~', '~'};
    constexpr std::size_t longest = 0x7fff;
    Bytes result;
    for (auto rest = payload.begin();;) {
        // When no mark is left, found is the end: the rest is copied and the loop is over, also
        // for an empty payload.
        const auto found = std::search(rest, payload.end(), mark.begin(), mark.end());
        result.insert(result.end(), rest, found);
        if (found == payload.end()) return result;
        result.push_back(longest >> 8);
        result.push_back(longest & 0xff);
        // Words of six letters with a blank behind each, not one endless word.
        for (std::size_t i = 0; i < longest; ++i) result.push_back(i % 7 == 6 ? ' ' : 'm');
        rest = found + std::ssize(mark);
    }
}
