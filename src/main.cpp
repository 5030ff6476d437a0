#include "app/settings/UserGameSettings.h"
#include "app/title/intro/IntroUIStateData.h"
#include "app/title/intro/splash/SplashScene.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/device/Input.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "engine/audio/Speaker.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/Screen.h"
#include "features/shop/store/AppStore.h"
#include "features/tutorial/TutorialSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/ProjectSettings.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/data/texts/Language.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/ScriptedTap.h"
#include "sample/services/SamplePhone.h"
#include "sample/store/SampleStore.h"

#include <cstdlib>
#include <iostream>
#include <thread>

namespace {

struct Options {
    int frames = 0; // 0: until the player quits
    const Language* language = nullptr;
    ProjectType edition{};
    bool verbose = false, minigame = false, veteran = false, noTutorial = false;
    std::string shot, taps, server, saves, store;
};

constexpr const char* usage =
    R"(Usage: play [--frames N] [--shot FILE] [--taps LIST] [--language XX] [--edition N] [--veteran] [--two]
            [--no-tutorial] [--minigame] [--verbose]
  --frames N      without a display: wait until the title waits for the player, draw N frames, then end
  --shot FILE     save the last of them as a PNG picture (of 60 if not said)
  --taps LIST     before those frames, tap each of these as it comes: "Accept,Play as a guest,inputTxt=Rowan"
                  ("..." puts aside what greets a hero in town)
  --language XX   KR, EN, TW, CH, JP, TH, FR or DE
  --edition N     1 to 12 (5 and 6 were never built); 11 if not said
  --veteran       start in town, as a hero of level 60 who has something to try in every feature
  --no-tutorial   a new hero begins in town, and nobody is led
  --two           a second client, in the same world
  --minigame      slow downloads, and the game that is played meanwhile (arrow keys and space)
  --verbose       print the whole log, not only its errors
The sample server adds:
  --server FILE   settings in place of those of assets/OrvaneServerInfo.json
  --saves FOLDER  where the client keeps its files
  --store FOLDER  where a stand-in for the app store keeps what was paid
)";

const Language* LanguageOf(std::string_view code) {
    for (const Language& language : Language::Rows())
        if (Text::EqualsIgnoreCase(language.Code, code)) return &language;
    return nullptr;
}

bool IsEdition(int number) { return number >= 1 && number <= 12 && number != 5 && number != 6; }

Options Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; i++) {
        const std::string_view name = arguments[i];
        constexpr std::pair<std::string_view, bool Options::*> flags[] = {{"--verbose", &Options::verbose},
                                                                          {"--minigame", &Options::minigame},
                                                                          {"--veteran", &Options::veteran},
                                                                          {"--no-tutorial", &Options::noTutorial}};
        const auto flag = std::ranges::find(flags, name, &std::pair<std::string_view, bool Options::*>::first);
        if (flag != std::end(flags)) {
            options.*flag->second = true;
            continue;
        }
        const char* value = i + 1 < count ? arguments[++i] : "";
        if (name == "--frames" && std::atoi(value) > 0) options.frames = std::atoi(value);
        else if (name == "--shot" && *value) options.shot = value;
        else if (name == "--taps" && *value) options.taps = value;
        else if (name == "--language" && LanguageOf(value)) options.language = LanguageOf(value);
        else if (name == "--edition" && IsEdition(std::atoi(value))) options.edition = ProjectType(std::atoi(value));
        else if (name == "--server" && *value) options.server = value;
        else if (name == "--saves" && *value) options.saves = value;
        else if (name == "--store" && *value) options.store = value;
        else std::cerr << usage, std::exit(2);
    }
    if (!(options.shot + options.taps).empty() && !options.frames) options.frames = 60;
    return options;
}

void PrintErrorsOnly(LogKind kind, std::string_view line) {
    if (kind != LogKind::Information && kind != LogKind::Warning) std::cerr << line << '\n';
}

