/*
 * Loads, applies, changes and stores the automation's settings for one client instance. One record
 * holds switches and numbers as a list joined by semicolons, whose fields point straight into the
 * HUD, the features, the app's config and this object; longer or newer settings have records of
 * their own. Loading fills the live values and keeps a copy in `known`, and saving compares
 * against that copy to write only what has changed. init has to run before applyStartup, which
 * uses the frame rate just loaded. Setters change the live value and answer the player, and some
 * of them store it too.
 */
#include "automation/mod_settings.h"

#include <array>
#include <utility>
#include <variant>
#include <vector>

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/mod_hud.h"
#include "base/logger.h"
#include "base/math_util.h"
#include "base/mod_config.h"
#include "base/music_folder.h"
#include "base/record_store.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "panels/help_entry.h"
#include "panels/panel_shared.h"
#include "platform/fixed_step_loop.h"
#include "platform/platform.h"
#include "platform/window.h"
#include "screens/world/world_screen.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

// These names are the keys in the record store. Renaming one makes the stored values under the old
// key unreachable.
constexpr const char* settingsRecord = "ModSettings";
constexpr const char* chatRecord = "ModAutoChat";
constexpr const char* worldChatRecord = "ModAutoChatTG";
constexpr const char* beanIntervalRecord = "ModBeanInterval";
constexpr int defaultFrameRate = 60;
constexpr int defaultBeanPercent = 20;
constexpr double startTimeScale = 1.5;
// Cuts the field list after showBossNotices, the seventh entry. Moving entries across that point
// changes which settings the secondary instance stores.
constexpr std::size_t secondaryFields = 7;

/// A setting that has a record of its own. Nothing is stored where nobody has set it.
struct OwnRecord {
    const char* name;
    // Gets an empty text both when nothing is stored and when settings are cleared, so it must
    // treat that as a reset.
    void (*take)(AutoFeatures& features, const std::string& stored);
};
constexpr OwnRecord ownRecords[] = {
    {chatRecord, [](AutoFeatures& features, const std::string& stored) { features.autoChatText = stored; }},
    {worldChatRecord,
     [](AutoFeatures& features, const std::string& stored) { features.autoWorldChatText = stored; }},
    {beanIntervalRecord,
     [](AutoFeatures& features, const std::string& stored) {
         features.beanIntervalSeconds = parseInteger(stored).value_or(0);
     }},
};

/// One place of the record: a switch, or a number with what it becomes when it is none.
struct SettingField {
    // Points at the live setting, so writing through it takes effect at once. The fallback below
    // matters for numbers only; a flag is true for "1" and false for anything else.
    std::variant<bool*, int*> value;
    int otherwise = 0;
};

/// The record's fields in their order. The secondary instance has the first seven. Never more or fewer:
/// players' records with another number would be ignored. A new setting is a row of `ownRecords`.
std::vector<SettingField> fieldsOf(ModSettings& settings) {
    ClientInstance& client = settings.client;
    ModHud& hud = *client.modHud;
    AutoFeatures& features = *client.autoFeatures;
    ModConfig& config = *client.app.modConfig;
    const auto all = std::to_array<SettingField>({{&settings.frameRate, defaultFrameRate},
                                                  {&hud.showPlayersInZone},
                                                  {&hud.showAssistButtons},
                                                  {&hud.showTravelButtons},
                                                  {&features.beanHpPercent, defaultBeanPercent},
                                                  {&features.beanMpPercent, defaultBeanPercent},
                                                  {&hud.showBossNotices},
                                                  {&config.readIntMode},
                                                  {&settings.formerSwitch},
                                                  {&config.debugMode},
                                                  {&config.hideNotch}});
    static_assert(std::tuple_size_v<decltype(all)> == 11,
                  "players' records would be ignored: give a new setting a row of ownRecords");
    // Three of the last four fields belong to the app's config, which the instances share. Leaving
    // them out keeps the secondary instance's record from overwriting them.
    return {all.begin(), client.isPrimary() ? all.end() : all.begin() + secondaryFields};
}

/// As the record has them.
std::vector<std::string> valuesOf(ModSettings& settings) {
    std::vector<std::string> values;
    for (const SettingField& field : fieldsOf(settings)) {
        // The variant holds pointers, so get_if yields a pointer to a pointer, and two steps lead
        // to the flag. A bool turns into "1" or "0", the form takeRecord reads.
        const bool* const* flag = std::get_if<bool*>(&field.value);
        values.push_back(std::to_string(flag ? **flag : *std::get<int*>(field.value)));
    }
    return values;
}

