#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "panels/combine_effect.h"
#include "panels/item_row.h"
#include "panels/panel_kind.h"
#include "panels/rank_entry.h"
#include "ui/list_drag.h"
#include "ui/listeners.h"
#include "ui/panel_base.h"
#include "world/entities.h"

class ClanEmblemPanel;
class ClientInstance;
class DragScroller;
class DrawSurface;
class InfoPopup;
class PanelListEntry;
struct ChatEntry;
struct ClanMember;
struct ItemAuto;
struct SkillTemplate;
struct TextNumRecord;
struct WorldMapMarker;

enum class InputMode;
namespace panelAction {
enum Id : int;
}
enum class PanelRole { main, second };
enum class WhichPet { first, second };
Character& petOf(ClientInstance& client, WhichPet which);

/// What the clan tab lists.
enum class ClanView { none, clans, messages, members };
/// What consigned goods are sold for.
enum class ConsignMoney { gold, gems };
enum class OfferSide { own, partner };
enum class ConsignStep { single, afterQuantity };

/// The panel that slides in beside the world and shows one kind of list. An instance has a main panel; where
/// the screen is wide enough, a second one may stand at the right edge, made anew for each view that needs
/// it.
class GamePanel : public PanelBase, public ActionListener, public TextListener {
public:
    // game_panel.cpp: kinds, placement, opening and closing
    explicit GamePanel(ClientInstance& instance, PanelRole panelRole = PanelRole::main);

    /// Makes the tabs of the kinds and the commands; once, when the canvas starts or the panel is made.
    void setUp();
    bool isMain() const { return role == PanelRole::main; }
    bool isShop() const override { return kind == PanelKind::shop; }
    int coveredWidth() const override { return isShown ? panelW : 0; }
    bool isOpenAs(PanelKind which) const { return isShown && kind == which && !slidesOut(); }
    bool isTrading() const { return isOpenAs(PanelKind::trade) && !trade.tradeDone; }
    /// Beginners have no clan: their last tab is the functions.
    bool isClanTab() const { return kind == PanelKind::main && tab == 3 && tabTitles.size() == 5; }
    TabTitles& titlesOf(PanelKind which);  ///< what the kind starts with, until something replaces it
    TabTitles& mainTabTitles() { return titlesOf(PanelKind::main); }
    void nameMainTabs(int titles) override;

    void initRememberedTabs();
    /// As every kind opens: its tab that was open last is laid out. `show` then brings a hidden panel in.
    void openKind(PanelKind newKind, PanelPlacement where = PanelPlacement::left);
    void setType(PanelKind newKind, PanelPlacement where);  ///< geometry and tabs, after `endKind`
    void show() override;
    void back() override;
    void closeNow() override;
    void forgetChoice() override {
        pending.selectCountdown = 0;
        pending.pendingChoice = nullptr;
    }
    void closeFor(std::function<void()> choice);  ///< slides out for what was chosen, which then acts
    /// Ends all that the shown kind had begun. Whatever replaces or hides it comes here: who adds something
    /// that lasts as long as a kind ends it there.
    void endKind();
    void hide() override;  ///< `endKind`, and the panel is gone
    /// What was asked for doesn't open it any more, should it still come.
    void forgetRequests() { openZonePanelOnList = false, petPanelRequested.reset(); }
    void appearAtOnce() { slideTargetX = slideX = 0; }  ///< without sliding in
    bool slidesOut() const;
    void openSecondBag();
    void resetSelection();                  ///< as a list starts: no row on touch devices, else the first
    void restoreScroll(int contentHeight);  ///< scroll limit, and the tab's last scroll within it
    void makeRoomOnTop();  ///< before a layout: what is being read further down stays where it is
    CommandPtr makeCommand(const std::string& caption, panelAction::Id action,
                           const CommandParam& param = {});
    /// Of the first tab. A row of tabs that is wider than the panel follows the open one.
    int tabsX() const;
    void showRowMenu(std::vector<CommandPtr> commands, int row);  ///< the commands stand below the row
    bool hasRowMenu() const;                                      ///< it is still open

