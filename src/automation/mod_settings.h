#pragma once

#include <optional>
#include <string>
#include <vector>

class ClientInstance;

/// The automation settings that survive a restart. What both instances share of them stands in ModConfig.
class ModSettings {
public:
    explicit ModSettings(ClientInstance& instance) : client(instance) {}

    void init();  ///< once, when all components stand: empty add-on slots, loadSettings, addHelpEntries
    void applyStartup();  ///< once, in the host's start step

    void loadSettings();
    bool saveSettings();     ///< what has changed here; false when the disk refuses, as the next
    bool saveAllSettings();  ///< also over what another client has stored since
    void clearSettings();    ///< as they were before the user changed any
    void followDebugMode();  ///< the logs of all instances write its lines

    void setFps(const std::string& text, bool save);
    void setGameSpeed(const std::string& text);
    void setRunSpeed(const std::string& text);
    void onOwnSpeed(int speed);                     ///< as the server has it; the chosen one goes on
    void setAutoChatText(const std::string& text);  ///< stored at once, as the next
    void setAutoWorldChatText(const std::string& text);
    void saveBeanInterval();
    void setAddOnButtonsEnabled(bool on);

    void loadSkillSlots();  ///< puts the learned skills on the skill bar, in their order
    void addHelpEntries();  ///< empties the notice list and adds the help on chat commands and hot keys

    ClientInstance& client;
    int frameRate = 60;
    bool addOnButtonsEnabled = false;  ///< in a map: travel and automation run only then
    bool formerSwitch = false;         ///< nothing asks for it any more, but the record has its place

private:
    void tellChatText(const std::string& start, const std::string& text, bool isSaved);
    bool store(const char* name, const std::string& text);  ///< false when the disk refuses
    bool storeFields(const std::vector<std::string>& record, const std::vector<std::string>& now);
    std::vector<std::string> known;  ///< the record's fields when they were last loaded or saved here
    std::optional<int> runSpeed;     ///< chosen for this run of the program, whoever plays
    int ownSpeed = 0;                ///< the character's own

    void takeRecord(const std::string& record);  ///< nothing happens with another number of fields
};
