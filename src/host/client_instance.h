#pragma once

#include <cstdint>
#include <exception>
#include <memory>

class App;
namespace platform {
class Platform;
}

// base
class GameSound;
class Logger;
class MathUtil;
class RandomGen;
class RecordStore;
class ResourceOpener;
class SystemUtil;
// gfx
class DrawSurface;
class FontSet;
class GameDisplay;
class GuiScale;
class ImageRequests;
class ImageSourceLists;
class PaintHelper;
class SmallImageSource;
class StoredImageCache;
class TextTable;
class TexturePages;
// host
class Backdrop;
class CanvasController;
class KeyMap;
class Main;
class Menu;
class SessionSettings;
// net, protocol
class MessageController2;
class MessageDispatcher;
class RequestSender;
class ServerConnection;
// world
class AircraftList;
class BgImageCache;
class CharacterShared;
class DrawableEffectLists;
class EffectAnimationList;
class EffectTemplateCache;
class GameData;
class IdRecordTables;
class ItemTemplates;
class MapAmbience;
class MapBackground;
class MonsterCaptcha;
class MonsterTemplates;
class ParticleScreen;
class SkillEffectLists;
class SkillRegistry;
// ui
class DelayedAction;
class Dialog;
class InfoPopups;
class InputDialog;
class MapPopups;
class Marquee;
class NoticeController;
class ScreenShared;
class TextFieldShared;
class TextPrompt;
class TopHint;
// screens
class AnalogPad;
class BuyQuantityDialog;
class CardTopUpScreen;
class CreateCharScreen;
class LoginFormScreen;
class LuckyWheelScreen;
class RadarScreen;
class RegisterScreen;
class SelectCharScreen;
class ServerGridScreen;
class ServerList;
class SplashScreen;
class StartMenuScreen;
class TaskHint;
class TravelScreen;
class WorldScreen;
// panels
class GamePanel;
class PanelEntryList;
class PanelStatics;
// automation
class AccountManager;
class AddOnButtons;
class AutoFeatures;
class AutoKillPick;
class AutomationLoop;
class BagItemHelper;
class InputPrompt;
class MapGraph;
class MapShift;
class MassKillSettings;
class ModActionListener;
class ModHelper;
class ModHud;
class ModImages;
class ModMenu;
class ModSettings;
class TravelController;
class XmapHooks;

enum class InstanceRole { primary, secondary };

/// One running game client: owns every component for its whole life. Two of them can live side by side.
class ClientInstance {
public:
    ClientInstance(App& app, InstanceRole role);
    ~ClientInstance();
    ClientInstance(const ClientInstance&) = delete;
    ClientInstance& operator=(const ClientInstance&) = delete;

    std::int64_t now() const;  ///< ms of the app's clock
    /// Logs what the step throws and goes on. False when it threw.
    template <class Step>
    bool guard(const char* tag, Step&& step) {
        try {
            step();
            return true;
        } catch (const std::exception& failure) {
            logFailure(tag, failure);
            return false;
        }
    }
    bool isPrimary() const { return role == InstanceRole::primary; }
    bool isActive() const;  ///< paints, sounds and takes input
    platform::Platform& platform() const;

    App& app;
    const InstanceRole role;

    std::unique_ptr<Logger> logger;
    std::unique_ptr<RandomGen> random;
    std::unique_ptr<MathUtil> math;
    std::unique_ptr<RecordStore> records;
    std::unique_ptr<ResourceOpener> resources;
    std::unique_ptr<SystemUtil> system;
    std::unique_ptr<GameSound> sound;

    std::unique_ptr<GuiScale> guiScale;
    std::unique_ptr<GameDisplay> display;
    std::unique_ptr<TexturePages> texturePages;
    std::unique_ptr<DrawSurface> surface;
    std::unique_ptr<ImageRequests> imageRequests;
    std::unique_ptr<FontSet> fonts;
    std::unique_ptr<TextTable> texts;
    std::unique_ptr<SmallImageSource> smallImages;
    std::unique_ptr<ImageSourceLists> imageSources;
    std::unique_ptr<PaintHelper> paintHelper;
    std::unique_ptr<StoredImageCache> storedImages;

    std::unique_ptr<ServerConnection> mainSession;
    std::unique_ptr<ServerConnection> secondSession;
    std::unique_ptr<RequestSender> requests;
    std::unique_ptr<MessageController2> controller2;
    std::unique_ptr<MessageDispatcher> dispatcher;