    // panel_input.cpp: sliding, scrolling, row selection
    void frameUpdate();
    void tick();
    void slide();  ///< also under a dialog, where all else of a panel rests
    void updateInput();
    void updateInputBoxKeys();
    void updateTabs();
    void updateList();
    int rowUnderPointer() const;  ///< -1 for none
    /// By tap or key: it meant what stood in that place before the first one had changed it.
    bool isSecondStroke(int place);
    void keyScroll(int steps) override;  ///< mouse wheel
    bool isBagTab() const;
    bool isOwnGoodsTab() const;     ///< of a shop that has no room for the second panel
    int bagRowOf(int index) const;  ///< worn items have a row each, those in the bag share it in fives
    bool gridPagingBlocksTabs() const;
    void gridPageKeys();
    bool hasConsignPages() const;  ///< the tab is a part of the market that comes in pages
    void requestConsignPage(int step);

    // panel_frame.cpp: what every kind has around its content
    void paint(DrawSurface& g);
    void paintHeaderFrame(DrawSurface& g);
    void paintMoneyBar(DrawSurface& g);
    void paintTitle(DrawSurface& g);
    void startList(DrawSurface& g);       ///< clip and translation, in which row 0 lies at listY
    void paintScrollBar(DrawSurface& g);  ///< also takes back the list's translation
    bool isRowVisible(int rowY, int height) const {
        return rowY - scrollY >= listY - height && rowY - scrollY <= listY + listH;
    }

    // panel_headers.cpp: the texts of the header band
    struct BonusPercents {
        int critDamage = 0;
        int damageReduction = 0;
        int finalDamage = 0;
    };
    void paintCharacterHeader(DrawSurface& g, const CharacterPtr& character);
    void paintOwnHeader(DrawSurface& g);
    void paintStatsBlock(DrawSurface& g, int left, int top);
    void paintBagStatsHeader(DrawSurface& g);
    void paintAccountHeader(DrawSurface& g);
    void paintClanHeader(DrawSurface& g);
    void paintTradeStepsHeader(DrawSurface& g);
    void paintZoneHeader(DrawSurface& g);
    void paintMapHeader(DrawSurface& g);
    void paintChestHeader(DrawSurface& g);
    void paintShopHeader(DrawSurface& g);
    void paintPotentialHeader(DrawSurface& g);
    void setCombineInstruction(const std::string& text);  ///< of the shown panel
    void paintCombineHeader(DrawSurface& g);
    void paintPetHeader(DrawSurface& g, WhichPet which);
    void paintPetStatusHeader(DrawSurface& g, WhichPet which);
    BonusPercents bonusPercents() const;

    // item_popup.cpp: the popup that describes an item, frames and glow of item rows
    void buildItemPopup(const ItemPtr& item);
    int itemPowerDelta(const Item* item) const;  ///< against the worn item of the same type
    void popupAddWrapped(InfoPopup& popup, const std::string& text);
    void paintPanelPopup(DrawSurface& g);
    void paintItemStarsFrame(DrawSurface& g, int optionId, int x, int y, int height);
    void paintItemGlow(DrawSurface& g, int optionId, int optionValue, int x, int y, int width, int height);
    bool isSelectedItemAuto(const ItemAuto& entry) const;

    // bag_view.cpp: equipment and bag
    void openBagRight();
    void layoutBag();
    void fitBag();  ///< rows and scroll limit, as the bag is now
    void paintBagList(DrawSurface& g);
    ItemPtr ownItemInRow(int row) const;  ///< worn ones first, then the bag
    void selectBagItem();
    void confirmUseItem(int mode, const std::string& question, int where, int index);
    void confirmSell(int mode, const std::string& question, int index);

    // shop_view.cpp: shops and the consignment market
    void openShop(int mode);
    void openSpecialShop();
    void layoutShop();
    void layoutSpecialShop();
    void paintShop(DrawSurface& g);
    void selectShopItem();

    // chest_view.cpp: the storage chest
    void openChest();
    void layoutChest();
    void fitChestPage();  ///< pages, rows and scroll limit, as the chest is now
    int chestSlotOf(int row) const;
    void paintChest(DrawSurface& g);
    void selectChestItem();
    void selectChestPage(int slotCount);

    // option_list.cpp: rows and tabs that the server sends
    void openOptionList();
    void layoutOptionList();
    void paintOptionList(DrawSurface& g);
    void selectOption();

    // panel_actions.cpp: what the commands of menus and dialogs do
    void perform(int actionId, const CommandParam& param = {}) override;
    void offerForTrade(const ItemPtr& item, int quantity);  ///< 0: a single item

