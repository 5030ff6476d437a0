#include "features/marriage/service/WeddingReenterButton.h"

#include "engine/Fields.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/field/JoinReply.h"
#include "game/field/WayBack.h"
#include "game/hud/HudWidgetRow.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"

COMPONENT(WeddingReenterButton);

static const HudWidgetRow wayBack{HudWidget::WeddingReenter, "WeddingReenterButton", HudWidgetRow::Plain,
                                  HudAnchor::MiddleRight, {-7, 2, -2}};
static const bool showsAtJoins = OnJoin.Add([] {
    const auto widget = BattleFieldUI::Instance()->ObjectOf(HudWidget::WeddingReenter);
    if (widget) widget->Get<WeddingReenterButton>()->Init();
});
static const bool goesFirst = OnFirstJoin.Add([] {
    int serverKey, marryID;
    if (WeddingManager::Instance()->GetInvitationInfo(serverKey, marryID)) WayBack::Begin();
});

void WeddingReenterButton::NameFields(Fields& f) { f("button", button); }

void WeddingReenterButton::Init() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    CoroutineManager::Instance()->AddCoroutine(this, ShowWhileOpen());
    button->Init(this, &WeddingReenterButton::RequestReenterWeddingHall);
    auto& onSceneChange = GameSceneManager::Instance()->OnStartSceneChange;
    onSceneChange.RemoveOwner(this);
    onSceneChange.Add(this, [this](const GameScene* next) {
        if (next != GameScene::Wedding) return;
        button->Object().SetActive(false); // the player has entered, with or without this button
        WayBack::End();
    });
}

Routine WeddingReenterButton::ShowWhileOpen() {
    button->Object().SetActive(true);
    while (button->Object().ActiveSelf() && WeddingManager::Instance()->GetInvitationInfo(serverKey, marryID))
        co_yield CoroutineManager::Wait(60);
    button->Object().SetActive(false);
}

/// Only sends one request, since the hall may have closed by the second time.
void WeddingReenterButton::RequestReenterWeddingHall() {
    constexpr int question = 263874;
    WayBack::End();
    const auto goBack = [this] {
        if (WeddingManager::Instance()->RequestWeddingHallEnter(serverKey, marryID)) button->Object().SetActive(false);
    };
    const auto forget = [this] {
        WeddingManager::Instance()->RemoveInvitationInfo();
        button->Object().SetActive(false);
    };
    OrvaneUIManager::YesNoPopup(cText::GetText(question), Bound(this, goBack), Bound(this, forget));
}
