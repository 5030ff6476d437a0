#include "core/GameSceneManager.h"
#include "core/Project.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/PlainText.h"
#include "engine/Screen.h"
#include "net/NetworkManager.h"

#include <cstdlib>
#include <iostream>

namespace {

struct Options {
    int frames = 0; // 0: until the player quits
    std::string shot;
};

constexpr const char* usage = R"(Usage: play [--frames N] [--shot FILE]
  --frames N   draw N frames without a display, then end
  --shot FILE  save the last of them as a PNG picture (of 60 if not said)
)";

Options Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; i++) {
        const std::string_view name = arguments[i];
        const char* value = i + 1 < count ? arguments[++i] : "";
        if (name == "--frames" && std::atoi(value) > 0) options.frames = std::atoi(value);
        else if (name == "--shot" && *value) options.shot = value;
        else std::cerr << usage, std::exit(2);
    }
    if (!options.shot.empty() && !options.frames) options.frames = 60;
    return options;
}

void Show(const char* name, std::string text) {
    const auto line = GameSceneManager::Instance()->BaseScene->Find(name)->Get<PlainText>();
    line->text = std::move(text);
    line->Refresh();
}

/// Until there is a title window.
void ShowTitle(const GameScene* scene) {
    if (scene != GameScene::Login) return;
    Show("Edition", TextOf(Project::currentType()));
    Show("Version", NetworkManager::OrvaneGameVersion());
}

} // namespace

int main(int count, char** arguments) try {
    const Options options = Read(count, arguments);
    Engine engine;
    Screen::Open({.title = "Client", .visible = !options.frames});

    GameSceneManager::Instance()->OnEndSceneChange.Add(nullptr, ShowTitle);
    NetworkManager::Instance(); // starts the client

    if (!options.frames) {
        while (!Engine::QuitAsked()) engine.Frame();
        return 0;
    }
    Clock::Hold();
    for (int i = 0; i < options.frames && !Engine::QuitAsked(); i++) {
        Clock::Advance(1 / 60.0);
        engine.Frame();
    }
    if (options.shot.empty()) return 0;
    return WriteFile(options.shot, Screen::Shot().ToPng()) ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
