#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/byte_conv.h"
#include "gfx/hud_images.h"
#include "ui/drag_scroller.h"
#include "ui/listeners.h"
#include "ui/world_base.h"
#include "world/entities.h"
#include "world/focusable.h"

class ByteReader;
struct FlagImage;
struct SkillTemplate;

/// Codes of the world screen's own controls, beside those of pressedKey.
namespace hudButton {
inline constexpr int menu = 1;
inline constexpr int fire = 5;
inline constexpr int bean = 10;
inline constexpr int focus = 13;
inline constexpr int chat = 15;
inline constexpr int playerMenu = 20;
inline constexpr int nothingHovered = 255;
}  // namespace hudButton

struct ScreenPoint {
    int x = 0;
    int y = 0;
};

/// The skill slots on the screen. Slot i lies at (x + slotX[i], slotY[i]).
struct SkillBar {
    bool shown = false;
    int x = 0;  ///< below 0: parked outside the screen, to be laid out again
    int y = 0;
    int slotSize = 0;
    std::vector<int> slotX;
    std::vector<int> slotY;
    int slotsUsed = 0;
    int selectedSlot = -1;
    int pressedSlot = -1;
};

/// The server's announcements that run along the bottom edge.
struct Ticker {
    std::vector<std::string> texts;
    bool on = false;
    int x = 0;
    int width = 0;      ///< of the first text
    bool shown = true;  ///< the player's setting
};

struct SpinDigit {
    int target = 0;
    int shown = 0;
    int delay = 0;  ///< steps a change, -1 when stopped
    int tick = 0;
    int extra = 0;
};

/// The lucky number whose digits roll to a stop one after the other.
struct NumberSpin {
    std::vector<SpinDigit> digits;
    int index = 0;  ///< the digit that slows down now
    int life = 0;   ///< 0: no spin
    std::string result;
    std::string text;
    std::vector<std::string> textLines;
    std::int64_t secondStart = 0;
    int seconds = 0;
};

/// Dragging the view.
struct ViewPan {
    bool active = false;
    bool moving = false;
    int lastX = 0;
    int lastY = 0;
    int startX = 0;
    int startY = 0;
};

struct InfoBox {
    int x = 0;
    int y = 0;
    int width = 140;
    int height = 160;
};

/// A zone of the current map in the zone list.
struct ZoneRow {
    int id = 0;
    int state = 0;
    int players = 0;
    int capacity = 0;
    std::string topNameA;
    int topRankA = 0;
    std::string topNameB;
    int topRankB = 0;
};

/// The screen on which the game is played. It carries out what worldAction names.
class WorldScreen : public WorldBase {
public:
    static constexpr int skillSlotCount = 10;
    static constexpr std::int64_t hpBarWidth = 66;
    static constexpr int mpBarWidth = 59;
    static constexpr int spBarWidth = 61;
    static constexpr int nameColumnWidth = 84;
    static constexpr std::array<int, 4> shakeDx = {1, -1, 1, -1};
    static constexpr std::array<int, 4> shakeDy = {1, -1, -1, 1};

    using SkillSlots = std::array<SkillPtr, skillSlotCount>;

    explicit WorldScreen(ClientInstance& instance);

    // world_screen.cpp: life cycle, pictures
    void loadHudImages();
    void makeScreen();         ///< soft keys and the other fields that start afresh with each login
    void releaseGameScreen();  ///< back at the login screen: forgets them and makes them again
    void switchToMe() override;
    bool isWorld() const override { return true; }
    bool isInGame() const override { return true; }
    bool takesDigits() const override;
    bool showsNotices() const override { return true; }
    NpcPtr npcInFocus() const override;
    void endEffects() override;
    void forgetPress() override;
    bool isSceneStarting() const override;
    bool isSummonViewHeld() const override;
    void resetCommands();
    void offerRevival();  ///< when the player lies dead
    void onFallen() override;
    void endRevival() override;
    void offerMenu(bool offered) override;
    void endLoading() override;
    void clearWorld();  ///< lets everybody on the map go
    void loadSpecialPictures();
    void paintProgressBar(DrawSurface& g, const BarPieces& pieces, float x, float y, int width,
                          float fillWidth);
    void clearCreationFlag();
    bool isMapId53To62() const;
    bool isMapIdAbove62() const;
    bool showNpcMenu(const std::vector<std::string>& texts, const NpcPtr& npc);