std::string joined(const std::vector<std::string>& values) {
    std::string record;
    // An empty record means that this is the first value, which holds because no value is an empty
    // text. So 60, 1 and 0 become "60;1;0".
    for (const std::string& value : values) record += (record.empty() ? "" : ";") + value;
    return record;
}

constexpr const char* chatHelp =
    "- ak: Tự đánh\n- ts: Tàn sát\n- tsnguoi: Tàn sát người\n- vqmm: Tự động quay VQMM\n"
    "- aphale: Tự động Pha lê hoá\n- ukhu: Cập nhật khu\n- ahs: Tự động hồi sinh\n- alogin: Tự động đăng "
    "nhập\n"
    "- anhat: Tự động nhặt vật phẩm\n- tbb: Thông báo Boss\n- info: Nhân vật trong khu\n- ttdt: Thông tin đệ "
    "tử\n";
constexpr const char* musicHelp =
    "- nsong: Bài hát tiếp theo\n- psong: Bài hát trước\n- pause: Tạm dừng nhạc\n";
constexpr const char* valueHelp =
    "- k X: Chuyển khu X\n- s X: Tốc độ game X\n- c X: Tốc độ chạy X\n- atc X: Tự động chat nội dung X\n"
    "- atctg X: Tự động chat thế giới nội dung X\n- xmp: Chọn nơi đến, hoặc dừng di chuyển\n"
    "- xmp X: Di chuyển đến map X\n- csb: Dùng capsule thường khi di chuyển\n"
    "- csdb: Dùng capsule đặc biệt khi di chuyển";
constexpr const char* keyHelp =
    "- r: Mở ô chat\n- a: Dịch trái\n- w: Dịch lên\n- s: Dịch xuống\n- d: Dịch phải\n- e: Mở tab đệ tử\n- u: "
    "Tự động cập "
    "nhật khu\n"
    "- h: Tự động hồi sinh\n- x: Mở menu MOD\n- f: Dùng bông tai\n- c: Dùng capsule\n- m: Mở tab khu vực\n"
    "- t: Tàn sát\n- n: Tự động nhặt vật phẩm\n- j: Dịch map trái\n- k: Dịch map giữa\n- l: Dịch map phải\n"
    "- g: Giao dịch\n- i: Thông tin đệ tử\n- b: Đổi focus Boss\n- q: Huỷ tự động VQMM, Pha lê hoá, nội tại, "
    "tăng chỉ số, mua";

}  // namespace

void ModSettings::init() {
    client.addOnButtons->emptyAddOnSlots();
    loadSettings();
    addHelpEntries();
}

void ModSettings::applyStartup() {
    client.autoFeatures->autoItems.clear();
    // Speed, frame rate and music belong to the window both instances share, so the secondary one
    // stops here and leaves them as they are.
    if (!client.isPrimary()) return;  // it joins a window that runs as the player has set it
    client.platform().steps->setTimeScale(startTimeScale);
    // Passing false applies the rate without writing the record or telling the player.
    setFps(std::to_string(frameRate), false);
    client.app.musicFolder->loadMusicList();
}

void ModSettings::loadSettings() {
    // A missing record becomes an empty text, which has the wrong number of fields, so takeRecord
    // leaves the values as they are.
    takeRecord(client.records->loadString(settingsRecord).value_or(""));
    // Taken after loading, so it holds the values in force, fallbacks included. saveSettings
    // measures changes against it.
    known = valuesOf(*this);
    for (const OwnRecord& record : ownRecords)
        record.take(*client.autoFeatures, client.records->loadString(record.name).value_or(""));
}

void ModSettings::takeRecord(const std::string& record) {
    const std::vector<SettingField> fields = fieldsOf(*this);
    const std::vector<std::string> stored = MathUtil::split(record, ";");
    // The number of fields must match exactly, 11 for the primary instance and 7 for the
    // secondary. Otherwise the whole record is ignored, and the steps after the loop are skipped
    // too.
    if (stored.size() != fields.size()) return;
    for (std::size_t i = 0; i < fields.size(); ++i) {
        // A number that can't be parsed gets its field's fallback: an unreadable bean percentage
        // becomes 20, an unreadable frame rate 60. No range is checked here.
        if (bool* const* flag = std::get_if<bool*>(&fields[i].value))
            **flag = stored[i] == "1";
        else
            *std::get<int*>(fields[i].value) = parseInteger(stored[i]).value_or(fields[i].otherwise);
    }
    followDebugMode();
    // A server that speaks otherwise is met by the chat command, and the second game plays on the same one.
    if (client.isPrimary()) client.app.modConfig->readIntMode = true;
}

