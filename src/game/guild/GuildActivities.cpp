#include "game/guild/GuildActivities.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"

// Attendance.

void GuildActivities::GetGuildAttendInfo(Work after) {
    RequestPause& pause = Guilds()->m_requestAttendTime;
    if (!pause.IsOn()) {
        pause.Start();
        GuildCommands::Guild_RequestGuildAttendInfo(std::move(after));
    } else if (after) after();
    OnRefreshMain();
}

void GuildActivities::UpdateGuildAttendInfo(const GSObject& reply) {
    RecordReader("attendance", reply)("1", yesterdayAttendCount)("2", todayAttendCount)("3", isAttend)(
        "4", isAttendRewardReceive);
}

void GuildActivities::AttendCurrentCharacter() {
    todayAttendCount++;
    isAttend = true;
    if (GuildMember* own = Guilds()->Members.Find(OwnData().CID)) own->isAttended = true;
}

bool GuildActivities::IsAvailableReceiveAttendReward() const {
    const GuildData* own = Guilds()->MyGuild();
    const auto rewards = Guilds()->AttendRewardList();
    return own && !own->GuildChar.IsNewbie && !rewards.empty() && yesterdayAttendCount >= rewards.front()->member_count;
}

// Today's donations.

void GuildActivities::CountDonation(int points) {
    GuildData* guild = Guilds()->MyGuild();
    if (!guild) return;
    guild->useable_accrue_donate += points;
    guild->GuildChar.DonatePoint += points;
    guild->GuildInfo.day_accure_donate += points;
    guild->GuildInfo.exp_point += points;
    Guilds()->ReCalculateLevel();
    Guilds()->OnRefreshInfo();
    OnRefreshMain();
}

std::vector<const GuildDonateRewardData*> GuildActivities::DonateRewardList() const {
    const GuildData* own = Guilds()->MyGuild();
    return own ? Guilds()->DonateRewardsOf(own->GuildInfo.attr) : std::vector<const GuildDonateRewardData*>();
}

const GuildDonateRewardData* GuildActivities::GetNextRewardStep() const {
    for (const GuildDonateRewardData* step : DonateRewardList())
        if (step->donate_point > Guilds()->MyGuild()->GuildInfo.day_accure_donate) return step;
    return nullptr;
}

bool GuildActivities::IsAvailableNextDonateReward() const {
    const auto steps = DonateRewardList();
    const GuildData* own = Guilds()->MyGuild();
    if (!own || own->GuildChar.DonateRewardStep >= steps.size()) return false;
    const auto next =
        std::ranges::find(steps, own->GuildChar.DonateRewardStep + 1, &GuildDonateRewardData::donate_reward_step);
    return next != steps.end() && own->GuildInfo.day_accure_donate >= (*next)->donate_point;
}

void GuildActivities::GetNextDonateReward(Work after) {
    static constexpr int gotText = 260295;
    if (!IsAvailableNextDonateReward()) return;
    const GuildDonateRewardData& row = *DonateRewardList()[Guilds()->MyGuild()->GuildChar.DonateRewardStep];
    GuildCommands::Guild_Daily_Donate_Reward(row.donate_point, [&row, after] {
        WindowAnswers::ShowItems(GiftData(row.gift_type, row.gift, row.item_count), cText::GetText(gotText), 3);
        if (GuildData* own = Guilds()->MyGuild()) own->GuildChar.DonateRewardStep++;
        if (after) after();
    });
}

void GuildActivities::GetDonateRewardAll() {
    static constexpr int nothingLeftText = 261918;
    const auto steps = DonateRewardList();
    if (!steps.empty() && Guilds()->MyGuild()->GuildChar.DonateRewardStep >= steps.size())
        return OrvaneUIManager::YesPopup(nothingLeftText);
    // Wait until this reply has been handled: only then can the same command be sent again.
    GetNextDonateReward([] {
        GlobalDispatchTimer::Instance()->PushJob([] {
            if (Guilds()->IsAvailableNextDonateReward()) Guilds()->GetDonateRewardAll();
        });
    });
}

// Quests.

std::vector<const GuildQuestData*> GuildActivities::LoadGuildQuestData() const {
    const GuildData* own = Guilds()->MyGuild();
    return own ? Guilds()->QuestsOf(own->GuildInfo.attr) : std::vector<const GuildQuestData*>();
}