    // world_screen_layout.cpp: metrics, camera, places of the touch controls
    void updateCamera();
    void initLayout(int startX, int startY);  ///< (-1, -1): the camera starts at the player
    void layoutSkillButtons();
    void layoutAnalogButtons();

    // world_screen_skills.cpp: skill slots, choice of the current skill
    void loadScreenSkills(const Bytes& templateIds);  ///< empty: the defaults
    void loadKeySkills(const Bytes& templateIds);
    void loadCurrentSkill(const Bytes& templateIds);
    void loadDefaultScreenSkills();
    void loadDefaultKeySkills();
    void sendScreenSkills();
    void sendKeySkills();
    void showKeySlotMenu(const SkillTemplate& skillTemplate);
    void showSkillBarSlotMenu(const SkillTemplate& skillTemplate);
    void chooseSkill(const SkillPtr& skill);
    void chooseSkillAndFire(const SkillPtr& skill);
    void sortSkillsById();

    // world_screen_update.cpp: the step
    void update() override;
    void autoFightStep();
    void updateNumberSpin();
    void updateTapMarker();
    void updateTicker();
    void purgeImageCache();
    bool isAutoMode() const { return false; }  ///< no mode of this screen takes the input for itself
    void showYesNoPanel(const std::string& text, int first, int second);

    // world_screen_keys.cpp: keys, movement, fire
    void updateKey() override;
    void keyPress(int key) override;
    void updateAutoFire();
    void eatBean();
    void doFire(bool forceAttack);  ///< forceAttack: never uses a map exit
    void jumpWithSpeed(int dx);
    void typeCaptcha(const std::string& character);

    // world_screen_touch.cpp: on-screen controls, dragging the view, timing of taps
    bool isTouchBlocked() const;
    void updateTouchControls();
    void updateAnalogButtons();
    void updateHover();
    void updateCaptchaKeys();
    void updateDragPan();
    void updateWorldTap();
    std::int64_t longestDoubleTapMs() const;

    // world_screen_focus.cpp: what fire does with the focus
    bool actOnFocus();  ///< true: fire the current skill now
    void goToFocusItem();
    void confirmSpecialPickUp();
    bool isBlockedAbove(const Focusable* target);
    bool checkSkillUsable();  ///< tells the player why not
    bool isSkillUsable() const;
    void pressSkill(const SkillPtr& skill);
    void buildPlayerCommands();

    // world_screen_tap.cpp: what lies under a tap, walking there
    bool onTap();
    void onTapSettled();
    bool onDoubleTap();  ///< false: there is nothing to act on
    FocusablePtr objectAt(int worldX, int worldY) const;
    void moveToPoint(int worldX, int worldY);
    void focusAndFire(const FocusablePtr& target);
    bool hitMapPopup(int worldX, int worldY);
    bool isSpeechAt(int x, int y) const;  ///< on the screen, where it covers the lists of the automation
    bool hitNoticeBox(int worldX, int worldY);
    void showFocusMarker(const Focusable* target);
    bool isCaptchaKeyRowTouched() const;

    // world_screen_paint.cpp: the layers of the world
    void paint(DrawSurface& g) override;

    // world_screen_overlays.cpp: pieces of the frame that belong to no object of the map
    void paintDrawableEffects(DrawSurface& g);
    void paintDarkSky(DrawSurface& g);
    void paintClientBackground(DrawSurface& g);
    void paintTaskArrow(DrawSurface& g);
    void paintEdgeArrow(DrawSurface& g, int dx, int dy);  ///< at the screen's edge, toward a far point
    void paintExpBar(DrawSurface& g);
    void paintChatButton(DrawSurface& g);
    void paintTickerLine(DrawSurface& g);
    void paintNumberSpin(DrawSurface& g);
    void paintBattleBar(DrawSurface& g, int centreX, int top, int width);