void ModSettings::followDebugMode() {
    // This instance's logger is set directly, so it doesn't depend on forEach reaching the
    // instance already.
    client.logger->debugOutput = client.app.modConfig->debugMode;
    client.app.instances->forEach(
        [](ClientInstance& instance) { instance.logger->debugOutput = instance.app.modConfig->debugMode; });
}

void ModSettings::clearSettings() {
    // Kept aside because takeRecord sets the mode to true in the primary instance. The last line
    // puts the old value back, so clearing can't change how numbers are read in the running game.
    const bool areNumbersShort = client.app.modConfig->readIntMode;  // as the server sends them: no choice
    client.records->deleteRecord(settingsRecord);
    // The defaults go through the same path as a stored record, so they need as many fields, in
    // the same order, as fieldsOf gives: 11 or 7. With another number nothing would be reset.
    takeRecord(client.isPrimary() ? "60;1;1;1;20;20;1;1;0;0;0" : "60;1;1;1;20;20;1");
    known = valuesOf(*this);
    for (const OwnRecord& record : ownRecords) {
        client.records->deleteRecord(record.name);
        // An empty text clears the chat texts and sets the bean interval to 0.
        record.take(*client.autoFeatures, "");
    }
    client.autoFeatures->autoItems.clear();
    client.addOnButtons->clearAddOnButtons();
    if (client.isPrimary()) setFps(std::to_string(frameRate), false);  // the window is the first game's
    client.platform().steps->setTimeScale(startTimeScale);
    // The chosen speed is emptied before onOwnSpeed runs, so that the character's own speed wins
    // there. With an own speed of 8 and a chosen 20, the character goes back to 8; with none
    // chosen, nothing is done.
    if (std::exchange(runSpeed, std::nullopt)) onOwnSpeed(ownSpeed);
    client.app.modConfig->readIntMode = areNumbersShort;
}

// The new text is already in force when this runs. The ending for a failed save only says that it
// won't last beyond this run.
void ModSettings::tellChatText(const std::string& start, const std::string& text, bool isSaved) {
    client.noticeMain->answer(start + text + (isSaved ? "" : " (không lưu được)"));
}

void ModSettings::setAutoChatText(const std::string& text) {
    client.autoFeatures->autoChatText = text;
    tellChatText("Nội dung chat: ", text, store(chatRecord, text));
}

void ModSettings::setAutoWorldChatText(const std::string& text) {
    client.autoFeatures->autoWorldChatText = text;
    tellChatText("Nội dung chat thế giới: ", text, store(worldChatRecord, text));
}

void ModSettings::saveBeanInterval() {
    store(beanIntervalRecord, std::to_string(client.autoFeatures->beanIntervalSeconds));
}

// Success is judged by reading the record back and comparing, not by the write itself. A record
// that is missing afterwards counts as a failure.
bool ModSettings::store(const char* name, const std::string& text) {
    client.records->saveString(name, text);
    return client.records->loadString(name) == text;
}

// Starts from the stored record and replaces just the fields that differ from `known`. If only the
// frame rate went from 60 to 90, the first field becomes 90 and the others stay as stored, even
// where the live value was forced to something else, as with readIntMode.
bool ModSettings::saveSettings() {
    const std::vector<std::string> now = valuesOf(*this);
    std::vector<std::string> stored =
        MathUtil::split(client.records->loadString(settingsRecord).value_or(""), ";");
    // No record, or one with another number of fields, can't be merged into, so the whole current
    // state is written.
    if (stored.size() != now.size()) return saveAllSettings();
    // A field beyond the end of `known` counts as changed, which also keeps the comparison within
    // bounds.
    for (std::size_t i = 0; i < now.size(); ++i)
        if (i >= known.size() || now[i] != known[i]) stored[i] = now[i];
    return storeFields(stored, now);
}

bool ModSettings::saveAllSettings() {
    const std::vector<std::string> now = valuesOf(*this);
    return storeFields(now, now);
}

