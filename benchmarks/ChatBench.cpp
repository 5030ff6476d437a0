// The chat's windows with 20 and with 500 lines: a frame with one more line each, and opening them.
#include "engine/Engine.h"
#include "engine/Template.h"
#include "engine/draw/Screen.h"
#include "features/chat/ChattingPopupUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/SampleBundles.h"
#include "sample/server/SampleData.h"

#include <benchmark/benchmark.h>

namespace {

struct Chatting {
    explicit Chatting(int lines) {
        CustomConfig::LoadDefault();
        SampleBundles::Mount();
        SampleData::Load();
        Screen::Open({.width = 214, .height = 120, .visible = false});
        OrvaneUIManager::Instance()->g_bCanLoad = true;
        BattleFieldUI::Instance()->CreateBFUIs();
        for (int i = 0; i < lines; i++) Say();
    }
    void Say() {
        BattleFieldUI::Instance()->m_ChattingUI->AddChatDic(
            ChatData::Said(7, "Isa", "Who joins me against the Slime King?", E_CHAT_TYPE::CHANNEL, "", 7));
    }
    Engine engine;
};

const UIControlType* Window(const benchmark::State& state) {
    return state.range(1) ? UIControlType::PORTRAIT_CHATTING_POPUP_UI : UIControlType::GAME_POPUP_CHATTING;
}

} // namespace

static void AChatWindowHearsLines(benchmark::State& state) {
    Chatting chat(static_cast<int>(state.range(0)));
    OrvaneUIManager::OpenUIControl(Window(state));
    for (int i = 0; i < 20; i++) chat.engine.Frame();
    for (auto _ : state) chat.Say(), chat.engine.Frame();
}
BENCHMARK(AChatWindowHearsLines)->ArgsProduct({{20, 500}, {0, 1}})->Iterations(100)->Unit(benchmark::kMicrosecond);

static void AChatWindowOpens(benchmark::State& state) {
    Chatting chat(static_cast<int>(state.range(0)));
    for (auto _ : state) OrvaneUIManager::OpenUIControl(Window(state)), chat.engine.Frame();
}
BENCHMARK(AChatWindowOpens)->ArgsProduct({{500}, {0, 1}})->Iterations(1)->Unit(benchmark::kMillisecond);
