#include "app/settings/powersaving/PowerSavingWindows.h"

#include "app/settings/powersaving/PowerSavingManager.h"
#include "game/Window.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

COMPONENT(PowerSavingUI);
COMPONENT(PowerSavingRewardHistoryPopup);

static constexpr int LightUpText = 264207;

static PowerSavingManager& Mode() { return *PowerSavingManager::Instance(); }

// The dark screen.

void PowerSavingUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("ElyCount", ElyCount);
    f("ExpCount", ExpCount);
    f("DyingAlarmText", DyingAlarmText);
    f("SettingPopup", SettingPopup);
    f("LockOffBtn", LockOffBtn);
    f("SettingBtn", SettingBtn);
    f("SettingPopupCloseBtn", SettingPopupCloseBtn);
    f("SettingElements", SettingElements);
}

void PowerSavingUI::OnWake() {
    LockOffBtn->Init(this, &PowerSavingUI::OnClickLockOff);
    SettingBtn->Init(this, &PowerSavingUI::OnClickSetting);
    SettingPopupCloseBtn->Init(this, &PowerSavingUI::OnClickSettingClose);
    const auto& choices = Mode().Setting->Elements();
    for (int i = 0; i < std::ssize(SettingElements->ToggleBtns()); i++) {
        const bool isOffered = i < std::ssize(choices);
        SettingElements->ToggleBtns()[static_cast<size_t>(i)]->Object().SetActive(isOffered);
        if (isOffered) SettingElements->SetText(i, choices[static_cast<size_t>(i)].LangId);
    }
    BackKeyCloses::AddTo(*SettingPopup, [this] { OnClickSettingClose(); });
    SettingPopup->SetActive(false);
    OnFixedStep();
}

void PowerSavingUI::OnFixedStep() {
    ElyCount->SetText(Format("{0:n0}", Mode().GainEly));
    ExpCount->SetText(Format("{0:n0}", Mode().GainExp));
    DyingAlarmText->SetActive(!Mode().IsCharcterAlive);
}

void PowerSavingUI::ComeToFront() {
    float depth = -670;
    for (const Ref<OrvaneUIControl>& each : {Ref<OrvaneUIControl>(this), lockOffConfirmPopup}) {
        if (!each || each->isDestroyed()) continue;
        const Vector3 place = Object().Position();
        each->Object().SetPosition({place.x, place.y, std::exchange(depth, depth - 20)});
    }
}

void PowerSavingUI::OnClickLockOff() {
    if (lockOffConfirmPopup && !lockOffConfirmPopup->isDestroyed()) return;
    lockOffConfirmPopup = OrvaneUIManager::YesNoPopup(cText::GetText(LightUpText), Bound(this, [this] { Close(); }));
    ComeToFront();
}

void PowerSavingUI::Close() {
    OrvaneUIWindow::Close();
    if (const auto question = std::exchange(lockOffConfirmPopup, nullptr)) question->CloseIfNotDestoried();
    if (const auto mode = PowerSavingManager::Instance()) mode->OnClosed(*this);
}

void PowerSavingUI::ShowSettings(bool shown) {
    SettingPopup->SetActive(shown);
    SettingBtn->Object().SetActive(!shown);
    LockOffBtn->Object().SetActive(!shown);
}

void PowerSavingUI::OnClickSetting() {
    ShowSettings(true);
    SettingElements->SetSelectedIndex(std::max(Mode().GetIndexAutoStartElement(), 0));
}

void PowerSavingUI::OnClickSettingClose() {
    ShowSettings(false);
    Mode().SetWaitTimeIndex(SettingElements->SelectedIndex());
}

// The summary.

PowerSavingResultData::PowerSavingResultData(Items items, Pets pets, int ely, int exp)
    : GainedItems(std::move(items)), GainedPets(std::move(pets)), GainedEly(ely), GainedExp(exp) {}

void PowerSavingRewardHistoryPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("ExpText", ExpText);
    f("ElyText", ElyText);
    f("List", List);
    f("slots", slots);
}

void PowerSavingRewardHistoryPopup::SetScreen(const OpenRequest& data) {
    const auto& gains = RequestAs<PowerSavingResultData>(data);
    std::vector<std::shared_ptr<IOrvaneGoods>> all(gains.GainedPets.begin(), gains.GainedPets.end());
    all.insert(all.end(), gains.GainedItems.begin(), gains.GainedItems.end());
    slots->Show(all);
    List->SetActive(!all.empty());
    ExpText->SetText(Format("{0:n0}", gains.GainedExp));
    ElyText->SetText(Format("{0:n0}", gains.GainedEly));
}
