#include "features/guild/windows/GuildMain.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/util/ShareOf.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/ProgressBars.h"

COMPONENT(GuildMain);

void GuildMain::NameFields(Fields& f) {
    f("attendButton", attendButton);
    f("attendanceReward", attendanceReward);
    f("donationReward", donationReward);
    f("attendCount", attendCount);
    f("donated", donated);
    f("ownPoints", ownPoints);
    f("donationBar", donationBar);
    f("nextReward", nextReward);
    f("nextGift", nextGift);
    f.Action("ShowAttendanceRewards", &GuildMain::ShowAttendanceRewards);
    f.Action("ShowDonationRewards", &GuildMain::ShowDonationRewards);
    f.Action("ShowRanking", &GuildMain::ShowRanking);
}

void GuildMain::OnWake() {
    attendButton->Init(this, std::function<void()>([] { GuildCommands::Guild_UserAttend(); }));
    attendanceReward->Init(this, std::function<void()>([] { GuildCommands::Guild_UserAttendReward(); }));
    donationReward->Init(this, std::function<void()>([] { Guilds()->GetNextDonateReward(); }));
}

void GuildMain::Init() {
    Resubscribe(Guilds()->OnRefreshMain, Ref(this), &GuildMain::RefreshData);
    Guilds()->GetGuildAttendInfo(); // this raises OnRefreshMain
}

void GuildMain::RefreshData() {
    const GuildData* guild = Guilds()->MyGuild();
    if (!guild) return;
    using State = ClaimButton::State;
    attendButton->Show(Guilds()->IsAttend() ? State::Taken : State::Ready);
    attendanceReward->Show(Guilds()->IsAttendRewardReceive()               ? State::Taken
                           : Guilds()->IsAvailableReceiveAttendReward() ? State::Ready
                                                                        : State::NotYet);
    attendCount->SetText(Format("{0}", Guilds()->TodayAttendCount()));

    const auto steps = Guilds()->DonateRewardList();
    const int today = guild->GuildInfo.day_accure_donate, most = steps.empty() ? 0 : steps.back()->donate_point;
    donated->SetText(Format("{0:n0}/{1:n0}", today, most));
    donationBar->SetValue(ShareOf(today, most, 1));
    ownPoints->SetText(Format("{0:n0}", guild->GuildChar.DonatePoint));
    donationReward->Show(Guilds()->IsAvailableNextDonateReward()            ? State::Ready
                         : guild->GuildChar.DonateRewardStep >= steps.size() ? State::Taken
                                                                             : State::NotYet);
    const GuildDonateRewardData* next = Guilds()->GetNextRewardStep();
    nextReward->SetActive(next != nullptr);
    if (next) nextGift->Show(std::vector{GiftData(next->gift_type, next->gift, next->item_count)});
}

void GuildMain::ShowAttendanceRewards() {
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUILD_ATTENDENCE_REWARD);
}
void GuildMain::ShowDonationRewards() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUILD_POINT_REWARD); }
void GuildMain::ShowRanking() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUILD_RANKING); }
