#include "sample/launch/Launch.h"

#include "app/title/intro/IntroUIStateData.h"
#include "app/title/intro/splash/SplashScene.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "engine/audio/Speaker.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Input.h"
#include "engine/draw/DesktopWindow.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "game/tutorial/TutorialSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/Language.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/ScriptedTap.h"
#include "sample/launch/ChosenEdition.h"
#include "sample/launch/ConnectionDelay.h"
#include "sample/store/SampleStore.h"
#include "user/services/AppStore.h"

#include <iostream>
#include <thread>

namespace {

void PrintErrorsOnly(LogKind kind, std::string_view line) {
    if (kind != LogKind::Information && kind != LogKind::Warning) std::cerr << line << '\n';
}

void Configure(const LaunchOptions& options) {
    if (!options.server.empty())
        NetworkManager::Instance()->orvaneServerInfo.Configure(Json::Parse(ReadFile(options.server)));
    if (options.minigame)
        FromJson(*CustomConfig::DefaultConfigSetting(), Json::Map{{"minimumSizeForStartMiniGame", 0}}, "--minigame");
    *TutorialSetting::withoutGuides = options.noTutorial || options.veteran;
    if (options.language) UserGameSettings::SetLanguageSetting(options.language->Key);
}

bool WaitsForPlayer() {
    const IntroStateType state = *IntroUIStateData::curUIStateType;
    return state == IntroStateType::TERMS_OF_SERVICE || state == IntroStateType::MAIN_SCREEN ||
           (*IntroUIStateData::introUI && !OrvaneUIManager::Instance()->SystemUIItemList().empty());
}

/// Waits up to 10 ms, so that worker threads and the server can run.
void Rest() {
    if (!Engine::WaitForTasks(0.01)) std::this_thread::sleep_for(std::chrono::milliseconds(10));
}
constexpr int mostFrames = 6000; // at least a minute, and longer on a busy machine

/// Runs the clock fast during the logos, but very slowly while the title contacts the servers, so that slow servers
/// cause no timeouts.
void RunToTheTitle(Engine& engine) {
    const double latest = Clock::RealTime() + 60; // after every timeout
    while (!WaitsForPlayer() && !Engine::QuitAsked() && !Clock::Reached(latest)) {
        const bool asksServers = *IntroUIStateData::introUI && *IntroUIStateData::curIndex == 0;
        Clock::Advance(asksServers ? 0.002 : 0.25);
        engine.Frame();
        Rest();
    }
}

/// Runs the clock fast, except while the game waits for the server. If drawing is slow, the clock keeps up with real
/// time.
void PassFrame(Engine& engine) {
    static double last;
    constexpr double longest = 0.1; // longer hitches aren't caught up
    Rest();
    const double now = std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    const double passed = std::min(now - std::exchange(last, now), longest);
    const double least = IsConnectionDelaying() ? 0.25 : OrvaneUIManager::Instance()->isNetworkLoadingOn ? 0.01 : 0.05;
    Clock::Advance(Screen::IsOpen() ? std::max(passed, least) : least);
    engine.Frame();
}

/// If a busy machine has made the game's clock fall behind, advances it before the player takes over. If it caught up
/// later, it would get ahead of the server's clock, and the server would refuse the end of a match or cooldown as too
/// early.
void CatchUp(Engine& engine, const std::function<double()>& gained) {
    constexpr int most = 200; // frames
    for (int frames = 0; frames < most && gained() < 0 && !Engine::QuitAsked(); frames++) {
        Rest();
        const double longest = OrvaneUIManager::Instance()->isNetworkLoadingOn ? 0.01 : 1;
        Clock::Advance(std::min(-gained(), longest));
        engine.Frame();
    }
}

/// Returns false if the button never appears.
bool Tap(Engine& engine, const std::string& script) {
    int frames = 0;
    for (ScriptedTap tap(script); !Engine::QuitAsked() && !tap.Step(); PassFrame(engine))
        if (++frames > mostFrames) return std::cerr << "Can't tap " << script << '\n', false;
    return true;
}

/// Taps "Start" in the character list. If the game first asks whether to download new game data, agrees.
bool StartPlaying(Engine& engine) {
    const std::string yes = "YesButton";
    ScriptedTap agree(yes), start("GameStartBtn");
    for (int frames = 0; !Engine::QuitAsked() && !start.Step(); PassFrame(engine)) {
        if (agree.Step()) agree = ScriptedTap(yes);
        if (++frames > mostFrames) return std::cerr << "Can't reach the character list\n", false;
    }
    return true;
}

/// The taps that lead from the title into the town, in any language. The hero already exists.
const char* WayToTown() {
    const bool isKnown = *IntroUIStateData::curUIStateType == IntroStateType::MAIN_SCREEN; // from an earlier run
    if (Project::IsPublisherEdition())
        return isKnown ? "startBtn,rowan,GameStartBtn,..." : "Term1,acceptBtn,startBtn,rowan,GameStartBtn,...";
    if (isKnown) return "startBtn,GameStartBtn,...";
    if (Project::currentType() == ProjectType::Halden_Japan)
        return "Term1,Term2,acceptBtn,startBtn,GameStartBtn,...";
    return "Term1,Term2,acceptBtn,startBtn,Guest,GameStartBtn,...";
}

/// Waits for the town, and closes the windows with gifts and offers that open there.
bool PutGreetingsAside(Engine& engine) {
    int frames = 0, shown = 0;
    for (ScriptedTap jump("Jump"); !Engine::QuitAsked() && !jump.Step(); PassFrame(engine)) {
        if (++frames > mostFrames) return std::cerr << "The town doesn't load\n", false;
        const bool inField =
            GameSceneManager::Instance()->CurScene() == GameScene::Field && !NetworkManager::isGameLoading();
        if (inField && OrvaneUIManager::Instance()->IsActiveUIItem() && ++shown % 20 == 0)
            Input::Feed(Input::Key::Escape);
    }
    return true;
}

bool TapAll(Engine& engine, const std::string& list) {
    for (const std::string& each : Text::Split(list, ",")) {
        if (each.empty()) continue; // splitting an empty list gives one empty name
        if (each == "..."            ? !PutGreetingsAside(engine)
            : each == "GameStartBtn" ? !StartPlaying(engine)
                                     : !Tap(engine, each))
            return false;
    }
    return true;
}

} // namespace

