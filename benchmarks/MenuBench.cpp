// Opens every window of the menu and the HUD's buttons, with the veteran hero. Measures the first opening, which may
// add at most 60 draw calls (not counting figures), and checks that twenty openings leave nothing behind.
#include "benchmarks/Leftovers.h"
#include "engine/Workers.h"
#include "engine/device/Input.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "game/menu/BFMenuUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/Basis.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/housing/House.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Sight.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <thread>

namespace {

constexpr int MostDrawCalls = 60;

class Visitor : public FieldTest {
public:
    Visitor() {
        Hero hero = Veteran();
        hero.dailyGifts = true;
        hero.more = [gifts = hero.more](::User& user, OwnedCharacter& own) {
            gifts(user, own);
            // without a house, the menu entry leads to the house's seller
            House::Of(user).Buy(Basis(BasisType::HOUSE_FIRST_MAP_INDEX));
        };
        Join(hero);
        Workers::StayOnMainThread(false); // now use threads as a player's client does
        Pass(6);
        CloseAll();
        Pass(10); // for notices that waited until the windows were closed
    }

    struct Cost {
        std::string window;
        double worstFrame; // in ms of the main thread
        int drawCalls;     // how many the window adds
    };
    /// Returns nothing if no window opens, or if the player leaves the field.
    std::optional<Cost> FirstOpening(const std::function<void()>& open) {
        Screen::Open({.width = 320, .height = 180, .visible = false});
        Frame(0);
        Frame(0);
        const int before = DrawCalls();
        worstFrame = 0;
        open();
        for (int i = 0; i < 30 || drawStats.texturesToCome > 0; i++) {
            Step(1.0 / 30);
            if (drawStats.texturesToCome > 0) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        const Cost cost{TopWindow(), worstFrame, DrawCalls() - before};
        Screen::Close();
        if (!AnyOpen() || GameSceneManager::Instance()->CurScene() != GameScene::Field) return {};
        CloseAll();
        return cost;
    }

    /// Lists what has grown between the second and the twentieth opening.
    std::string Leaves(const std::function<void()>& open) {
        OpenAndClose(open);
        const Leftovers early = AtRest();
        for (int i = 2; i < 20; i++) OpenAndClose(open);
        return AtRest().GrownSince(early);
    }

    std::vector<Ref<Kit2dUIItem>> Buttons() {
        std::vector<Ref<Kit2dUIItem>> buttons;
        for (const auto& each : Scene::FindAll<Kit2dUIItem>())
            if (Sight::ReachOf(*each).whyNot.empty()) buttons.push_back(each);
        return buttons;
    }
    using FieldTest::Tap, FieldTest::CanTap;

private:
    void Frame(double seconds) override {
        const double start = ProcessorMilliseconds();
        FieldTest::Frame(seconds);
        worstFrame = std::max(worstFrame, ProcessorMilliseconds() - start);
    }
    static int DrawCalls() { return drawStats.drawCalls - drawStats.modelCalls; }
    static double ProcessorMilliseconds() {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
    }
    /// Empty if no window is open.
    static std::string TopWindow() {
        for (const auto list : {UIPriorType::high, UIPriorType::system, UIPriorType::normal})
            for (const auto& each : OrvaneUIManager::Instance()->ItemList(list))
                if (each && each->Object().ActiveInScene()) return each->Object().name;
        return "";
    }
    static bool AnyOpen() { return !TopWindow().empty(); }
    void CloseAll() {
        for (int presses = 0; presses < 20 && AnyOpen(); presses++) {
            Input::Feed(Input::Key::Escape);
            Pass(0.2);
        }
        if (AnyOpen()) throw std::runtime_error("the back key leaves " + TopWindow());
    }
    void Pass(double seconds) {
        for (; seconds > 0.01; seconds -= 0.1) Step(0.1);
    }
    void OpenAndClose(const std::function<void()>& open) {
        open();
        Pass(0.7);
        CloseAll();
    }
    Leftovers AtRest() {
        Pass(1);
        Leftovers least = Leftovers::Now();
        for (int i = 0; i < 10; i++) {
            Step(0.1);
            least.TakeLeast(Leftovers::Now());
        }
        return least;
    }
    void TestBody() override {}
    double worstFrame = 0;
};

void Measure(benchmark::State& state, Visitor& visitor, const std::function<void()>& open,
             const std::string& name = "") {
    const auto cost = visitor.FirstOpening(open);
    state.SetLabel(name + (cost ? cost->window : "no window"));
    if (!cost) return;
    state.counters["worst frame ms"] = cost->worstFrame;
    state.counters["draw calls"] = cost->drawCalls;
    std::string faults = visitor.Leaves(open);
    if (cost->drawCalls > MostDrawCalls) faults += Format("it adds {0} draw calls; ", cost->drawCalls);
    if (!faults.empty()) state.SkipWithError((cost->window + ": " + faults).c_str());
}

void MenuEntry(benchmark::State& state, MenuItemType entry) {
    for (auto _ : state) {
        Visitor visitor;
        const auto open = [=] { BFMenuUI::OpenUI(entry); };
        Measure(state, visitor, [=] { Engine::Post(open); }); // in the next frame, as a touch does
    }
}
const bool isRegistered = [] {
    for (int entry = 1; !EnumName(MenuItemType{entry}).empty(); entry++)
        benchmark::RegisterBenchmark(Format("MenuEntry/{0}", EnumName(MenuItemType{entry})).c_str(), MenuEntry,
                                     MenuItemType{entry})
            ->Iterations(1)
            ->Unit(benchmark::kSecond);
    return true;
}();

/// Buttons are identified by number, as their names are only known once the field runs.
constexpr int MostButtons = 40;
void DisplayButton(benchmark::State& state) {
    for (auto _ : state) {
        Visitor visitor;
        const auto buttons = visitor.Buttons();
        const auto number = static_cast<size_t>(state.range(0));
        if (buttons.size() > MostButtons) state.SkipWithError("the display has more buttons than are tried");
        if (number >= buttons.size()) continue;
        const Target button = buttons[number];
        const auto tap = [&] {
            if (visitor.CanTap(button)) visitor.Tap(button); // some buttons disappear once they have been used
        };
        Measure(state, visitor, tap, button.text + ": ");
    }
}
BENCHMARK(DisplayButton)->DenseRange(0, MostButtons - 1)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
