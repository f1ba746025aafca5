/*
 * Builds and takes down the components of one running client, and answers for its clock, activity
 * and platform by asking the App. Each component gets a reference to the instance, and through it
 * reaches the others, so their order of construction and destruction matters. Before they are
 * destroyed, the destructor ends the threads of both connections and clears the world. What guard
 * catches arrives in logFailure, which either logs it or lets it go on to the caller.
 */
#include "host/client_instance.h"

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/auto_kill_pick.h"
#include "automation/automation.h"
#include "automation/automation_loop.h"
#include "automation/bag_item_helper.h"
#include "automation/input_prompt.h"
#include "automation/map_graph.h"
#include "automation/map_shift.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_helper.h"
#include "automation/mod_hud.h"
#include "automation/mod_menu.h"
#include "automation/mod_settings.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/math_util.h"
#include "base/random_gen.h"
#include "base/record_store.h"
#include "base/resource_opener.h"
#include "base/step_clock.h"
#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image_requests.h"
#include "gfx/image_source.h"
#include "gfx/mod_images.h"
#include "gfx/picture_files.h"
#include "gfx/picture_unpacker.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "gfx/text_table.h"
#include "gfx/texture_pages.h"
#include "host/app.h"
#include "host/canvas_controller.h"
#include "host/instance_switcher.h"
#include "host/main.h"
#include "messages/message_controller2.h"
#include "messages/message_dispatcher.h"
#include "net/message_hold.h"
#include "net/server_connection.h"
#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "panels/task_hint.h"
#include "platform/platform.h"
#include "platform/start_failure.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "screens/buy_quantity_dialog.h"
#include "screens/card_top_up_screen.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/radar_screen.h"
#include "screens/travel_screen.h"
#include "screens/world/analog_pad.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/map_change.h"
#include "session/resource_download.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/layers.h"
#include "ui/marquee.h"
#include "ui/menu.h"
#include "ui/paint_helper.h"
#include "ui/running_notice.h"
#include "ui/screen.h"
#include "ui/text_field.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/game_data.h"
#include "world/data/icon_records.h"
#include "world/data/item_templates.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/effect_template_cache.h"
#include "world/effects/flying_texts.h"
#include "world/effects/particle_screen.h"
#include "world/map/aircraft_animation.h"
#include "world/map/backdrop.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster_captcha.h"
#include "world/monsters/monster_template.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"
#include "world/skills/skill_registry.h"