    // world_screen_hud.cpp: info box, touch controls, countdown of the arena
    void resetToScreen(DrawSurface& g);
    void paintTopInfo(DrawSurface& g);
    void paintInfoBox(DrawSurface& g, const Character& character);
    void paintMirroredBars(DrawSurface& g, const Character& character);
    void paintCompactInfo(DrawSurface& g, int x, int y, const Character& character);
    bool isCovered() const;  ///< by a dialog, a popup, a menu or another screen
    void paintTouchControls(DrawSurface& g);
    void paintActionButtons(DrawSurface& g);
    void paintCaptchaKeys(DrawSurface& g);
    bool isBattleZoneWaiting() const;
    bool isNarrowScreen() const;
    void startArenaCountdown();

    // world_screen_notices.cpp: ticker, number spin, notices
    void setInfoBoxSize(int width, int height);
    void refreshWaterImages();
    void addTickerText(const std::string& source);
    void startNumberSpin(const std::string& number, const std::string& result);
    void setSpinText(const std::string& text);
    void showNoticePopup(const std::string& text);
    void paintLifeRows(DrawSurface& g, int count, int leftMarks, int leftX, int rightMarks, int rightX,
                       int y);

    // world_screen_actions.cpp: text prompts, what worldAction names, questions
    void perform(int actionId, const CommandParam& param = {}) override;
    void submit(const std::string& text, const std::string& tag) override;
    void openGameMenu();
    void showReviveMenu();
    void showInviteQuestion(int charId, int otherId, const std::string& text, int kind);
    void showTradeQuestion(int charId);
    void readZoneList(ByteReader& in);
    void setCharAction(int charId, int flag);

    std::vector<ZoneRow> zones;
    std::vector<std::shared_ptr<FlagImage>> pairList;  ///< pictures of the flags that characters show
    CharacterPtr mapEntryPlayer;                       ///< the player object when the map was loaded

    // View.
    bool worldShown = true;       ///< false while the other instance has the window
    bool worldShownOnce = false;  ///< the player has been in a map since the program started

    // Controls.
    CommandPtr menuCommand;
    CommandPtr reviveCommand;
    ScreenPoint chatButton;
    ScreenPoint fireButton;
    ScreenPoint focusButton;
    ScreenPoint beanButton;
    int rightColumnY = 0;
    bool analogMode = false;
    ViewPan pan;
    DragScroller touchScroller;
    int focusMarkerCooldown = 0;
    int noticePressTicks = 0;  ///< until a tap on a player's chat line opens the messages
    bool avatarFlare = false;
    int avatarFlareFrames = 0;

    // Skills and fighting.
    SkillBar skillBar;
    struct Skills {
        SkillSlots screenSkills;
        SkillSlots keySkills;  ///< the ones that are shown and fired
        SkillPtr lastChosenSkill;
    } skills;
    std::int64_t lastFirePress = 0;
    bool firePressCounted = false;  ///< the press that still waits is no second one
    int hotKey = 0;                 ///< typed, and not yet taken
    int assistCooldown = 0;         ///< steps before the next talk to an NPC
    std::int64_t beanUseTime = 0;
    int arenaSeconds = 0;
    std::int64_t arenaTickTime = 0;

    // Texts and notices.
    Ticker ticker;
    NumberSpin spin;
    InfoBox infoBox;
    bool clanNotice = false;  ///< an unread message of the clan

    // Exchange with the server.
    int eventBarPercent = 0;  ///< 100 hides the bar
    int bossBarValue = 0;     ///< of 50; 0 hides the bar

private:
    // world_screen_layout.cpp
    void keepCameraInMap();
    void updateTileWindow();

    // world_screen_update.cpp
    void takeFocusKeys();
    void reportMoveTime();
    void parkSkillBar();
    void updateMapEntryPlayer();
    void updateBars();
    void updateCountdowns();
    MonsterPtr findAutoFightTarget() const;
    SkillPtr chooseAutoFightSkill() const;

    // world_screen_keys.cpp
    void readKeys();
    bool isTyping() const;
    void runSoftKeys();
    void answerByKey();
    void takeTypedKey(int typed);
    void openChat();
    void fireSelectedSkill();

    // world_screen_touch.cpp: each takes a tap on its controls
    bool takeButtonTap();
    void takeSkillTap();
    void releaseStick();
    void dragCamera(int dx, int dy);
};
