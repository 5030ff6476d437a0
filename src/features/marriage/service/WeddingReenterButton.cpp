#include "features/marriage/service/WeddingReenterButton.h"

#include "engine/Fields.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/field/JoinReply.h"
#include "game/field/WayBack.h"
#include "game/hud/HudWidgetRow.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(WeddingReenterButton);

static const HudWidgetRow wayBack{HudWidget::WeddingReenter, "WeddingReenterButton", HudWidgetRow::Plain,
                                  HudAnchor::MiddleRight, {-7, 2, -2}};
static const bool showsAtJoins = OnJoin.Add([] {
    const auto widget = BattleFieldUI::Instance()->ObjectOf(HudWidget::WeddingReenter);
    if (widget) widget->Get<WeddingReenterButton>()->Init();
});

void WeddingReenterButton::NameFields(Fields& f) { f("button", button); }

void WeddingReenterButton::Init() {
    const bool wasLost = WeddingManager::Instance()->GetInvitationInfo(serverKey, marryID);
    button->Object().SetActive(wasLost);
    if (!wasLost) return;
    button->Init(this, &WeddingReenterButton::RequestReenterWeddingHall);
    WayBack::Begin();
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    CoroutineManager::Instance()->AddCoroutine(this, ForgetInTime());
}

Routine WeddingReenterButton::ForgetInTime() {
    const int hero = OwnData().CID;
    co_yield CoroutineManager::Wait(WayBack::Patience);
    if (const auto own = FindOwnData(); own && own->CID == hero) Forget();
}

/// It works once: the way back may be closed by then.
void WeddingReenterButton::RequestReenterWeddingHall() {
    constexpr int question = 263874;
    WayBack::End();
    const auto goBack = [this] {
        WeddingManager::Instance()->RequestWeddingHallEnter(serverKey, marryID);
        Forget();
    };
    OrvaneUIManager::YesNoPopup(cText::GetText(question), Bound(this, goBack), Bound(this, [this] { Forget(); }));
}

void WeddingReenterButton::Forget() {
    WeddingManager::Instance()->RemoveInvitationInfo();
    button->Object().SetActive(false);
}
