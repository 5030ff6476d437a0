// The client that PhoneBench measures, started by the sample server like any other. Like a player it goes through the
// title, lobby, town, world map, some windows and the next map. It prints one result per line.
#include "benchmarks/ProcessorTime.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "game/hub/MultiGameManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/launch/Launch.h"

#include <GLES3/gl3.h>
#include <fstream>
#include <functional>
#include <iostream>
#include <malloc.h>
#include <map>
#include <thread>

namespace {

constexpr double megabyte = 1e6;

double ResidentMegabytes() {
    malloc_trim(0);
    double all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / megabyte;
}

bool passedTitle = false;
size_t largestOnMain = 0;
int tilesDecoded = 0;

void NoteDecoded(const std::string& name, size_t bytes) {
    if (name.find("TERRAIN") != name.npos) tilesDecoded++;
    if (!passedTitle || !Engine::IsMainThread()) return;
    largestOnMain = std::max(largestOnMain, bytes);
    if (bytes > Texture::Large) std::cerr << name << " was decoded on the main thread\n";
}

struct Phone {
    Launch launch;
    double began = 0, worst = 0; // start of the frame, and the longest one, in seconds
    bool hooked = false;

    explicit Phone(const LaunchOptions& options) : launch(options) {
        Texture::onDecoded = NoteDecoded;
        Engine::OnInput().Add(nullptr, [this] {
            // Draws every frame, but to a small hidden screen: a software driver's time says nothing about phones.
            Screen::Open({.width = 320, .height = 180, .visible = false});
            if (!std::exchange(hooked, true))
                Engine::OnDraw().Add(nullptr, [] { // fires after the cameras have drawn
                    glFinish();
                    Screen::Close();
                });
            const GameScene* scene = GameSceneManager::Instance()->CurScene();
            passedTitle |= scene == GameScene::Lobby || scene == GameScene::Field;
            began = ProcessorSeconds();
        });
        Engine::OnFrameEnd().Add(nullptr, [this] { worst = std::max(worst, ProcessorSeconds() - began); });
    }

    void Print(const std::string& name, double value) { std::cout << name << ' ' << value << std::endl; }
    void PrintWorstFrame(const std::string& of) {
        Print("worst frame of " + of + ", ms", std::exchange(worst, 0) * 1e3);
    }

    void Wait(double seconds) { launch.Pass(seconds); }
    void Open(OrvaneUIManager::Type window) {
        OrvaneUIManager::OpenUIControl(window);
        Wait(2);
    }
    void CloseWindows() {
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(15); // unused pictures are freed after some seconds
    }

    /// Closes the windows that greet the player, each of which opens once the one before it is closed.
    void PutGreetingsAside() {
        for (int i = 0; i < 5; i++) {
            Wait(3);
            OrvaneUIManager::Instance()->CloseAllUI();
        }
        Wait(15);
    }

    double PictureMegabytes(bool listed = false) {
        auto held = Texture::Held();
        std::ranges::sort(held, std::greater(), [](const auto& each) { return each.second; });
        double all = 0;
        for (const auto& [name, bytes] : held) {
            all += static_cast<double>(bytes) / megabyte;
            if (listed && bytes > Texture::Large)
                std::cerr << static_cast<double>(bytes) / megabyte << " MB " << name << '\n';
        }
        return all;
    }

    /// Returns the lowest of several measurements, as the town sometimes shows a picture for only a moment, such as a
    /// neighbour's motion.
    double LeastOfSomeMoments(const std::function<double()>& measure) {
        double least = measure();
        for (int i = 0; i < 6; i++) {
            Wait(5);
            least = std::min(least, measure());
        }
        return least;
    }

    std::map<std::string, size_t> town; // the most bytes that each picture took in town
    static std::map<std::string, size_t> HeldByName() {
        std::map<std::string, size_t> held;
        for (const auto& [name, bytes] : Texture::Held()) held[name] += bytes;
        return held;
    }
    double TownMegabytes() {
        for (const auto& [name, bytes] : HeldByName()) town[name] = std::max(town[name], bytes);
        return PictureMegabytes();
    }
    double MegabytesBeyondTown() {
        double beyond = 0;
        for (const auto& [name, bytes] : HeldByName())
            if (bytes > town[name]) beyond += static_cast<double>(bytes - town[name]) / megabyte;
        return beyond;
    }

    void GoToTheMeadow() {
        MAPEVENT portal{};
        portal.No = 1;
        MultiGameManager::Instance()->Request_Move_FieldMap(portal);
        const int from = GameSettingsManager::Instance()->CurCurMapData()->MapIndex;
        for (int tries = 0; tries < 400; tries++) {
            Wait(0.1);
            const auto world = GameSettingsManager::Instance();
            if (world->CurCurMapData()->MapIndex != from && !world->IsDuringMapProcess() &&
                !NetworkManager::isGameLoading())
                return;
        }
        throw std::runtime_error("the meadow doesn't open");
    }
};

} // namespace

int main(int count, char** arguments) try {
    LaunchOptions options = LaunchOptions::Read({arguments + 1, arguments + count});
    options.frames = 1; // without a window
    Phone phone(options);
    if (!phone.launch.OpenGame()) return 1;
    phone.PrintWorstFrame("title and join");
    phone.PutGreetingsAside();
    phone.PictureMegabytes(true);
    phone.Print("pictures in town, MB", phone.LeastOfSomeMoments([&] { return phone.TownMegabytes(); }));
    phone.Print("resident in town, MB", ResidentMegabytes());

    phone.worst = 0;
    phone.Open(UIControlType::WINDOW_WORLDMAP);
    phone.PrintWorstFrame("the world map");
    for (const auto each : {UIControlType::THIRD_GACHASHOP, UIControlType::GAME_POPUP_DUNGEON_SELECT}) phone.Open(each);
    phone.Print("pictures with windows, MB", phone.PictureMegabytes());
    phone.CloseWindows();
    phone.Print("pictures left by closed windows, MB",
                phone.LeastOfSomeMoments([&] { return phone.MegabytesBeyondTown(); }));

    phone.worst = 0;
    tilesDecoded = 0;
    phone.GoToTheMeadow();
    phone.PrintWorstFrame("a map change");
    phone.Print("tiles decoded again", tilesDecoded);
    phone.Print("largest picture decoded on the main thread, MB", static_cast<double>(largestOnMain) / megabyte);
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
