#include "StandInStart.h"
#include "data/texts/Language.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/Text.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/Screen.h"
#include "net/NetworkManager.h"
#include "net/SocketInfo.h"
#include "settings/UserGameSettings.h"

#include <cstdlib>
#include <iostream>
#include <thread>

namespace {

struct Options {
    int frames = 0; // 0: until the player quits
    const Language* language = nullptr;
    std::string shot, server, saves;
};

constexpr const char* usage = R"(Usage: play [--frames N] [--shot FILE] [--language XX]
  --frames N      without a display: wait until the start is over or has failed, draw N frames, then end
  --shot FILE     save the last of them as a PNG picture (of 60 if not said)
  --language XX   KR, EN, TW, CH, JP, TH, FR or DE
The sample server adds:
  --server FILE   settings in place of those of assets/OrvaneServerInfo.json
  --saves FOLDER  where the client keeps its files
)";

const Language* LanguageOf(std::string_view code) {
    for (const Language& language : Language::Rows())
        if (Text::EqualsIgnoreCase(language.Code, code)) return &language;
    return nullptr;
}

Options Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; i++) {
        const std::string_view name = arguments[i];
        const char* value = i + 1 < count ? arguments[++i] : "";
        if (name == "--frames" && std::atoi(value) > 0) options.frames = std::atoi(value);
        else if (name == "--shot" && *value) options.shot = value;
        else if (name == "--language" && LanguageOf(value)) options.language = LanguageOf(value);
        else if (name == "--server" && *value) options.server = value;
        else if (name == "--saves" && *value) options.saves = value;
        else std::cerr << usage, std::exit(2);
    }
    if (!options.shot.empty() && !options.frames) options.frames = 60;
    return options;
}

bool IsConnectionDelaying() {
    return std::ranges::any_of(std::array{eSocketType::AUTH, eSocketType::GAME}, [](eSocketType type) {
        const auto socket = NetworkManager::Instance()->socketInfoDatas.Find(type);
        return socket && socket->isAboutToAct();
    });
}

/// The same picture on every machine: the clock runs through the connection's own delays and only creeps while others
/// are at work, so that a time-out comes from a silent server alone.
void RunWithoutDisplay(Engine& engine, int frames) {
    Clock::Hold();
    const double latest = Clock::ExactRealTime() + 60; // after every time-out
    while (!StandInStart::Instance()->HasEnded() && !Engine::QuitAsked() && !Clock::Reached(latest)) {
        Clock::Advance(IsConnectionDelaying() ? 0.25 : 0.002);
        engine.Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    for (int i = 0; i < frames && !Engine::QuitAsked(); i++) {
        Clock::Advance(1 / 60.0);
        engine.Frame();
    }
}

} // namespace

int main(int count, char** arguments) try {
    const Options options = Read(count, arguments);
    Engine engine;
    AppFolders::Set("", options.saves);
    Screen::Open({.title = "Client", .visible = !options.frames});

    const auto net = NetworkManager::Instance(); // starts the client
    if (!options.server.empty()) net->orvaneServerInfo.Configure(Json::Parse(ReadFile(options.server)));
    if (options.language) UserGameSettings::SetLanguageSetting(options.language->Key);
    StandInStart::Instance();

    if (options.frames) RunWithoutDisplay(engine, options.frames);
    else while (!Engine::QuitAsked()) engine.Frame();
    return options.shot.empty() || WriteFile(options.shot, Screen::Shot().ToPng()) ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