/// What the disk has refused is still new for the next time.
bool ModSettings::storeFields(const std::vector<std::string>& record, const std::vector<std::string>& now) {
    if (!store(settingsRecord, joined(record))) return false;
    known = now;
    return true;
}

void ModSettings::setFps(const std::string& text, bool save) {
    // Text that is no number becomes 0, which is out of range like "25" or "300". These give 60,
    // and that rate is applied and, when saving, stored as well.
    const int wished = parseInteger(text).value_or(0);
    const bool isPossible = wished >= 30 && wished <= 240;
    frameRate = isPossible ? wished : defaultFrameRate;
    client.platform().window->setFrameRate(frameRate);
    if (!save) return;
    saveSettings();
    client.noticeMain->answer((isPossible ? "FPS: " : "Chỉ nhập số từ 30 đến 240, FPS trở về ") +
                              std::to_string(frameRate));
}

void ModSettings::setGameSpeed(const std::string& text) {
    // The fallback 0 is below the range, so unreadable text is refused. Unlike a wrong frame rate,
    // a wrong speed leaves the current one in force.
    const int speed = parseInteger(text).value_or(0);
    if (speed < 1 || speed > 10) return client.noticeMain->answer("Chỉ nhập số từ 1 đến 10");
    client.platform().steps->setTimeScale(speed);
    client.noticeMain->answer("Tốc độ game: " + std::to_string(speed));
}

void ModSettings::setRunSpeed(const std::string& text) {
    // The fallback is -1 here because 0 is a permitted run speed.
    const int speed = parseInteger(text).value_or(-1);
    if (speed < 0 || speed > 50) return client.noticeMain->answer("Chỉ nhập số từ 0 đến 50");
    // The own speed is noted only when no chosen speed is in force. Otherwise, with an own speed
    // of 8, choosing 20 and then 30 would note 20 as the own one, and clearing the settings would
    // bring back the wrong speed.
    if (!runSpeed) ownSpeed = client.players->getMyCharacter()->speed;
    runSpeed = speed;
    onOwnSpeed(ownSpeed);
    client.noticeMain->answer("Tốc độ chạy: " + std::to_string(speed));
}

// Keeps the character's own speed up to date while a chosen one still wins. With 20 chosen, a new
// own speed of 9 is remembered, but the character stays at 20. The chosen speed is no field of the
// record, so it isn't saved.
void ModSettings::onOwnSpeed(int speed) {
    ownSpeed = speed;
    client.players->getMyCharacter()->speed = runSpeed.value_or(speed);
}

void ModSettings::setAddOnButtonsEnabled(bool on) {
    addOnButtonsEnabled = on;
    // Switching off empties the slots and drops the loaded mark, so the next switching on loads
    // the buttons again. Switching on twice in a row loads nothing the second time.
    if (!on) {
        client.addOnButtons->emptyAddOnSlots();
        client.addOnButtons->addOnsLoaded = false;
    } else if (!client.addOnButtons->addOnsLoaded) {
        client.addOnButtons->loadAddOnButtons();
    }
}

void ModSettings::loadSkillSlots() {
    WorldScreen::SkillSlots& slots = client.world->skills.keySkills;
    const std::vector<SkillPtr>& skills = client.players->getMyCharacter()->skills;
    // Stops at the shorter of the two lists, so extra skills get no slot.
    for (std::size_t i = 0; i < skills.size() && i < slots.size(); ++i) {
        // Takes the skill out of whatever slot it is in before placing it, so that it never sits
        // in two. Slots B, A with skills A, B go to B, empty, then A, empty, and end as A, B.
        std::replace(slots.begin(), slots.end(), skills[i], SkillPtr());
        slots[i] = skills[i];
        // Sent after each placed skill, so a character without skills sends nothing.
        client.world->sendKeySkills();
    }
}

void ModSettings::addHelpEntries() {
    std::vector<HelpEntry>& entries = client.panelShared->notices;
    // Without this, calling the method again would add the same entries twice.
    entries.clear();
    // The parts are simply joined, so the chat and music texts must end in a line break. The music
    // commands are listed for the primary instance only, as its actions are limited to it.
    const std::string commands = std::string(chatHelp) + (client.isPrimary() ? musicHelp : "") + valueHelp;
    entries.push_back({"Lệnh chat", commands, "", true});
    // The keyboard shortcuts are left out on an iPhone, where the functions tab offers the
    // player's own buttons instead.
    if (!client.display->isIPhone) entries.push_back({"Phím tắt", keyHelp, "", true});
}
