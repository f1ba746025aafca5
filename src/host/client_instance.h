/*
 * Declares the object that ties one client together: it owns the components, and each reaches the
 * others through its public members. Two instances can share one App, which supplies clock and
 * platform and knows which of them is active. State that belongs to one client therefore lives in
 * a component here and not in a global, or the two would mix. Steps that may fail run through
 * guard, so that one failure does not stop the rest.
 */
#pragma once

#include <cstdint>
#include <exception>

#include "base/owned.h"

// Names are enough here, because the class holds its components through Owned and the App by
// reference. Code that calls a component includes that component's header itself, and a change in
// one does not rebuild all users of this file.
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
class StepClock;
class SystemUtil;
// net
class MessageHold;
class ServerConnection;
// requests
class Awaited;
class RequestSender;
// gfx
class DrawSurface;
class FontSet;
class GameDisplay;
class GuiScale;
class HudImages;
class ImageRequests;
class ImageSourceLists;
class ModImages;
class PictureFiles;
class PictureUnpacker;
class SmallImageSource;
class StoredImageCache;
class TextTable;
class TexturePages;
// ui
class AutomationBase;
class Controls;
class Dialog;
class Dialogs;
class InfoPopups;
class InputDialog;
class KeyMap;
class Layers;
class Marquee;
class Menu;
class PaintHelper;
class RunningNotice;
class ScreenShared;
class TextFieldShared;
class TextPrompt;
class TopHint;
// world
class AircraftList;
class Backdrop;
class BgImageCache;
class DrawableEffectLists;
class EffectAnimationList;
class EffectTemplateCache;
class FlyingTexts;
class GameData;
class IdRecordTables;
class ItemTemplates;
class MapAmbience;
class MapBackground;
class MapPopups;
class MonsterCaptcha;
class MonsterTemplates;
class NoticeController;
class ParticleScreen;
class Players;
class Scene;
class SkillEffectLists;
class SkillRegistry;
class SkyEvents;
// session
class AccountManager;
class Login;
class Logout;
class MapChange;
class ResourceDownload;
class ServerLink;
class ServerList;
class SessionSettings;
class Waiting;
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
class SplashScreen;
class StartMenuScreen;
class TravelScreen;
class WorldScreen;
// panels
class GamePanel;
class PanelEntryList;
class PanelShared;
class SettingsActions;
class TaskHint;
// automation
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
class ModMenu;
class ModSettings;
class TravelController;
class XmapHooks;
// messages
class MessageController2;
class MessageDispatcher;
// host
class CanvasController;
class Main;

// Given at construction and never changed. It does not say who is active: the secondary instance
// may be active while the primary is not.
enum class InstanceRole { primary, secondary };

/// One running game client: owns every component for its whole life. Two of them can live side by side.
class ClientInstance {
public:
    ClientInstance(App& app, InstanceRole role);
    ~ClientInstance();
    // The components keep a reference to this very instance, so a copy would hold parts that point
    // to the original. With copying deleted there is no implicit move either, and the address
    // stays the same for life.
    ClientInstance(const ClientInstance&) = delete;
    ClientInstance& operator=(const ClientInstance&) = delete;

    std::int64_t now() const;  ///< ms of the app's clock
    /// For how long an answer is awaited: what came while the machine slept is read only after it.
    std::int64_t awakeMs() const;
    /// Logs what the step throws and goes on. False when it threw.
    template <class Step>
    bool guard(const char* tag, Step&& step) {
        // Catches std::exception and what derives from it; anything else passes through. What the
        // step changed before it threw stays changed.
        try {
            step();
            return true;
        } catch (const std::exception& failure) {
            // For a StartFailure this call throws again, so guard then returns nothing and the
            // caller is left as well.
            logFailure(tag, failure);
            return false;
        }
    }
    bool isPrimary() const { return role == InstanceRole::primary; }
    bool isActive() const;  ///< paints, sounds and takes input
    platform::Platform& platform() const;

    // The App must outlive the instance, since clock, activity and platform are asked of it on
    // each call.
    App& app;
    const InstanceRole role;

    // Declared first, so it is built before all other components and destroyed after them. guard
    // can therefore log failures while the rest is being built or taken down.
    Owned<Logger> logger;
    Owned<RandomGen> random;
    Owned<MathUtil> math;
    Owned<RecordStore> records;
    Owned<ResourceOpener> resources;
    Owned<SystemUtil> system;
    Owned<StepClock> stepClock;
    Owned<GameSound> sound;

    Owned<GuiScale> guiScale;
    Owned<GameDisplay> display;
    Owned<PictureFiles> pictures;
    Owned<HudImages> hudImages;
    Owned<TexturePages> texturePages;
    // paintCanvas draws all its layers on this; its yOffset lifts the picture above the screen
    // keyboard.
    Owned<DrawSurface> surface;
    Owned<PictureUnpacker> unpacker;
    Owned<ImageRequests> imageRequests;
    Owned<FontSet> fonts;
    Owned<TextTable> texts;
    Owned<SmallImageSource> smallImages;
    Owned<ImageSourceLists> imageSources;
    Owned<PaintHelper> paintHelper;
    Owned<StoredImageCache> storedImages;

