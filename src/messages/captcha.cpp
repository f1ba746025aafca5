/*
 * Runs the captcha through one shared object on the client. A byte selects the row: start fills
 * the object with a picture and its keys, a miss sets its jump mode, and done closes it.
 */
#include <memory>
#include <string>

#include "base/byte_reader.h"
#include "base/text.h"
#include "gfx/image.h"
#include "host/client_instance.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"

namespace {

void onCaptchaStart(ClientInstance& client, ByteReader& in) {
    constexpr int idle = -1;
    // The picture is preceded by its length as an unsigned short, so it has at most 65535 bytes.
    const Bytes picture = in.readBytes(in.readUnsignedShort());
    const std::string keys = in.readUTF();
    MonsterCaptcha& captcha = *client.monsterCaptcha;
    captcha.image = Image::decodeImage(client, picture);
    captcha.text = "-----";
    captcha.keys = keys;
    // There is one state per character of the keys, as textLength counts them, each starting at
    // -1. The assignment also discards the states of an earlier captcha.
    captcha.keyState.assign(static_cast<std::size_t>(textLength(keys)), idle);
    captcha.monster = std::make_shared<Monster>(client);
}

void onCaptchaMiss(ClientInstance& client, ByteReader&) {
    client.monsterCaptcha->jumpMode = true;
}

void onCaptchaDone(ClientInstance& client, ByteReader&) {
    client.monsterCaptcha->close();
}

constexpr MessageRow captchaMessages[] = {
    {0, "CAPTCHA_START", onCaptchaStart},
    {1, "CAPTCHA_MISS", onCaptchaMiss},
    {2, "CAPTCHA_DONE", onCaptchaDone},
};

void onCaptcha(ClientInstance& client, ByteReader& in) {
    runRow(captchaMessages, in.readByte(), client, in);
}

constexpr MessageRow captchaTable[] = {
    {Cmd::captcha, "CAPTCHA", onCaptcha},
};

}  // namespace

const TopicRows captchaRows = captchaTable;
