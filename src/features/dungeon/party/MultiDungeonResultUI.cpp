#include "features/dungeon/party/MultiDungeonResultUI.h"

#include "features/dungeon/party/MultiDungeonResult_RankingUI.h"
#include "features/dungeon/party/MultiDungeonResult_RewardSelectUI.h"
#include "game/Window.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/Notices.h"

COMPONENT(MultiDungeonResultUI);

Window_MultiDungeonResult::Window_MultiDungeonResult(DungeonRewards rewardList)
    : ScreenRequest(UIScreen::WINDOW_MULTI_DUNGEON_RESULT), rewardList(std::move(rewardList)) {}

void MultiDungeonResultUI::OnWake() {
    const auto follows = [this](UIState& state, auto& screen) {
        state.enterAction.Add(this, [&screen](const OpenRequest& data) {
            screen->Object().SetActive(true);
            screen->Init(data, true);
        });
        state.exitAction.Add(this, [&screen] { screen->Object().SetActive(false); });
    };
    follows(UIState_Ranking, rankingUI);
    follows(UIState_RewardSelect, rewardSelectUI);
}

void MultiDungeonResultUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    GotoState(&UIState_Default);
    CoroutineManager::Instance()->AddCoroutine(this, FadeIn(RequestAs<Window_MultiDungeonResult>(data).rewardList));
    CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_SETTING);
}

Routine MultiDungeonResultUI::FadeIn(DungeonRewards rewardList) {
    for (float alpha = fadeInSpeed; alpha < 255; alpha += fadeInSpeed) {
        AlphaBack->SetAlpha(alpha / 255);
        co_yield CoroutineManager::Wait(0.01f);
    }
    AlphaBack->SetAlpha(1);
    GotoState(&UIState_Ranking, std::make_shared<Window_MultiDungeonResult_Ranking>(std::move(rewardList)));
}

bool MultiDungeonResultUI::OnClickBackBtn() {
    WarnInField(RefusalTexts::PleaseWait);
    return false;
}

void MultiDungeonResultUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("fadeInSpeed", fadeInSpeed);
    f("AlphaBack", AlphaBack);
    f("rankingUI", rankingUI);
    f("rewardSelectUI", rewardSelectUI);
}
