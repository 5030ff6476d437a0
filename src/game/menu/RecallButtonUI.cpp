#include "game/menu/RecallButtonUI.h"

#include "game/travel/ReturnMapService.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(RecallButtonUI);

void RecallButtonUI::Init() {
    OwnCharacterWidget::Init();
    recallButton->OnClick.Add(this, &RecallButtonUI::OnClickRecallButton);
}

void RecallButtonUI::Bind() {
    Watch(FindOwnData()->OnChangeRecallTime, [this] { StartRecallTimer(); });
}

void RecallButtonUI::StartRecallTimer() {
    CoroutineManager::Instance()->RemoveCoroutine(this, countDown);
    countDown = CoroutineManager::Instance()->AddCoroutine(this, CountDown());
}

Routine RecallButtonUI::CountDown() {
    while (character && !ReturnMapService(character).IsFree()) {
        const int seconds = ReturnMapService(character).GetRemainTime();
        remainRecallTimeTMesh->SetText(Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
        co_yield CoroutineManager::Wait(1);
    }
    remainRecallTimeTMesh->SetText("");
}

void RecallButtonUI::OnClickRecallButton() {
    if (character) ReturnMapService(character).Ask(Bound(this, [this] { OnPressRecallButton(); }));
}

void RecallButtonUI::OnPressRecallButton() {
    if (!character) return;
    const ReturnMapService service(character);
    const ReturnMapServiceResult result = service.Check();
    if (result == ReturnMapServiceResult::Success) service.SendRequest();
    else if (result == ReturnMapServiceResult::NoGold)
        OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_ELLY);
}

void RecallButtonUI::NameFields(Fields& f) {
    f("recallButton", recallButton);
    f("remainRecallTimeTMesh", remainRecallTimeTMesh);
}