Launch::Launch(const LaunchOptions& options) : options(options) {
    if (!options.verbose) PlatformLog::SetReceiver(&PrintErrorsOnly);
    AppFolders::Set("", options.saves);
    if (!options.store.empty()) {
        phone.emplace();
        phone->nearby->air.emplace(options.store + "/nearby");
        Device::SetUrlOpener(&OpenInSampleBrowser);
        AppStore::Install(std::make_shared<SampleStore>(options.store));
    }
    if (options.edition != ProjectType{}) ChooseEdition(options.edition);
    if (options.frames) {
        Clock::Hold(); // without a display, the clock moves only by Clock::Advance
        return;
    }
    Screen::Open({.title = "Orvane", .place = options.place});
    DesktopWindow::SetIcon(Picture::FromPng(ReadFile(AppFolders::Assets() + "/Title/Slime.png")));
    Speaker::Open();
}

bool Launch::OpenGame() {
    const auto splash = Instantiate(Resources::Load<SplashScene>("Scenes/SplashScene"));
    splash->OnNextSceneActive.Add(nullptr, [this] { Configure(options); });
    if (!options.frames && !options.veteran) return true;

    if (!options.frames) { // the player watches the title pass in fast motion
        const long long date = Clock::UtcMilliseconds();
        Clock::Hold(date, Clock::ZoneOffsetSeconds(date));
        movesClock = true;
        Screen::SetTouchable(false); // a tap would interfere
    }
    const auto began = std::chrono::steady_clock::now();
    const double heldAt = Clock::RealTime();
    RunToTheTitle(engine);
    const bool arrived = !options.veteran || TapAll(engine, WayToTown());
    const auto gained = [&] {
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - began;
        return Clock::RealTime() - heldAt - passed.count();
    };
    if (movesClock) CatchUp(engine, gained);
    Screen::SetTouchable(true);
    ahead = std::max(gained(), 0.0);
    return arrived;
}

void Launch::Frame(double seconds) {
    Clock::Advance(seconds);
    engine.Frame();
}

void Launch::Pass(double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.05) {
        Frame(0.05);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

bool Launch::Play() {
    using std::chrono::steady_clock;
    for (auto last = steady_clock::now(); !options.frames && !Engine::QuitAsked(); engine.Frame()) {
        const auto now = steady_clock::now();
        const double passed = std::chrono::duration<double>(now - std::exchange(last, now)).count();
        // slows the game down by at most a tenth, which nobody notices
        const double lost = std::min(ahead, 0.1 * passed);
        ahead -= lost;
        if (movesClock) Clock::Advance(passed - lost);
    }
    if (!options.frames) return true;

    const bool tapped = TapAll(engine, options.taps);
    Texture::KeepDecoded(); // so that the screenshot is complete
    Screen::Open({.visible = false});
    for (int i = 0; i < options.frames && !Engine::QuitAsked(); i++) {
        Clock::Advance(1 / 60.0);
        engine.Frame();
    }
    return (options.shot.empty() || WriteFile(options.shot, Screen::Shot().ToPng())) && tapped;
}
