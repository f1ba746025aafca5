/*
 * Tests the cryptographic helpers against known values and the sealed records built for keeping
 * secrets on disk. A sealed text is written through the client's record store, while its key lies
 * in another folder of the machine, so the test can damage either one separately and expect
 * loading to give nothing.
 */
#include "base/crypto.h"

#include <gtest/gtest.h>

#include "base/record_store.h"
#include "base/sealed_records.h"
#include "platform/folder.h"
#include "tests/support/headless_client.h"

namespace {

Bytes bytesOf(const std::string& text) {
    return {text.begin(), text.end()};
}

}  // namespace

TEST(Crypto, HmacHasTheStandardsValue) {
    const Bytes tag = hmacSha256(bytesOf("Jefe"), bytesOf("what do ya want for nothing?"));
    EXPECT_EQ(RecordStore::bytesToHex(tag),
              "5BDCC146BF60754E6A042426089575C75A003F089D2739839DEC58B964EC3843");
    EXPECT_EQ(RecordStore::bytesToHex(hmacSha256({}, {})),  // for checksums without a key
              "B613679A0814D9EC772F95D778C35FC5FF1697C493715653C6C712144292C5AD");
}

TEST(Crypto, Base64IsReadStrictlyAndWrittenAlike) {
    // These texts cover no padding, one sign and two signs, and both special letters of the
    // alphabet. The refused ones below have missing or short padding, a space, the URL alphabet or
    // a line break at the end.
    for (const char* text : {"", "AA==", "+/8=", "AQID"})
        EXPECT_EQ(encodeBase64(decodeBase64(text).value()), text);
    for (const char* text : {"AA", "AA=", "A A=", "-_8=", "AA==\n"}) EXPECT_FALSE(decodeBase64(text)) << text;
}

TEST(SealedRecords, ASecretIsReadableOnlyWithThisMachinesKey) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    const std::string secret = "mật khẩu";
    EXPECT_FALSE(loadSealedString(client, "pass"));
    saveSealedString(client, "pass", secret);
    EXPECT_EQ(loadSealedString(client, "pass"), secret);

    Bytes stored = client.records->loadRecord("pass").value();
    EXPECT_EQ(std::string(stored.begin(), stored.end()).find("kh"), std::string::npos);
    // One flipped bit must make the whole record unreadable; loading returns nothing instead of a
    // slightly different secret.
    stored.back() ^= 1;
    client.records->saveRecord("pass", stored);
    EXPECT_FALSE(loadSealedString(client, "pass")) << "changed";

    // Stores an intact record again, so that the next failure comes from the lost key and not from
    // the flipped bit.
    saveSealedString(client, "pass", secret);
    host.machine.kept->remove("record-key");
    EXPECT_FALSE(loadSealedString(client, "pass")) << "another key";
}
