/*
 * Leads the player through a gender change in three steps: the change shown, the confirmation and
 * the result. SetScreen fills all three at once, so later steps only switch what is visible.
 * OnClickUse consumes the item through the guard, and the answer decides between the result step
 * and closing; OnClickOk then leaves for the character list.
 */
#include "features/growth/identity/GenderConvertUI.h"

#include "game/Window.h"
#include "game/travel/CommonUtilScene.h"
#include "ground/data/texts/FilledText.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

COMPONENT(GenderConvertUI);

static constexpr int ShowText = 269377, ConfirmText = 269378, ResultText = 269379, MaleText = 261124,
                     FemaleText = 261125;
static constexpr int UseStep = 1, ResultStep = 2;

static const char* GetGenderIcon(GenderType gender) { return gender == GenderType::MALE ? "c_icon_117" : "c_icon_118"; }
static GenderType Other(GenderType gender) {
    return gender == GenderType::MALE ? GenderType::FEMALE : GenderType::MALE;
}

void GenderConvertUI::NameFields(Fields& f) {
    StepPopup::NameFields(f);
    f("showText", showText);
    f("beforeSprite", beforeSprite);
    f("afterSprite", afterSprite);
    f("acceptBtn", acceptBtn);
    f("confirmText", confirmText);
    f("confirmButtons", confirmButtons);
    f("useBtn", useBtn);
    f("resultText", resultText);
    f("resultSprite", resultSprite);
    f("okBtn", okBtn);
}

void GenderConvertUI::OnWake() {
    acceptBtn->OnClick.Add(this, [this] { MoveNextStep(); });
    useBtn->OnClick.Add(this, &GenderConvertUI::OnClickUse);
    okBtn->OnClick.Add(this, &GenderConvertUI::OnClickOk);
}

void GenderConvertUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<GamePopup_GenderConvertUI>(data);
    targetItem = request.targetItem;
    // Taken from the request and worked out once, so the result picture doesn't depend on the
    // hero's stored gender, which changes on success.
    const GenderType now = request.curGenderType, then = Other(now);
    showText->SetText(FilledText(
        ShowText, {{ReplacingValueType::GENDER, cText::GetText(now == GenderType::MALE ? MaleText : FemaleText)}}));
    confirmText->SetText(cText::GetText(ConfirmText));
    resultText->SetText(cText::GetText(ResultText));
    beforeSprite->SetSprite(GetGenderIcon(now));
    afterSprite->SetSprite(GetGenderIcon(then));
    resultSprite->SetSprite(GetGenderIcon(then));
    // OnClickUse hides the buttons, so a popup that is filled again has to bring them back.
    confirmButtons->SetActive(true);
    GoToStep(0);
}

// There is no going back while the guard is closed, nor from the result, where OnClickOk is the
// way out.
bool GenderConvertUI::OnClickBackBtn() { return curIdx != ResultStep && guard.IsOpen() && StepPopup::OnClickBackBtn(); }

void GenderConvertUI::OnClickUse() {
    // A tap while the guard is closed ends here, before the item is used again.
    if (curIdx != UseStep || !guard.IsOpen()) return;
    confirmButtons->SetActive(false);
    targetItem->ItemConsumer->Use(
        guard, [this](const RequestGuard::Answer& answer) { answer ? GoToStep(ResultStep) : CloseIfNotDestoried(); });
}

void GenderConvertUI::OnClickOk() {
    Close();
    CommonUtil::GoToCharacterList(true);
}