    // panel_text_input.cpp: the panel's text prompt, told apart by its title
    void submit(const std::string& text, const std::string& tag) override;
    TextPrompt& ownPrompt();  ///< made when first needed
    void openPrompt(const std::string& title, const std::string& hint, InputMode mode, int maxLength = 0);
    void askConsignment(bool forGems);  ///< a stack's quantity, or the price of a single item
    void askConsignPrice();             ///< after the quantity
    bool pendingGoldPrice() const { return pending.pendingPrice == ConsignMoney::gold; }
    bool pendingGemPrice() const { return pending.pendingPrice == ConsignMoney::gems; }
    void confirmGemConsign(ConsignStep step);

    // quest_tab.cpp: the main panel and its quests
    void openMainPanel() override;
    void selectMainTab();
    void updateQuestTab();
    void paintQuestTab(DrawSurface& g);

    // world_map_view.cpp: the map of the planet
    void openWorldMap();
    void prepareWorldMap();
    void updateWorldMap();
    void paintWorldMap(DrawSurface& g);
    void selectWorldMap();
    const WorldMapMarker* currentMapMarker() const;

    // clan_tab.cpp: clan search, messages and members
    void layoutClanTab();
    void refreshClanTab();
    void paintClanTab(DrawSurface& g);
    void clanTabPointer();      ///< which buttons the selected row offers to the keys
    void clanSubListPointer();  ///< the button under the pointer
    void updateClanTab();
    void selectClanRow();
    std::shared_ptr<TextNumRecord> selectedClanRecord() const;
    std::shared_ptr<ClanMember> selectedMemberRecord() const;
    std::shared_ptr<PanelListEntry> selectedMessageRecord() const;
    std::optional<int> clanEntryIn(int row) const;  ///< id of the clan, message or member there
    void followClanEntry(int id);                   ///< the rows have moved
    void showClanInfo(const TextNumRecord& clanRecord);
    bool clanListView() const { return clanTab.clanView == ClanView::clans; }
    bool messagesView() const { return clanTab.clanView == ClanView::messages; }
    bool membersView() const { return clanTab.clanView == ClanView::members; }
    void showMemberInfo(const ClanMember& member);
    void showMessageInfo(const PanelListEntry& message);
    void promptClanSearch();
    void promptClanChat();
    void promptClanCreate();
    void promptClanSlogan();
    void openClanIconChooser();

    // skills_tab.cpp: potential, intrinsic and skills
    void layoutSkills();
    void paintSkillsTab(DrawSurface& g);
    void selectSkillsRow();
    void showSkillInfo(const SkillTemplate& skillTemplate, const SkillPtr& ownSkill,
                       const SkillPtr& shownLevel);
    void showPotentialInfo(int row, bool secondCharacter);

    // functions_tab.cpp: the list that leads to everything else
    void layoutFunctions();
    void paintFunctions(DrawSurface& g);
    void selectFunction();
    void openPanelInput();  ///< asks for a line of world chat, which has its price
    void openCollection();
    void requestPet1();
    void requestPet2();

    // zone_list.cpp: the zones of the map
    void openZoneList() override;
    void layoutZoneList();
    void paintZoneList(DrawSurface& g);
    void selectZone();

    // achievements.cpp: tasks with a reward
    void openAchievements();
    void paintAchievements(DrawSurface& g);
    void claimAchievement();

    // disciple_view.cpp: a disciple's equipment, skills and commands
    void openPetPanel();
    void openPet2Panel();
    void layoutPetEquipment(WhichPet which);
    void layoutPetCommands();
    void layoutAutoReviveList();
    void paintPetEquipment(DrawSurface& g, WhichPet which);
    void paintPetCommands(DrawSurface& g);
    void selectPetEquipment();
    void selectPet2Equipment();
    void selectPetCommand();

    // combine_view.cpp: items to combine
    void openCombine();
    void layoutCombine();
    void updateCombine();
    void paintCombine(DrawSurface& g);
    void selectCombineItem();
    void clearCombineList();
    void sendCombine();  ///< asks for the list to be combined

    // combine_effect.cpp: how the combination ended
    void startCombineEffect(int effectKind);
    void tickCombineEffect();
    void placeCombineIcons();
    void combineNpcSay(int npcTemplateId, const std::string& text);
    void paintCombineEffect(DrawSurface& g);
    void paintCombineScene(DrawSurface& g);

