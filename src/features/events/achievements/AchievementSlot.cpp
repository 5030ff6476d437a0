#include "features/events/achievements/AchievementSlot.h"

#include "game/Window.h"
#include "user/records/DCharAchieve.h"

COMPONENT(AchievementSlot);

void AchievementSlot::NameFields(Fields& f) {
    f("icon", icon);
    f("iconTMesh", iconTMesh);
    f("Name", Name);
    f("desc", desc);
    f("iconMask", iconMask);
    f("rcvBtn", rcvBtn);
    f("reward", reward);
}

void AchievementSlot::OnWake() {
    usualIcon = icon->SpriteName();
    rcvBtn->Init(this, &AchievementSlot::OnClickRcvBtn);
}

void AchievementSlot::Init(std::shared_ptr<DCharAchieve> shown, SelectSlotDelegate action) {
    achieve = std::move(shown);
    SelectSlotAction = std::move(action);
    SetDistplayData();
}

void AchievementSlot::OnClickRcvBtn() {
    if (const auto action = SelectSlotAction) action(this);
}

void AchievementSlot::SetDistplayData() {
    const AchieveDatas& row = *achieve->data;
    const bool hasReward = row.giftData.gift_type != 0 && row.giftData.item_count > 0;
    reward->Show(hasReward ? std::vector{row.giftData} : std::vector<GiftData>());
    GetAchieveIcon();

    const size_t quote = row.name.find('"');
    const std::string counter = Format("({0:n0}/{1:n0})", std::min(achieve->count(), row.count), row.count);
    Name->SetText(row.name.substr(0, quote));
    desc->SetText(quote == std::string::npos ? counter : row.name.substr(quote + 1) + " " + counter);

    iconMask->SetActive(achieve->isRewarded());
    rcvBtn->Show(achieve->isRewarded()   ? ClaimButton::Taken
                 : achieve->canRecieve() ? ClaimButton::Ready
                                         : ClaimButton::NotYet);
}

void AchievementSlot::GetAchieveIcon() {
    struct Icon {
        const char* sprite;
        std::initializer_list<int> contents;
    };
    static const Icon icons[] = {
        {"ach_001", {47}}, {"ach_002", {33, 51}}, {"ach_003", {49}}, {"ach_004", {25, 35, 50}},
        {"ach_005", {4, 20, 46}}, {"ach_006", {5, 48}}, {"ach_007", {9, 56}}, {"ach_008", {31}},
        {"ach_009", {34, 57}}, {"ach_010", {53}}, {"ach_011", {1, 15, 17, 41}}, {"ach_012", {16, 30, 59}},
        {"ach_013", {45}}, {"ach_014", {32, 44}}, {"ach_015", {3}}, {"ach_016", {18, 19, 43}},
        {"ach_017", {2, 42}}, {"ach_018", {8}}, {"ach_019", {40}}, {"ach_020", {23}},
        {"ach_022", {6, 24}}, {"ach_023", {55}}, {"ach_024", {58}}, {"ach_025", {65}},
        {"ach_026", {66}}, {"ach_027", {64}},
    };
    const int content = achieve->data->contents_type;
    const auto found =
        std::ranges::find_if(icons, [=](const Icon& each) { return std::ranges::count(each.contents, content) > 0; });
    icon->SetSprite(found == std::end(icons) ? usualIcon : found->sprite);

    static constexpr int periods[] = {920001, 920002, 920003, 920004}; // daily, weekly, monthly, permanent
    const int period = static_cast<int>(achieve->data->categoryType) - 1;
    if (period >= 0 && period < std::ssize(periods)) iconTMesh->SetText(cText::GetText(periods[period]));
}
