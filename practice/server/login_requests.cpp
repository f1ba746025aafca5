/*
 * Takes a client from its first message to an account: an existing one, a new guest's or a
 * registered one. The first report sets the zoom and, on a main server with a secret, is answered
 * with a random challenge that the client's tag must fit. Login puts the account into the session
 * and sends the versions of the world's data; registration needs a captcha asked for beforehand.
 * What one request leaves for the next, such as zoom, challenge, captcha and account, stands in
 * the session.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "base/crypto.h"
#include "practice/art/captcha_picture.h"
#include "practice/server/accounts.h"
#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/world_data.h"
#include "practice/world/tables.h"
#include "requests/auth_tag.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

ByteWriter answer(int sub) {
    ByteWriter out;
    out.writeByte(sub);
    return out;
}

// The bytes stay in the session because onAuthTag computes the expected tag from them; a new
// challenge makes a tag for the old one useless.
void sendChallenge(Session& session) {
    constexpr int challengeSize = 16;
    session.challenge = randomBytes(challengeSize);
    ByteWriter out = answer(3);
    out.writeByte(challengeSize);
    out.writeBytes(session.challenge);
    session.send(Cmd::beforeLogin, out);
}

void sendVersions(Session& session) {
    const std::vector<std::int64_t> thresholds = levelThresholds();
    ByteWriter out = answer(4);
    for (const int version :
         {worldVersions.data, worldVersions.map, worldVersions.skill, worldVersions.item, 0})
        out.writeByte(version);
    out.writeByte(static_cast<int>(thresholds.size()));
    for (const std::int64_t threshold : thresholds) out.writeLong(threshold);
    session.send(Cmd::dataMessage, out);
}

constexpr const char* fullWorld = "Thế giới này đã đủ người, không tạo thêm được tài khoản.";

bool isGoodAccountName(const std::string& name) {
    // Takes unsigned char because isalnum is undefined for negative values, which the bytes of
    // accented letters have where char is signed.
    const auto isGood = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
    return name.size() >= 6 && name.size() <= 20 && std::ranges::all_of(name, isGood);
}

}  // namespace

void onClientInfo(Session& session, ByteReader& in) {
    in.readByte();  // what sort of client
    // A client that says 0 gets 1, one that says 9 gets 4; the captcha is drawn at this zoom.
    session.zoom = std::clamp(in.readByte(), 1, 4);
    session.server.log("a client is here, its pictures have zoom " + std::to_string(session.zoom));
    const bool isGameServer = session.server.options.kind == ConnectionKind::main;
    if (isGameServer && !session.server.authSecret.empty()) sendChallenge(session);
    ByteWriter out = answer(0);
    out.writeInt(worldVersions.resources);
    session.send(Cmd::resource, out);
}

void onAuthTag(Session& session, ByteReader& in) {
    if (in.readBytes(in.readUnsignedByte()) == authTag(session.server.authSecret, session.challenge)) return;
    session.server.log("a client without the right key was sent away");
    session.close();
}

void onLogin(Session& session, ByteReader& in) {
    const std::string name = in.readUTF();
    const std::string password = in.readUTF();
    in.readUTF();  // the client's version
    const bool isGuest = in.readByte() == 1;
    // Done before the new name is tried, so a failed login also takes the old player out of the
    // world and leaves the session without an account.
    session.server.world->leave(session);  // who was here with another account
    // Some clients send guests with a password of their own.
    session.account = name.empty() ? nullptr : session.server.accounts.enter(name, isGuest ? "" : password);
    if (!session.account) return session.tell("Tài khoản hoặc mật khẩu không đúng.");
    for (const auto& other : session.server.sessions) {
        // Sessions with the same login share one account object, so pointers are compared. This
        // session's isn't null here, which passes over those that haven't logged in.
        if (other.get() == &session || other->account != session.account) continue;
        other->tell("Tài khoản này vừa đăng nhập ở nơi khác.");
        other->close();
    }
    sendVersions(session);
}

void onGuestRequest(Session& session, ByteReader&) {
    const std::string name = session.server.accounts.addGuest();
    if (name.empty()) return session.tell(fullWorld);
    ByteWriter out;
    out.writeUTF(name);
    session.send(Cmd::guestAccount, out);
}

void onCaptchaRequest(Session& session, ByteReader&) {
    constexpr int lifeSeconds = 120;
    constexpr int digits = 6;
    session.captcha.clear();
    // A byte gives its last decimal digit: 137 % 10 is 7, so '7' is added. The code was emptied
    // first, so an earlier picture no longer counts.
    for (const std::uint8_t byte : randomBytes(digits)) session.captcha += static_cast<char>('0' + byte % 10);
    const Bytes picture = captchaPicture(session.captcha, session.zoom);
    ByteWriter out = answer(5);
    out.writeUTF("picture");
    out.writeShort(lifeSeconds);
    out.writeShort(static_cast<int>(picture.size()));
    out.writeBytes(picture);
    session.send(Cmd::beforeLogin, out);
}

void onPhoneCard(Session& session, ByteReader&) {
    session.tell("Ở đây không nạp thẻ. Hãy đi săn và làm nhiệm vụ để có vàng.");
}

void onRegistration(Session& session, ByteReader& in) {
    in.readUTF();  // which picture: there is only one
    const std::string name = in.readUTF();
    const std::string password = in.readUTF();
    const std::string confirmation = in.readUTF();
    const std::string code = in.readUTF();
    // Called on the spot: the first rule that fails gives the reason, and an empty string means
    // success. Adding the account is itself the last test, so it must stay behind the others.
    const auto refusal = [&]() -> std::string {
        // A used code is empty, and without the first test an empty answer would match it.
        if (session.captcha.empty() || code != session.captcha) return "Mã CAPTCHA không đúng.";
        if (!isGoodAccountName(name) || !isGoodAccountName(password) || password != confirmation)
            return "Tên tài khoản hoặc mật khẩu không hợp lệ.";
        if (session.server.accounts.isFull()) return fullWorld;
        return session.server.accounts.add(name, password) ? "" : "Tên tài khoản đã có người dùng.";
    }();
    session.captcha.clear();  // good for one try
    ByteWriter out = answer(6);
    out.writeBoolean(refusal.empty());
    out.writeUTF(refusal.empty() ? "Tạo tài khoản thành công." : refusal);
    session.send(Cmd::beforeLogin, out);
}

}  // namespace practice