    // The threads of both connections use other components, so the destructor ends them before any
    // member goes.
    Owned<ServerConnection> mainSession;
    Owned<ServerConnection> secondSession;
    Owned<MessageHold> messageHold;
    Owned<Awaited> awaited;
    Owned<RequestSender> requests;
    Owned<MessageController2> controller2;
    Owned<MessageDispatcher> dispatcher;

    Owned<GameData> gameData;
    Owned<ItemTemplates> itemTemplates;
    Owned<MonsterTemplates> monsterTemplates;
    Owned<SkillRegistry> skillRegistry;
    Owned<IdRecordTables> idRecords;
    Owned<Players> players;
    Owned<MonsterCaptcha> monsterCaptcha;
    Owned<Scene> scene;
    Owned<MapBackground> map;
    Owned<BgImageCache> bgImages;
    Owned<MapAmbience> ambience;
    Owned<SkyEvents> sky;
    Owned<EffectTemplateCache> effectTemplates;
    Owned<EffectAnimationList> effectAnimations;
    Owned<DrawableEffectLists> drawableEffects;
    Owned<SkillEffectLists> skillEffects;
    Owned<FlyingTexts> flyingTexts;
    Owned<ParticleScreen> particles;
    Owned<AircraftList> aircraft;

    // Shared input state: the canvas callbacks write it as events arrive, and the update step
    // reads it and clears parts of it.
    Owned<Controls> controls;
    Owned<Dialogs> dialogs;
    Owned<ScreenShared> screenShared;
    Owned<TextFieldShared> textFieldShared;
    Owned<Dialog> messageDialog;
    Owned<InputDialog> infoDialog;
    Owned<TopHint> topHint;
    // Not the prompt of a panel: each GamePanel has a textPrompt of its own, which is updated and
    // painted along with the panels.
    Owned<TextPrompt> textPrompt;
    Owned<InfoPopups> infoPopups;
    Owned<MapPopups> mapPopups;
    Owned<Marquee> marquee;
    // This is what paintCanvas paints last of all, and only while the world is shown.
    Owned<RunningNotice> runningNotice;
    Owned<NoticeController> noticeMain;
    Owned<NoticeController> noticeSecond;

    Owned<ServerList> serverList;
    Owned<Login> login;
    Owned<ResourceDownload> download;
    Owned<ServerLink> serverLink;
    Owned<Waiting> waiting;
    Owned<MapChange> mapChange;
    Owned<Logout> logout;

    Owned<SplashScreen> splashScreen;
    Owned<StartMenuScreen> startMenuScreen;
    Owned<ServerGridScreen> serverGridScreen;
    Owned<LoginFormScreen> loginScreen;
    Owned<RegisterScreen> registerScreen;
    Owned<SelectCharScreen> selectCharScreen;
    Owned<CreateCharScreen> createCharScreen;
    Owned<CardTopUpScreen> cardTopUpScreen;
    Owned<BuyQuantityDialog> buyQuantityDialog;
    Owned<WorldScreen> world;
    Owned<TaskHint> taskHint;
    Owned<AnalogPad> analogPad;
    Owned<RadarScreen> radarScreen;
    Owned<LuckyWheelScreen> luckyWheelScreen;
    Owned<TravelScreen> travelScreen;

    Owned<PanelShared> panelShared;
    Owned<SettingsActions> settingsActions;
    Owned<PanelEntryList> clanMessages;
    // Built by the constructor, so code asks whether it is shown. For panel2 it has to test for
    // null first.
    Owned<GamePanel> panel;
    Owned<GamePanel> panel2;  ///< none while only one panel is open

    // The constructor puts an Automation here. Code in lower folders includes only
    // ui/automation_base.h and so does not depend on the automation folder.
    Owned<AutomationBase> automation;  ///< as the floors below it see it
    Owned<ModSettings> modSettings;
    Owned<ModActionListener> modActions;
    Owned<ModMenu> modMenu;
    Owned<ModImages> modImages;
    Owned<ModHud> modHud;
    Owned<ModHelper> modHelper;
    Owned<BagItemHelper> bagItems;
    Owned<AddOnButtons> addOnButtons;
    Owned<AccountManager> accounts;
    Owned<InputPrompt> inputPrompt;
    Owned<AutomationLoop> automationLoop;
    Owned<AutoFeatures> autoFeatures;
    Owned<MassKillSettings> massKill;
    Owned<AutoKillPick> autoKillPick;
    Owned<MapGraph> mapGraph;
    Owned<XmapHooks> xmapHooks;
    Owned<TravelController> travel;
    Owned<MapShift> mapShift;

    Owned<Backdrop> backdrop;
    Owned<KeyMap> keyMap;
    Owned<Layers> layers;
    Owned<Menu> menu;
    Owned<CanvasController> canvas;
    Owned<SessionSettings> settings;
    // Built last and destroyed first, so its constructor may use all components that the
    // constructor's list builds.
    Owned<Main> main;

private:
    // Only for guard's handler, since it may throw the exception being handled once more.
    void logFailure(const char* tag, const std::exception& failure);
};