void Configure(const Options& options) {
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

/// The clock runs through the logos and only creeps while the title asks the servers, so that a time-out comes from a
/// silent server alone.
void RunToTheTitle(Engine& engine) {
    const double latest = Clock::ExactRealTime() + 60; // after every time-out
    while (!WaitsForPlayer() && !Engine::QuitAsked() && !Clock::Reached(latest)) {
        const bool asksServers = *IntroUIStateData::introUI && *IntroUIStateData::curIndex == 0;
        Clock::Advance(asksServers ? 0.002 : 0.25);
        engine.Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

/// False if its button doesn't come.
bool Tap(Engine& engine, const std::string& script) {
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    for (ScriptedTap tap(script); !tap.Step(); std::this_thread::sleep_for(std::chrono::milliseconds(10))) {
        if (std::chrono::steady_clock::now() > latest) return std::cerr << "Can't tap " << script << '\n', false;
        Clock::Advance(OrvaneUIManager::Instance()->isNetworkLoadingOn ? 0.01 : 0.05);
        engine.Frame();
    }
    return true;
}

/// From the first start into the town, in any language. The hero is there already.
constexpr const char* wayToTown = "Term1,Term2,acceptBtn,startBtn,Guest,YesButton,GameStartBtn,...";

/// Gifts and offers greet a hero, one after the other; the back key puts them aside.
bool PutGreetingsAside(Engine& engine) {
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    int shown = 0; // frames
    for (ScriptedTap jump("Jump"); !jump.Step(); std::this_thread::sleep_for(std::chrono::milliseconds(10))) {
        if (std::chrono::steady_clock::now() > latest) return std::cerr << "The town doesn't open\n", false;
        const bool inField =
            GameSceneManager::Instance()->CurScene() == GameScene::Field && !NetworkManager::isGameLoading();
        if (inField && OrvaneUIManager::Instance()->IsActiveUIItem() && ++shown % 20 == 0)
            Input::Feed(Input::Key::Escape);
        Clock::Advance(OrvaneUIManager::Instance()->isNetworkLoadingOn ? 0.01 : 0.05);
        engine.Frame();
    }
    return true;
}

bool TapAll(Engine& engine, const std::string& list) {
    for (const std::string& each : Text::Split(list, ",")) {
        if (each.empty()) continue; // an empty list is one empty name
        if (each == "..." ? !PutGreetingsAside(engine) : !Tap(engine, each)) return false;
    }
    return true;
}

/// The title passes before the player's eyes at many times its speed. The clock, once held, is then moved by hand.
void PlayFromTheTown(Engine& engine) {
    const long long date = Clock::UtcMilliseconds();
    Clock::Hold(date, Clock::ZoneOffsetSeconds(date));
    RunToTheTitle(engine);
    TapAll(engine, wayToTown);
    using std::chrono::steady_clock;
    for (auto last = steady_clock::now(); !Engine::QuitAsked(); engine.Frame()) {
        const auto now = steady_clock::now();
        Clock::Advance(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
}

/// The frames are drawn also after a tap that failed, to show why.
bool RunWithoutDisplay(Engine& engine, const Options& options) {
    Clock::Hold();
    RunToTheTitle(engine);
    Screen::Close();
    const bool tapped = (!options.veteran || TapAll(engine, wayToTown)) && TapAll(engine, options.taps);
    Screen::Open({.visible = false});
    for (int i = 0; i < options.frames && !Engine::QuitAsked(); i++) {
        Clock::Advance(1 / 60.0);
        engine.Frame();
    }
    return tapped;
}

} // namespace

int main(int count, char** arguments) try {
    const Options options = Read(count, arguments);
    if (!options.verbose) PlatformLog::SetReceiver(&PrintErrorsOnly);
    Engine engine;
    AppFolders::Set("", options.saves);
    std::optional<SamplePhone> phone; // what other companies offer, against the sample server
    if (!options.store.empty()) phone.emplace(), AppStore::Install(std::make_shared<SampleStore>(options.store));
    if (options.edition != ProjectType{})
        FromJson(*ProjectSettings::Get(), Json::Map{{"projectIndex", EnumName(options.edition)}}, "--edition");
    Screen::Open({.title = "Orvane", .visible = !options.frames});
    if (!options.frames) Speaker::Open();

    const auto splash = Instantiate(Resources::Load<SplashScene>("Scenes/SplashScene"));
    splash->OnNextSceneActive.Add(nullptr, [&] { Configure(options); });

    bool ran = true;
    if (options.frames) ran = RunWithoutDisplay(engine, options);
    else if (options.veteran) PlayFromTheTown(engine);
    else while (!Engine::QuitAsked()) engine.Frame();
    const bool saved = options.shot.empty() || WriteFile(options.shot, Screen::Shot().ToPng());
    return ran && saved ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
