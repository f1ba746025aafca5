
/*
 * Asks a player for five digits shown in a picture and checks them key by key. sendCaptcha stores
 * the wanted digits in the visitor's dealings, and onCaptchaKey gathers the typed ones beside
 * them; as long as the wanted string isn't empty, an answer is due.
 */
#include "base/byte_reader.h"
#include "base/crypto.h"
#include "practice/art/captcha_picture.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr std::size_t captchaLength = 5;

}  // namespace

/// The player types what the picture shows; until then he cannot fight.
void sendCaptcha(Session& session) {
    Dealings& dealings = session.visitor->dealings;
    dealings.typed.clear();
    dealings.captcha.clear();
    for (const std::uint8_t byte : randomBytes(captchaLength))
        dealings.captcha += static_cast<char>('0' + byte % 10);
    const Bytes picture = captchaPicture(dealings.captcha, session.zoom);
    ByteWriter out;
    constexpr int begins = 0;
    out.writeByte(begins);
    out.writeShort(static_cast<int>(picture.size()));
    out.writeBytes(picture);
    out.writeUTF("0123456789");
    session.send(Cmd::captcha, out);
}

void onCaptchaKey(Session& session, ByteReader& in) {
    constexpr int isWrong = 1, isRight = 2;
    Dealings& dealings = session.visitor->dealings;
    if (dealings.captcha.empty()) return;
    dealings.typed += static_cast<char>(in.readShort());
    if (dealings.typed.size() < captchaLength) return;
    if (dealings.typed.size() > captchaLength) dealings.typed.erase(0, 1);  // clients show the last ones
    // A wrong try stays and slides on with the next key: after 12345, a 6 leaves 23456, which is
    // compared again.
    if (dealings.typed != dealings.captcha) return session.send(Cmd::captcha, Bytes{isWrong});
    // Ends the question, as keys are ignored while this is empty.
    dealings.captcha.clear();
    session.send(Cmd::captcha, Bytes{isRight});
    hint(session, "Đúng rồi, cảm ơn bạn!");
}

}  // namespace practice
