// Opens the chat windows with 500 lines, then adds a line. A frame with a new line may take at most twice as long as
// with 20 lines.
#include "benchmarks/ProcessorTime.h"
#include "engine/draw/Screen.h"
#include "game/chat/ChattingPopupUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"

#include <benchmark/benchmark.h>

namespace {

// Holds one game with a hidden screen and counts in said the lines it has added so far.
class Chat : public FieldTest {
public:
    Chat() {
        Join({.level = 10});
        Wait(1);
        // The screen is open so that frames include drawing, and small so that filling pixels
        // costs little.
        Screen::Open({.width = 214, .height = 120, .visible = false});
    }
    // Closes the screen again, as the benchmark creates one Chat after another.
    ~Chat() override { Screen::Close(); }

    // Takes the total to reach, not the number to add: after 20 lines, SayUntil(20) adds nothing
    // and SayUntil(21) adds one.
    void SayUntil(int lines) {
        for (; said < lines; said++)
            BattleFieldUI::Instance()->m_ChattingUI->AddChatDic(
                ChatData::Said(7, "Isa", "Who joins me against the Slime King?", E_CHAT_TYPE::CHANNEL, "", 7));
    }
    double SecondsToOpen(const UIControlType* window) {
        // Includes a frame, so that work the window puts off until then counts too.
        return Seconds([&] {
            OrvaneUIManager::OpenUIControl(window);
            engine.Frame();
        });
    }
    double SecondsToHear() {
        double least = 1e9; // the shortest time, as other processes may interrupt
        for (int i = 0; i < 50; i++)
            least = std::min(least, Seconds([&] {
                                 // Each turn adds a line, so the 50 turns go from 20 lines to 70,
                                 // or from 500 to 550.
                                 SayUntil(said + 1);
                                 engine.Frame();
                             }));
        return least;
    }

private:
    static double Seconds(const std::function<void()>& work) {
        const double start = ProcessorSeconds();
        work();
        return ProcessorSeconds() - start;
    }
    void TestBody() override {}
    int said = 0;
};

void AChatWindow(benchmark::State& state) {
    const UIControlType* window =
        state.range(0) ? UIControlType::PORTRAIT_CHATTING_POPUP_UI : UIControlType::GAME_POPUP_CHATTING;
    for (auto _ : state) {
        double least[2];
        // The flag is also the index into least. Each size gets a new Chat, so the second starts
        // without the lines of the first.
        for (const int many : {0, 1}) {
            Chat chat;
            chat.SayUntil(many ? 500 : 20);
            // The time to open is only reported; the limit below applies to new lines.
            state.counters[many ? "ms to open 500" : "ms to open 20"] = 1000 * chat.SecondsToOpen(window);
            chat.Wait(1);
            least[many] = chat.SecondsToHear();
        }
        state.SetIterationTime(least[1]);
        state.counters["times 20"] = least[1] / least[0];
        if (least[1] > 2 * least[0]) state.SkipWithError("a line among 500 costs more than twice one among 20");
    }
}
BENCHMARK(AChatWindow)
    ->ArgName("upright")
    ->Arg(0)
    ->Arg(1)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

} // namespace
