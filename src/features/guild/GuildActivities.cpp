#include "features/guild/GuildCommands.h"
#include "features/guild/GuildDonation.h"
#include "features/guild/GuildManager.h"
#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"

// Attendance.

void GuildManager::GetGuildAttendInfo(Work after) {
    if (m_requestAttendTime > 0) {
        if (after) after();
    } else {
        m_requestAttendTime = REQUEST_PULLING_DELAY;
        GuildCommands::Guild_RequestGuildAttendInfo(std::move(after));
    }
    OnRefreshMain();
}

void GuildManager::UpdateGuildAttendInfo(const GSObject& reply) {
    RecordReader("attendance", reply)("1", yesterdayAttendCount)("2", todayAttendCount)("3", isAttend)(
        "4", isAttendRewardReceive);
}

void GuildManager::AttendCurrentCharacter() {
    todayAttendCount++;
    isAttend = true;
    if (GuildMember* own = Members.Find(OwnData().CID)) own->isAttended = true;
}

bool GuildManager::IsAvailableReceiveAttendReward() const {
    const auto rewards = AttendRewardList();
    return myGuild && !myGuild->GuildChar.IsNewbie && !rewards.empty() &&
           yesterdayAttendCount >= rewards.front()->member_count;
}

// What the guild has donated today.

bool GuildManager::IsAvailableNextDonateReward() const {
    const auto steps = DonateRewardList();
    if (!myGuild || myGuild->GuildChar.DonateRewardStep >= steps.size()) return false;
    const auto next = std::ranges::find(steps, myGuild->GuildChar.DonateRewardStep + 1,
                                        &GuildDonateRewardData::donate_reward_step);
    return next != steps.end() && myGuild->GuildInfo.day_accure_donate >= (*next)->donate_point;
}

void GuildManager::GetNextDonateReward() {
    static constexpr int gotText = 260295;
    if (!IsAvailableNextDonateReward()) return;
    const GuildDonateRewardData& row = *DonateRewardList()[myGuild->GuildChar.DonateRewardStep];
    GuildCommands::Guild_Daily_Donate_Reward(row.donate_point, [this, &row] {
        if (const auto notices = NotificationUI::OfField())
            notices->ShowItemNotification(row.gift_type, row.gift, row.item_count, cText::GetText(gotText), {}, 3);
        if (myGuild) myGuild->GuildChar.DonateRewardStep++;
    });
}

void GuildManager::GetDonateRewardAll() {
    static constexpr int nothingLeftText = 261918;
    const auto steps = DonateRewardList();
    if (steps.empty()) return;
    const int donated = myGuild->GuildInfo.day_accure_donate;
    if (steps.back()->donate_point == donated) return GuildCommands::Tell(nothingLeftText);
    for (size_t i = myGuild->GuildChar.DonateRewardStep; i < steps.size() && steps[i]->donate_point <= donated; i++)
        GuildCommands::Guild_Daily_Donate_Reward(steps[i]->donate_point, {});
}

void CountGuildDonation(int points) {
    GuildData* guild = Guilds()->MyGuild();
    if (!guild) return;
    guild->useable_accrue_donate += points;
    guild->GuildChar.DonatePoint += points;
    guild->GuildInfo.day_accure_donate += points;
    guild->GuildInfo.exp_point += points;
    Guilds()->ReCalculateLevel();
    Guilds()->OnRefreshInfo();
    Guilds()->OnRefreshMain();
}

// Quests.

bool GuildManager::IsAvailGetGuildQuestReward() const {
    const GuildQuestData* quest = GetCurrentGuildQuest();
    return quest && guildQuestCount >= quest->guild_quest_count;
}

bool GuildManager::AvailableGuildQuest() const { return myGuild && myGuild->GuildChar.JoinElapsedTime < 0; }

void GuildManager::SetQuestCount(eQuestCompleteType type, int count) {
    if (type != CurrQuestType() || count < guildQuestCount) return;
    guildQuestCount = count;
    if (IsAvailGetGuildQuestReward()) SetNewQuestReward(true);
    OnRefreshQuest();
}

void GuildManager::AddQuestCount(eQuestCompleteType type) { SetQuestCount(type, guildQuestCount + 1); }

void GuildManager::ClearGuildQuest(eQuestCompleteType type) {
    if (const GuildQuestData* quest = GetCurrentGuildQuest()) SetQuestCount(type, quest->guild_quest_count);
}

// Skills.

void GuildManager::SetSkillList(std::vector<const GuildSkillData*> skills) {
    skillList = std::move(skills);
    if (const auto characters = CharacterManager::Instance()) characters->UpdateGuildSkillStat();
}

void GuildManager::Learn(const std::vector<int>& skillIds) {
    auto learned = skillList.empty() ? GetDefaultGuildSkillList() : skillList;
    for (const int id : skillIds) {
        const GuildSkillData* skill = GetGuildSkillData(id);
        if (!skill || skill->SkillType() == GuildSkillType::DUMMY) continue;
        const auto slot = static_cast<size_t>(SlotIndexOf(skill->SkillType()));
        if (slot < learned.size()) learned[slot] = skill;
    }
    SetSkillList(std::move(learned));
}

void GuildManager::RequestGuildSkillList(Work after) {
    if (m_requestSkillTime > 0) {
        if (after) after();
        return OnRefreshSkill();
    }
    m_requestSkillTime = REQUEST_PULLING_DELAY;
    GuildCommands::Guild_RequestSkillList([this, after](const Record& reply) {
        Learn(RecordReader("guild skills", *reply).Get<std::vector<int>>("1"));
        if (after) after();
        OnRefreshSkill();
    });
}

int GuildManager::GetApplySellPrice(int price) const {
    return price + SkillShareOf(GuildSkillType::ITEM_SELL_ELLY_SALE, price);
}

int GuildManager::GetApplyGrindingPrice(int price) const { return price - SkillShareOf(GuildSkillType::ITEM, price); }

int GuildManager::SkillShareOf(GuildSkillType type, int price) const {
    for (const GuildSkillData* skill : skillList)
        if (skill->SkillType() == type) return skill->ShareOf(price);
    return 0;
}
