/*
 * Fills two popups that list rewards with the condition for each. The shared SetScreen asks the
 * derived popup for its Steps and hands them to the list, whose slots paint one step each, so
 * another popup of this kind would need only its own Steps.
 */
#include "features/guild/windows/GuildRewardPopups.h"

#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(GuildAttendenceRewardSlot);
COMPONENT(GuildAttendenceRewardPopup);
COMPONENT(GuildPointRewardPopup);

void GuildAttendenceRewardSlot::NameFields(Fields& f) {
    f("rewardIcon", rewardIcon);
    f("rewardTMesh", rewardTMesh);
    f("rewardNameTMesh", rewardNameTMesh);
    f("receiveMark", receiveMark);
}

void GuildAttendenceRewardSlot::Init(const GuildRewardStep& step) {
    rewardIcon->Show(std::vector{step.gift});
    rewardTMesh->SetText(step.condition);
    rewardNameTMesh->SetText(CommonUtil::GetGiftDataToNameAndCount(step.gift));
    receiveMark->SetActive(step.isReceived);
}

void GuildRewardLadder::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    list.NameFields(f);
}
void GuildRewardLadder::SetScreen(const OpenRequest&) { list.Show(Steps()); }

// These steps leave isReceived at false, so the slots of this popup show no receive mark.
std::vector<GuildRewardStep> GuildAttendenceRewardPopup::Steps() const {
    std::vector<GuildRewardStep> steps;
    for (const GuildAttendanceRewardData* row : Guilds()->AttendRewardList())
        steps.push_back(
            {{row->gift_type, row->gift, row->item_count},
             FilledText(ValueTexts::People, {{ReplacingValueType::COUNT, Format("{0:n0}", row->member_count)}})});
    return steps;
}

std::vector<GuildRewardStep> GuildPointRewardPopup::Steps() const {
    static constexpr int pointsText = 260015;
    const auto guilds = GuildManager::Instance();
    // A player without a guild counts as having received nothing.
    const size_t received = guilds->MyGuild() ? guilds->MyGuild()->GuildChar.DonateRewardStep : 0;
    std::vector<GuildRewardStep> steps;
    // While a row is added, steps.size() is its index. With 2 steps received, rows 0 and 1 are
    // marked and row 2 isn't, which relies on the list being in the order in which rewards are
    // received.
    for (const GuildDonateRewardData* row : guilds->DonateRewardList())
        steps.push_back({{row->gift_type, row->gift, row->item_count},
                         Format("{0:n0}{1}", row->donate_point, cText::GetText(pointsText)),
                         steps.size() < received});
    return steps;
}