// Members are built in the order of their declaration in the header, whatever the order here, so
// the two lists are kept alike. A component's constructor gets an instance that is only partly
// built: it may keep the reference, but may use only what stands above it. The one of DrawSurface
// can use display, while panel and menu do not exist yet. panel2 is left out and starts empty. If
// a constructor throws, the members built before it are destroyed in reverse order, and the body
// of the destructor does not run.
ClientInstance::ClientInstance(App& owner, InstanceRole instanceRole)
    : app(owner),
      role(instanceRole),
      logger(std::make_unique<Logger>(*this)),
      random(std::make_unique<RandomGen>(*this)),
      math(std::make_unique<MathUtil>(*this)),
      records(std::make_unique<RecordStore>(*this)),
      resources(std::make_unique<ResourceOpener>(*this)),
      system(std::make_unique<SystemUtil>(*this)),
      stepClock(std::make_unique<StepClock>(*this)),
      sound(std::make_unique<GameSound>(*this)),
      guiScale(std::make_unique<GuiScale>(*this)),
      display(std::make_unique<GameDisplay>(*this)),
      pictures(std::make_unique<PictureFiles>(*this)),
      hudImages(std::make_unique<HudImages>(*this)),
      texturePages(std::make_unique<TexturePages>(*this)),
      surface(std::make_unique<DrawSurface>(*this)),
      unpacker(std::make_unique<PictureUnpacker>(*this)),
      imageRequests(std::make_unique<ImageRequests>(*this)),
      fonts(std::make_unique<FontSet>(*this)),
      texts(std::make_unique<TextTable>(*this)),
      smallImages(std::make_unique<SmallImageSource>(*this)),
      imageSources(std::make_unique<ImageSourceLists>(*this)),
      paintHelper(std::make_unique<PaintHelper>(*this)),
      storedImages(std::make_unique<StoredImageCache>(*this)),
      mainSession(std::make_unique<ServerConnection>(*this, ConnectionKind::main)),
      secondSession(std::make_unique<ServerConnection>(*this, ConnectionKind::second)),
      messageHold(std::make_unique<MessageHold>(*this)),
      awaited(std::make_unique<Awaited>(*this)),
      requests(std::make_unique<RequestSender>(*this)),
      controller2(std::make_unique<MessageController2>(*this)),
      dispatcher(std::make_unique<MessageDispatcher>(*this)),
      gameData(std::make_unique<GameData>(*this)),
      itemTemplates(std::make_unique<ItemTemplates>(*this)),
      monsterTemplates(std::make_unique<MonsterTemplates>(*this)),
      skillRegistry(std::make_unique<SkillRegistry>(*this)),
      idRecords(std::make_unique<IdRecordTables>(*this)),
      players(std::make_unique<Players>(*this)),
      monsterCaptcha(std::make_unique<MonsterCaptcha>(*this)),
      scene(std::make_unique<Scene>(*this)),
      map(std::make_unique<MapBackground>(*this)),
      bgImages(std::make_unique<BgImageCache>(*this)),
      ambience(std::make_unique<MapAmbience>(*this)),
      sky(std::make_unique<SkyEvents>(*this)),
      effectTemplates(std::make_unique<EffectTemplateCache>(*this)),
      effectAnimations(std::make_unique<EffectAnimationList>(*this)),
      drawableEffects(std::make_unique<DrawableEffectLists>(*this)),
      skillEffects(std::make_unique<SkillEffectLists>(*this)),
      flyingTexts(std::make_unique<FlyingTexts>(*this)),
      particles(std::make_unique<ParticleScreen>(*this)),
      aircraft(std::make_unique<AircraftList>(*this)),
      controls(std::make_unique<Controls>(*this)),
      dialogs(std::make_unique<Dialogs>(*this)),
      screenShared(std::make_unique<ScreenShared>(*this)),
      textFieldShared(std::make_unique<TextFieldShared>(*this)),
      messageDialog(std::make_unique<Dialog>(*this)),
      infoDialog(std::make_unique<InputDialog>(*this)),
      topHint(std::make_unique<TopHint>(*this)),
      textPrompt(std::make_unique<TextPrompt>(*this)),
      infoPopups(std::make_unique<InfoPopups>(*this)),
      mapPopups(std::make_unique<MapPopups>(*this)),
      marquee(std::make_unique<Marquee>(*this)),
      runningNotice(std::make_unique<RunningNotice>(*this)),
      noticeMain(std::make_unique<NoticeController>(*this, NoticeRole::notices)),
      noticeSecond(std::make_unique<NoticeController>(*this, NoticeRole::speech)),
      serverList(std::make_unique<ServerList>(*this)),
      login(std::make_unique<Login>(*this)),
      download(std::make_unique<ResourceDownload>(*this)),
      serverLink(std::make_unique<ServerLink>(*this)),
      waiting(std::make_unique<Waiting>(*this)),
      mapChange(std::make_unique<MapChange>(*this)),
      logout(std::make_unique<Logout>(*this)),
      splashScreen(std::make_unique<SplashScreen>(*this)),
      startMenuScreen(std::make_unique<StartMenuScreen>(*this)),
      serverGridScreen(std::make_unique<ServerGridScreen>(*this)),
      loginScreen(std::make_unique<LoginFormScreen>(*this)),
      registerScreen(std::make_unique<RegisterScreen>(*this)),
      selectCharScreen(std::make_unique<SelectCharScreen>(*this)),
      createCharScreen(std::make_unique<CreateCharScreen>(*this)),
      cardTopUpScreen(std::make_unique<CardTopUpScreen>(*this)),
      buyQuantityDialog(std::make_unique<BuyQuantityDialog>(*this)),
      world(std::make_unique<WorldScreen>(*this)),
      taskHint(std::make_unique<TaskHint>(*this)),
      analogPad(std::make_unique<AnalogPad>(*this)),
      radarScreen(std::make_unique<RadarScreen>(*this)),
      luckyWheelScreen(std::make_unique<LuckyWheelScreen>(*this)),
      travelScreen(std::make_unique<TravelScreen>(*this)),
      panelShared(std::make_unique<PanelShared>(*this)),
      settingsActions(std::make_unique<SettingsActions>(*this)),
      clanMessages(std::make_unique<PanelEntryList>(*this)),
      panel(std::make_unique<GamePanel>(*this)),
      automation(std::make_unique<Automation>(*this)),
      modSettings(std::make_unique<ModSettings>(*this)),
      modActions(std::make_unique<ModActionListener>(*this)),
      modMenu(std::make_unique<ModMenu>(*this)),
      modImages(std::make_unique<ModImages>(*this)),
      modHud(std::make_unique<ModHud>(*this)),
      modHelper(std::make_unique<ModHelper>(*this)),
      bagItems(std::make_unique<BagItemHelper>(*this)),
      addOnButtons(std::make_unique<AddOnButtons>(*this)),
      accounts(std::make_unique<AccountManager>(*this)),
      inputPrompt(std::make_unique<InputPrompt>(*this)),
      automationLoop(std::make_unique<AutomationLoop>(*this)),
      autoFeatures(std::make_unique<AutoFeatures>(*this)),
      massKill(std::make_unique<MassKillSettings>(*this)),
      autoKillPick(std::make_unique<AutoKillPick>(*this)),
      mapGraph(std::make_unique<MapGraph>(*this)),
      xmapHooks(std::make_unique<XmapHooks>(*this)),
      travel(std::make_unique<TravelController>(*this)),
      mapShift(std::make_unique<MapShift>(*this)),
      backdrop(std::make_unique<Backdrop>(*this)),
      keyMap(std::make_unique<KeyMap>(*this)),
      layers(std::make_unique<Layers>(*this)),
      menu(std::make_unique<Menu>(*this)),
      canvas(std::make_unique<CanvasController>(*this)),
      settings(std::make_unique<SessionSettings>(*this)),
      main(std::make_unique<Main>(*this)) {}

