#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "gfx/image_ptr.h"
#include "panels/help_entry.h"
#include "world/entities.h"

class ClientInstance;
class GamePanel;
struct AchievementEntry;

/// What a row of the functions tab opens.
enum class PanelFunction {
    notices,
    luckyNumber,
    playerInfo,
    collection,
    disciple,
    partner,
    changeFlag,
    changeZone,
    worldChat,
    account,
    settings,
    changeAccount,
    registerAccount,
    deleteAccount,
};

/// What a row of the settings list changes.
enum class PanelSetting { sound, windowSize, lowGraphics, inputMode };

/// What the panels of an instance share.
class PanelShared {
public:
    explicit PanelShared(ClientInstance& instance) : client(instance) {}

    void loadPanelImages();
    bool hasRoomForSecond() const;  ///< else the second list becomes a tab of the main panel
    GamePanel& makeSecondPanel();   ///< in place of the one that may be there
    void dropSecondPanel();
    void forgetWorldMap();  ///< its picture is large
    void forgetPlayer();    ///< whoever plays next finds the panels closed, and nothing of this one in them

    ClientInstance& client;

    ImagePtr worldMapImage;  ///< of the current planet; dropped when the panel closes
    ImagePtr newMarkImage;
    ImagePtr powerGainImage;
    ImagePtr powerLossImage;
    std::array<ImagePtr, 4> frameMarkImages;  ///< each loaded when first needed

    // rows of the list kinds; their builders replace a list whole
    std::vector<std::string> functionTexts = {"Thông báo", "Đổi cờ",   "Đổi khu vực",  "Chat thế giới",
                                              "Tài khoản", "Cấu hình", "Đổi tài khoản"};
    std::vector<PanelFunction> functions;  ///< row by row what functionTexts names
    std::vector<PanelSetting> settings;    ///< row by row what settingTexts names
    std::vector<std::string> settingTexts = {"Âm thanh", "Tăng đồ họa (cho máy mạnh)", "Bàn phím ảo",
                                             "Màn hình lớn", "Cấu hình thấp"};
    std::vector<std::string> modToggleTexts = {""};
    std::vector<std::string> accountTexts = {"Mã bảo vệ", "Bạn bè", "Kẻ thù", "Tin nhắn", "Nạp tiền"};
    std::vector<std::string> autoFunctionTexts = {"Tự động hồi sinh"};
    std::vector<std::string> wrappedTextLines;  ///< of the open notice or the player information

    std::vector<HelpEntry> notices;
    std::vector<std::vector<ItemPtr>> shopItems;         ///< tab by tab, as the next
    std::vector<std::vector<std::string>> shopTabNames;  ///< rows of an option list
    std::vector<std::vector<int>> shopTabIcons;
    std::vector<std::shared_ptr<AchievementEntry>> achievements;
    std::string shopGreeting;
    std::string intrinsicText;  ///< empty until the server has sent it
    int intrinsicIcon = 0;

    /// Second panels that were dropped: their own calls and open menus may still reach them. Emptied by the
    /// main panel's next update, which only comes when no menu and no dialog is open.
    std::vector<std::shared_ptr<GamePanel>> droppedPanels;
};