    // trade_view.cpp: an exchange with another player
    void openTrade(const CharacterPtr& partner);
    void layoutTradeList(OfferSide side);
    void updateTrade();
    void paintTradeList(DrawSurface& g, OfferSide side);
    void selectTradeItem();
    void askTradeMoney();
    void askTradeQuantity();

    // social_lists.cpp: friends, enemies, commands for another player
    void openPlayerCommands(const CharacterPtr& character) override;
    void openFriends();
    void openEnemies();
    void layoutPlayerCommands() override;
    void layoutFriends();
    void layoutEnemies();
    void selectFriend();
    void selectEnemy();
    void showPlayerPopup(const ChatEntry& entry);
    void paintPlayerCommands(DrawSurface& g);
    void paintFriends(DrawSurface& g);
    void paintEnemies(DrawSurface& g);

    // message_list.cpp: what players have said
    void addMessage(const std::shared_ptr<ChatEntry>& entry) override;  ///< on top; keeps 20
    void openMessages() override;
    void layoutMessages();
    void selectMessage();
    void showMessagePopup(const ChatEntry& entry);
    void paintMessages(DrawSurface& g);

    // ranking_list.cpp: the best players
    void openTopList(int mode);
    void layoutTopList();
    void selectTopEntry();
    void showRankEntryPopup(const RankEntry& entry);
    void paintTopList(DrawSurface& g);

    // notice_list.cpp: notices and help
    void openNotices();
    void selectNotice();
    void openNoticeText();
    void paintNotices(DrawSurface& g);
    void paintNoticeText(DrawSurface& g);

    // pick_list.cpp: where a capsule can carry the player
    void openPickList();
    void layoutPickList();
    void paintPickList(DrawSurface& g);

    // flag_list.cpp: flags that tell friend from foe
    void openFlagList();
    void layoutFlagList();
    void paintFlagList(DrawSurface& g);
    void selectFlag();

    // settings_list.cpp: the client's settings, and the automation's switches
    void layoutSettings();
    void paintSettings(DrawSurface& g);
    void selectSetting();
    void layoutSingleList();
    void paintSingleList(DrawSurface& g);
    void selectSingleList();

    // account_list.cpp: protection code, friends, enemies, messages, gems
    void layoutAccountList();
    void paintAccountList(DrawSurface& g);
    void selectAccountEntry();

    // player_info.cpp: the player's own values
    void showPlayerInfo();

    // list_rows.cpp
    void paintTextLines(DrawSurface& g);  ///< of an open notice or the player's values

    ClientInstance& client;
    const PanelRole role;

    // place and slide
    bool closing = false;  ///< slides out
    int showGuard = 0;     ///< steps in which `back` does nothing
    PanelPlacement placement = PanelPlacement::left;
    int panelX = 0;
    int panelY = 0;
    int panelW = 0;
    int panelH = 0;
    int listX = 0;
    int listY = 0;
    int listW = 0;
    int listH = 0;
    int slideTargetX = 0;
    int slideX = 0;  ///< everything is painted shifted left by it
    int slideSpeedX = 0;
    int slideFracX = 0;

    // kind and tabs
    PanelKind kind = PanelKind::main;
    std::optional<PanelKind> firstKind;  ///< was opened from the world, and leads back there
    int tab = 0;
    TabTitles tabTitles;  ///< of the current kind
    std::array<TabTitles, panelKindCount> kindTabTitles;
    std::array<int, panelKindCount> rememberedTab{};  ///< -1 none
    int tabW = 0;
    int hoverTab = -1;
    std::vector<int> tabSelectedRow;
    std::vector<int> tabScrollY;

    // rows
    int rowCount = 0;
    int rowH = listRowHeight;
    int selectedRow = -1;
    int selectedButton = -1;   ///< inside the selected row
    bool isRowTapped = false;  ///< else a key chose it
    struct Stroke {
        int place = -1;
        std::int64_t at = 0;
    } firstStroke;  ///< on what means something else after it
    int scrollTargetY = 0;
    int scrollY = 0;
    int scrollFracY = 0;
    int scrollMaxY = 0;
    int gridPage = 0;
    int gridPageCount = 0;  ///< 0 for a list without pages
    struct Drag : ListDrag {
        bool released = false;  ///< since the last press
    } drag;
    std::shared_ptr<DragScroller> dragScroller;