int GuildActivities::GetCurrentQuestIdx() const {
    const auto quests = LoadGuildQuestData();
    const auto found = std::ranges::find(quests, guildQuestID, &GuildQuestData::guild_quest_id);
    if (found != quests.end()) m_curQuestIdx = static_cast<int>(found - quests.begin());
    else if (guildQuestID == -1) m_curQuestIdx = -1;
    return m_curQuestIdx < std::ssize(quests) ? m_curQuestIdx : -1;
}

const GuildQuestData* GuildActivities::GetCurrentGuildQuest() const {
    const int index = GetCurrentQuestIdx();
    return guildQuestID > 0 && index >= 0 ? LoadGuildQuestData()[static_cast<size_t>(index)] : nullptr;
}

eQuestCompleteType GuildActivities::CurrQuestType() const {
    const GuildQuestData* quest = guildQuestID == -1 ? nullptr : Guilds()->GetGuildQuestData(guildQuestID);
    return quest ? eQuestCompleteType{quest->guild_quest_type} : eQuestCompleteType::NONE;
}

bool GuildActivities::IsAvailGetGuildQuestReward() const {
    const GuildQuestData* quest = GetCurrentGuildQuest();
    return quest && guildQuestCount >= quest->guild_quest_count;
}

bool GuildActivities::AvailableGuildQuest() const {
    const GuildData* own = Guilds()->MyGuild();
    return own && own->GuildChar.JoinElapsedTime < 0;
}

void GuildActivities::SetQuestCount(eQuestCompleteType type, int count) {
    if (type != CurrQuestType() || count < guildQuestCount) return;
    guildQuestCount = count;
    if (IsAvailGetGuildQuestReward()) Guilds()->SetNewQuestReward(true);
    OnRefreshQuest();
}

void GuildActivities::AddQuestCount(eQuestCompleteType type) { SetQuestCount(type, guildQuestCount + 1); }

void GuildActivities::ClearGuildQuest(eQuestCompleteType type) {
    if (const GuildQuestData* quest = GetCurrentGuildQuest()) SetQuestCount(type, quest->guild_quest_count);
}

// Skills.

/// Returns the index of a skill's slot. The type DUMMY has no slot, so the types after it move up by one.
int GuildActivities::SlotIndexOf(GuildSkillType type) {
    return static_cast<int>(type) - (type > GuildSkillType::DEF_PER);
}

void GuildActivities::SetSkillList(std::vector<const GuildSkillData*> skills) {
    skillList = std::move(skills);
    UpdateGuildSkillStat();
}

void GuildActivities::Learn(const std::vector<int>& skillIds) {
    auto learned = skillList.empty() ? Guilds()->GetDefaultGuildSkillList() : skillList;
    for (const int id : skillIds) {
        const GuildSkillData* skill = Guilds()->GetGuildSkillData(id);
        if (!skill || skill->SkillType() == GuildSkillType::DUMMY) continue;
        const auto slot = static_cast<size_t>(SlotIndexOf(skill->SkillType()));
        if (slot < learned.size()) learned[slot] = skill;
    }
    SetSkillList(std::move(learned));
}

void GuildActivities::RequestGuildSkillList(Work after) {
    RequestPause& pause = Guilds()->m_requestSkillTime;
    if (pause.IsOn()) {
        if (after) after();
        return OnRefreshSkill();
    }
    pause.Start();
    GuildCommands::Guild_RequestSkillList([this, after](const Record& reply) {
        Learn(RecordReader("guild skills", *reply).Get<std::vector<int>>("1"));
        if (after) after();
        OnRefreshSkill();
    });
}

int GuildActivities::GetApplySellPrice(int price) const {
    return price + SkillShareOf(GuildSkillType::ITEM_SELL_ELLY_SALE, price);
}

int CommonUtil::GetTotalSellPrice(int price, bool bonusTown) {
    const int64_t townBonus = bonusTown ? int64_t{price} * BasisType::TOWN_SELL_PRICE->GetInt() / 1000 : 0;
    return Guilds()->GetApplySellPrice(price) + static_cast<int>(townBonus);
}

int GuildActivities::GetApplyGrindingPrice(int price) const {
    return price - SkillShareOf(GuildSkillType::ITEM, price);
}

int GuildActivities::SkillShareOf(GuildSkillType type, int price) const {
    for (const GuildSkillData* skill : skillList)
        if (skill->SkillType() == type) return skill->ShareOf(price);
    return 0;
}