// The body runs before any member is destroyed, so the calls in it can still use all components.
// Afterwards the members go in reverse order of declaration, main first and logger last. Dialogs,
// screens and panels are declared after the connections and so go before them; a thread still at
// work then would reach components that are gone.
ClientInstance::~ClientInstance() {
    // Their threads use the other components.
    mainSession->endThreads();
    // Both connections come before clearWorld, because their threads may still be changing what it
    // clears.
    secondSession->endThreads();
    // Where two objects share ownership of each other, each keeps the other's count above zero,
    // and dropping the outside pointers frees neither. The links have to be cut here, while the
    // components that hold them still exist.
    world->clearWorld();  // what points at each other would never end
}

// Both instances read the App's clock, so times taken in one can be compared with times from the
// other. countStep subtracts such times: 50000 now and a last input at 25000 make 25000 ms without
// input.
std::int64_t ClientInstance::now() const {
    return app.now();
}

// A wait that is started with this clock must be measured with it too; the difference between a
// value from here and one from now() means nothing.
std::int64_t ClientInstance::awakeMs() const {
    return app.awakeMs();
}

// Compares addresses, so at most one instance is active at a time, whatever its role. The answer
// changes as soon as another instance is made active: ask again instead of storing it. The call
// goes through app.instances, which has to exist by then.
bool ClientInstance::isActive() const {
    return app.instances->active == this;
}

// This is the App's own object, not one for each client: what one instance changes on it, the
// other sees. The method is const and still gives a platform that can be changed, since the
// instance only refers to the App.
platform::Platform& ClientInstance::platform() const {
    return app.platform;
}

// Must be called while an exception is being handled, as guard does from its catch block: the bare
// throw passes on the current exception, and without one it would end the program through
// std::terminate. It keeps the original object and its type, where throwing failure would copy
// only the std::exception part. When guards are nested, each passes a StartFailure on to the next
// one outside.
void ClientInstance::logFailure(const char* tag, const std::exception& failure) {
    // Without its fonts the game is of no use: the start ends and says what to do.
    if (dynamic_cast<const platform::StartFailure*>(&failure)) throw;
    // The text of what() lives no longer than the exception, which ends with guard's handler;
    // whoever keeps the text for later needs a copy.
    logger->logFailure(tag, failure.what());
}