    // commands, overlays and what waits for its moment
    CommandPtr selectCommand;
    CommandPtr rowMenu;  ///< the first command of the last row's menu
    std::shared_ptr<ClanEmblemPanel> clanIconChooser;
    bool inputEnabled = true;      ///< of the main panel; false while the combine result shows
    bool rowActionsShown = false;  ///< the selected row has buttons of its own, which take the tabs' keys
    struct Pending {
        int selectCountdown = 0;                   ///< at its end the selected row acts
        std::function<void()> pendingChoice;       ///< acts when the panel has slid out
        std::optional<ConsignMoney> pendingPrice;  ///< its prompt follows the quantity prompt
        int promptDelay = 0;
    } pending;

    // the popup over the list
    ItemPtr selectedItem;
    struct PopupPicture {
        int popupIconId = -1;
        std::optional<std::array<int, 3>> popupPartIds;  ///< head, body, leg
        CharacterPtr popupCharacter;
    } popupPicture;

    struct Shop {
        int shopMode = -1;  ///< 2 is the consignment market, -1 no shop
        TabTitles shopTabTitles;
        std::vector<int> consignPageCount;  ///< by tab, as the next
        std::vector<int> consignPage;
    } shop;

    bool chestExtraCommands = false;

    struct QuestTab {
        int scrollY = 0;
        bool mapButtonHot = false;
    } quest;

    /// Scroll places belong to the picture; markers and the cursor stand in panel coordinates.
    struct WorldMapView {
        int scrollX = 0;
        int scrollY = 0;
        int scrollMaxX = 0;
        int scrollMaxY = 0;
        int dragOriginX = 0;
        int dragOriginY = 0;
        bool dragActive = false;
        int tapX = 0;
        int tapY = 0;
        int currentMarkerX = 0;
        int currentMarkerY = 0;
        int cursorX = 0;
        int cursorY = 0;
    } worldMap;

    // What is known of a player's clan and company outlasts the panel and ends with the login.
    struct ClanTab {
        ClanView clanView = ClanView::none;
        std::vector<std::shared_ptr<TextNumRecord>> foundClans;
        std::vector<std::shared_ptr<ClanMember>> ownMembers;
        /// None: the own clan's are shown.
        std::optional<std::vector<std::shared_ptr<ClanMember>>> viewedMembers;
        std::shared_ptr<TextNumRecord> viewedClan;
        std::shared_ptr<PanelListEntry> selectedMessage;
        std::shared_ptr<ClanMember> selectedMember;
        std::string clanListTitle;
        std::string statusText;  ///< over an empty list
    } clanTab;

    struct People {
        CharacterPtr chatPartner;  ///< whom the chat prompt writes to; the lists may change meanwhile
        std::vector<std::shared_ptr<ChatEntry>> friendList;
        std::vector<std::shared_ptr<ChatEntry>> enemyList;
        std::vector<std::shared_ptr<ChatEntry>> messageList;  ///< newest first
    } people;

    struct Ranking {
        std::vector<RankEntryPtr> rankingList;
        std::string rankingTitle;
        bool pickAsksServer = false;
        bool hideRankNumbers = false;
    } ranking;

    // pets
    std::optional<WhichPet> petPanelRequested;  ///< the user waits for its information
    std::vector<std::string> petCommandNames = {"Đi theo", "Bảo vệ",  "Tấn công",
                                                "Về nhà",  "Hợp thể", "Hợp thể vĩnh viễn"};

    // combine
    std::vector<ItemPtr> combineList;  ///< the bag's own items
    std::vector<std::string> combineListHint;
    std::vector<std::string> combineInstructionLines;
    const GameFont* combineInstructionFont = nullptr;
    bool combineButtonPressed = false;
    CombineEffect combineEffect;

    struct Trade {
        std::vector<ItemPtr> tradeOffer;  ///< copies made for the offer
        std::vector<ItemPtr> tradePartnerOffer;
        std::int64_t tradeMoney = 0;
        std::int64_t tradePartnerMoney = 0;
        bool tradeLocked = false;
        bool tradePartnerLocked = false;
        bool tradeDone = false;  ///< the player has agreed, or has already given it up
    } trade;

    // notices, pick list and flags
    int openNoticeIndex = 0;
    std::vector<std::string> pickListLines;
    std::vector<std::string> pickListDetails;
    std::vector<ItemPtr> flagList;
};
