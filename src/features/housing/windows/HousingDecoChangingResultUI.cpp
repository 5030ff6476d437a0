#include "features/housing/windows/HousingDecoChangingResultUI.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "features/housing/HousingIcons.h"
#include "features/housing/scene/GameScene_House.h"
#include "game/Window.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"

COMPONENT(HousingDecoChangingResultUI);

static constexpr int RisenText = 262692, FallenText = 262693;
static constexpr float SecondsToWait = 2, SecondsToShow = 10.f / 3, DegreesPerSecond = -60;
static constexpr Color Up{0.3f, 0.941f, 0.05f, 1}, Down{1, 0.55f, 0.55f, 1};

namespace {
struct GamePopup_HousingDecoChangingData : UICreateData {
    const HouseOptionData* nowOptionData = nullptr;
    const HouseOptionData* nextOptionData = nullptr;
};
} // namespace
static PerRun<Ref<HousingDecoChangingResultUI>> nowShowingResultUI;

void HousingDecoChangingResultUI::ShowUIIfNeed(int beforeDecoPoint, int afterDecoPoint) {
    if (*nowShowingResultUI) return;
    const auto request = std::make_shared<GamePopup_HousingDecoChangingData>();
    request->nowOptionData = HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(beforeDecoPoint);
    request->nextOptionData = HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(afterDecoPoint);
    if (request->nextOptionData && request->nextOptionData != request->nowOptionData)
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_DECO_CHANGING_RESULT, request);
}

void HousingDecoChangingResultUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("panel", panel);
    f("backLight", backLight);
    f("gradeChangingIcon", gradeChangingIcon);
    f("title", title);
    f("gradeIcon", gradeIcon);
    f("showBlendingModel", showBlendingModel);
    f("optionChangingShowers", optionChangingShowers);
}

void HousingDecoChangingResultUI::OnWake() {
    *nowShowingResultUI = this;
    OnClose.Add(this, [] { *nowShowingResultUI = nullptr; });
    showBlendingModel->InitAsInspected(0);
}

void HousingDecoChangingResultUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<GamePopup_HousingDecoChangingData>(data);
    CoroutineManager::Instance()->AddCoroutine(
        this, WaitBattlePowerMsgbar(request.nowOptionData, request.nextOptionData), 0, true);
}

/// Waits until the notification about the battle power has been shown.
Routine HousingDecoChangingResultUI::WaitBattlePowerMsgbar(const HouseOptionData* now, const HouseOptionData* next) {
    panel->SetActive(false);
    co_yield CoroutineManager::Wait(SecondsToWait);
    if (!GameScene_House::Shown()) {
        Close();
        co_return;
    }
    panel->SetActive(true);
    Show(*now, *next);
}

static const OptionGameData* OptionAt(const std::vector<int>& ids, size_t index) {
    const OptionGameData* option =
        index < ids.size() ? OptionDataManager::Instance()->GetOptionData(ids[index]) : nullptr;
    return option && !option->isError ? option : nullptr;
}

static void ShowOption(SceneObject& row, const OptionGameData* before, const OptionGameData* after) {
    row.SetActive(before || after);
    if (!before && !after) return;
    const auto text = [&](const char* name) { return row.Find(name)->Get<CustomTextMesh>(); };
    text("Name")->SetText(Constants::GetOptionNameByOptionType((before ? before : after)->optionType));
    text("Before")->SetText(before ? before->GetValueString(0) : "-");
    text("After")->SetText(after ? after->GetValueString(0) : "-");
    const bool falls = !after || (before && after->optionDefaultValue < before->optionDefaultValue);
    text("After")->SetColor(falls ? Down : Up);
}

void HousingDecoChangingResultUI::Show(const HouseOptionData& now, const HouseOptionData& next) {
    HousingIcons::ShowOption(*gradeIcon, next.house_opt_id);
    title->SetText(cText::GetText(now.furni_point < next.furni_point ? RisenText : FallenText));
    const bool falls = now.furni_point > next.furni_point;
    backLight->SetActive(!falls);
    if (falls) {
        const Vector3 place = gradeChangingIcon->LocalPosition();
        gradeChangingIcon->SetLocalPosition({place.x, -place.y, place.z});
        gradeChangingIcon->SetLocalRotation(Quaternion::Euler(0, 0, 180));
        gradeChangingIcon->Get<Kit2dSprite>()->SetSprite("arrow_loss");
    }
    const auto before = now.GetOptionIDs(), after = next.GetOptionIDs();
    for (size_t i = 0; i < optionChangingShowers.size(); i++)
        ShowOption(*optionChangingShowers[i], OptionAt(before, i), OptionAt(after, i));
    showBlendingModel->StartBlending(0, 1, SecondsToShow, Bound(this, [this](Ref<MyUIBlendingModel>) { Close(); }));
}

void HousingDecoChangingResultUI::OnFrame() {
    if (backLight->ActiveInScene())
        backLight->SetLocalRotation(backLight->LocalRotation() *
                                    Quaternion::Euler(0, 0, DegreesPerSecond * Clock::UnscaledDeltaTime()));
}