    std::unique_ptr<GameData> gameData;
    std::unique_ptr<ItemTemplates> itemTemplates;
    std::unique_ptr<MonsterTemplates> monsterTemplates;
    std::unique_ptr<SkillRegistry> skillRegistry;
    std::unique_ptr<IdRecordTables> idRecords;
    std::unique_ptr<CharacterShared> characterShared;
    std::unique_ptr<MonsterCaptcha> monsterCaptcha;
    std::unique_ptr<MapBackground> map;
    std::unique_ptr<BgImageCache> bgImages;
    std::unique_ptr<MapAmbience> ambience;
    std::unique_ptr<EffectTemplateCache> effectTemplates;
    std::unique_ptr<EffectAnimationList> effectAnimations;
    std::unique_ptr<DrawableEffectLists> drawableEffects;
    std::unique_ptr<SkillEffectLists> skillEffects;
    std::unique_ptr<ParticleScreen> particles;
    std::unique_ptr<AircraftList> aircraft;

    std::unique_ptr<ScreenShared> screenShared;
    std::unique_ptr<TextFieldShared> textFieldShared;
    std::unique_ptr<Dialog> messageDialog;
    std::unique_ptr<InputDialog> infoDialog;
    std::unique_ptr<TopHint> topHint;
    std::unique_ptr<DelayedAction> delayedAction;
    std::unique_ptr<TextPrompt> textPrompt;
    std::unique_ptr<InfoPopups> infoPopups;
    std::unique_ptr<MapPopups> mapPopups;
    std::unique_ptr<Marquee> marquee;
    std::unique_ptr<NoticeController> noticeMain;
    std::unique_ptr<NoticeController> noticeSecond;
    std::unique_ptr<NoticeController> bagNotice;

    std::unique_ptr<ServerList> serverList;
    std::unique_ptr<SplashScreen> splashScreen;
    std::unique_ptr<StartMenuScreen> startMenuScreen;
    std::unique_ptr<ServerGridScreen> serverGridScreen;
    std::unique_ptr<LoginFormScreen> loginScreen;
    std::unique_ptr<RegisterScreen> registerScreen;
    std::unique_ptr<SelectCharScreen> selectCharScreen;
    std::unique_ptr<CreateCharScreen> createCharScreen;
    std::unique_ptr<CardTopUpScreen> cardTopUpScreen;
    std::unique_ptr<BuyQuantityDialog> buyQuantityDialog;
    std::unique_ptr<WorldScreen> world;
    std::unique_ptr<TaskHint> taskHint;
    std::unique_ptr<AnalogPad> analogPad;
    std::unique_ptr<RadarScreen> radarScreen;
    std::unique_ptr<LuckyWheelScreen> luckyWheelScreen;
    std::unique_ptr<TravelScreen> travelScreen;

    std::unique_ptr<PanelStatics> panelStatics;
    std::unique_ptr<PanelEntryList> clanMessages;
    std::unique_ptr<GamePanel> panel;
    std::unique_ptr<GamePanel> panel2;  ///< none while only one panel is open

    std::unique_ptr<ModSettings> modSettings;
    std::unique_ptr<ModActionListener> modActions;
    std::unique_ptr<ModMenu> modMenu;
    std::unique_ptr<ModImages> modImages;
    std::unique_ptr<ModHud> modHud;
    std::unique_ptr<ModHelper> modHelper;
    std::unique_ptr<BagItemHelper> bagItems;
    std::unique_ptr<AddOnButtons> addOnButtons;
    std::unique_ptr<AccountManager> accounts;
    std::unique_ptr<InputPrompt> inputPrompt;
    std::unique_ptr<AutomationLoop> automationLoop;
    std::unique_ptr<AutoFeatures> autoFeatures;
    std::unique_ptr<MassKillSettings> massKill;
    std::unique_ptr<AutoKillPick> autoKillPick;
    std::unique_ptr<MapGraph> mapGraph;
    std::unique_ptr<XmapHooks> xmapHooks;
    std::unique_ptr<TravelController> travel;
    std::unique_ptr<MapShift> mapShift;

    std::unique_ptr<Backdrop> backdrop;
    std::unique_ptr<KeyMap> keyMap;
    std::unique_ptr<Menu> menu;
    std::unique_ptr<CanvasController> canvas;
    std::unique_ptr<SessionSettings> settings;
    std::unique_ptr<Main> main;

private:
    void logFailure(const char* tag, const std::exception& failure);
};
