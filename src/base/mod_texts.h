/*
 * Holds the captions of the automation's menus and lists, mostly in Vietnamese, and has no logic.
 * The strings are const members rather than statics, so each object carries its own copies and
 * cannot be assigned to.
 */
#pragma once

#include <array>
#include <string>

class App;

/// The automation's own texts.
class ModTexts {
public:
    // The App is accepted but not kept, so the forward declaration is enough here.
    explicit ModTexts(App&) {}

    // The line breaks inside captions are part of the text.
    const std::string addAutoItem = "Thêm vào\nAutoItem";
    const std::string removeAutoItem = "Xoá khỏi\nAutoItem";
    const std::string teleportTo = "Dịch\nchuyển tới";
    const std::string buyTwenty = "Mua 20 lần";
    const std::string chooseOption = "Chọn chỉ số";
    const std::string raiseToLevel = "Tăng\ntới\nmức";
    // The order fixes each name's index, from 0 for HP to 4 for the last.
    const std::array<std::string, 5> statNames = {"HP", "MP", "Sức Đánh", "Giáp", "Chí mạng"};
    const std::string accountManager = "Q.L.T.K";
    const std::string modFunctions = "Chức Năng MOD";

    // the rows of the toggle list
    const std::string highFps = "FPS Cao";
    const std::string zoneRefresh = "Cập Nhật Khu";
    const std::string playersInZone = "Nhân Vật Trong Khu";
    const std::string discipleInfo = "Thông Tin Đệ Tử";
    const std::string autoCrystallise = "Tự Động Pha Lê Hóa";
    const std::string autoLuckyWheel = "Tự Động VQMM";
    const std::string autoRevive = "Tự Động Hồi Sinh";
    const std::string autoLogin = "Tự Động Đăng Nhập";
    const std::string assistButtons = "Phím Tắt";
    const std::string travelButtons = "Phím XMAP";

    // Begins with a space, so it can directly follow other text.
    const std::string tapToChat = " [Ấn để chat]";
    const std::string playerInfo = "Thông tin player";
    const std::string partner = "Người iuu";
    const std::string forPartner = "Cho\nNg.iuu";
    const std::string changeServer = "Đổi IP";
};
