#include "features/events/achievements/AchievementUI.h"

#include "features/events/achievements/AchievementSlot.h"
#include "game/Window.h"
#include "game/events/AchieveDataManager.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/records/DCharAchieve.h"

COMPONENT(AchievementUI);

using Category = eAchieveCategoryType;

static constexpr int AchievementRewardText = 261006;

void AchievementUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("toggleGroup", toggleGroup);
    list.NameFields(f, "scrollArea", "AchvSlotTemplate");
    f("newIconGO", newIconGO);
}

void AchievementUI::OnWake() {
    toggleGroup->OnChange.Add(this, [this](auto) { ChangeAchvGroup(); });
    Follow(this, [] {
        int64_t counted = 0;
        for (const Achieve& each : AchieveDataManager::Instance()->UserAchievementList()) counted += each->count();
        return counted;
    }, &AchievementUI::GenerateSlots);
}

void AchievementUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    const auto manager = AchieveDataManager::Instance();
    // this handler may remain from the last time the window was open
    manager->OnChangeAchieveList.Remove(this, &AchievementUI::GenerateSlots);
    manager->OnChangeAchieveList.Add(this, &AchievementUI::GenerateSlots);
    currAchvType = Category::None;
    ChangeAchvGroup();
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::Achieve, false);
}

void AchievementUI::ChangeAchvGroup() {
    const int tab = toggleGroup->SelectedIndex();
    const Category category = tab >= 0 && tab <= 3 ? Category{tab + 1} : Category::Daily;
    if (category == currAchvType) return;
    currAchvType = category;
    GenerateSlots();
    list.scrollArea->SetValue(0);
}

std::vector<AchievementUI::Achieve> AchievementUI::GetDisplayAchievementData(Category category) {
    std::vector<Achieve> shown;
    for (const Achieve& each : AchieveDataManager::Instance()->UserAchievementList())
        if (each->data->categoryType == category) shown.push_back(each);
    std::ranges::stable_sort(shown, {}, [](const Achieve& each) {
        return each->canRecieve() ? 0 : each->isRewarded() ? 2 : 1;
    });
    return shown;
}

void AchievementUI::GenerateSlots() {
    list.Show(GetDisplayAchievementData(currAchvType), Bound(this, [this](Ref<AchievementSlot> touched) {
                  if (touched->Data()->canRecieve()) RewardAchv(touched->Data());
              }));
    CheckShowNewIcon();
}

void AchievementUI::CheckShowNewIcon() {
    for (size_t tab = 0; tab < newIconGO.size(); tab++)
        newIconGO[tab]->SetActive(std::ranges::any_of(
            AchieveDataManager::Instance()->UserAchievementList(),
            [=](const Achieve& each) { return each->data->categoryType == Category(tab + 1) && each->canRecieve(); }));
}

/// After its reward is claimed, a permanent achievement continues with its next step. Other achievements stay claimed.
static void GoOn(DCharAchieve& achieve) {
    const AchieveDatas& row = *achieve.data;
    if (row.categoryType == Category::Always) {
        const auto steps = AchieveDataManager::Instance()->GetAchieveDatasList(Category::Always, row.groupId + 1);
        const auto next = std::ranges::find(steps, row.contents_type, &AchieveDatas::contents_type);
        if (next != steps.end()) return achieve.Init(&*next, achieve.count(), false);
    }
    achieve.SetRewarded(true);
}

void AchievementUI::RewardAchv(const Achieve& achieve) {
    // Updates the account even if the window has closed in the meantime.
    const auto claimed = [self = Ref(this), achieve, row = achieve->data] {
        WindowAnswers::ShowItems(row->giftData, cText::GetText(AchievementRewardText), 3);
        if (achieve->data == row) GoOn(*achieve); // unless a new day has replaced the achievement
        if (self) self->GenerateSlots();
    };
    AchieveDataManager::Instance()->AchieveReward(achieve->data->id, claimed, {});
}
