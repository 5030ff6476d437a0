#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/character/player/stats/OtherCharacterStats.h"
#include "game/guild/GuildActivities.h"
#include "game/hub/FightResults.h"
#include "game/skills/SkillTreeManager.h"
#include "user/saved/SaveDataManager.h"

using Stats = CharacterManager::ACharacterStats;
using StatKind = Stats::StatType;

std::shared_ptr<Stats> CharacterManager::AddMyStat() {
    myStats = std::make_shared<MyCharacterStats>(FindOwnData(), PlayerCharacter()->playerHealth);
    playerStatList[MyCid()] = myStats;
    // must come first: the calculation initialises the hero's skills, which may use the stats
    PlayerCharacter()->SetupStats(myStats);
    myStats->CalculateStats();
    return myStats;
}

std::shared_ptr<Stats> CharacterManager::AddStat(const Data& ucd) {
    auto& stats = playerStatList[ucd->CID];
    if (!stats) stats = std::make_shared<OtherCharacterStats>(ucd);
    return stats;
}

std::shared_ptr<CharacterManager::OtherCharacterStats> CharacterManager::CalculateStat(
    std::shared_ptr<const CharDetailData> cdd) {
    const auto stats = std::make_shared<OtherCharacterStats>(std::move(cdd));
    stats->CalculateStats();
    return stats;
}

Stats* CharacterManager::StatsOf(int cid) const {
    const auto found = playerStatList.find(cid);
    return found == playerStatList.end() ? nullptr : found->second.get();
}

int CharacterManager::GetMaxHP(int cid) const { return StatsOf(cid) ? StatsOf(cid)->GetMaxHP() : 0; }
int CharacterManager::GetMaxMP(int cid) const { return StatsOf(cid) ? StatsOf(cid)->GetMaxMP() : 0; }
int CharacterManager::GetMaxFP(int cid) const { return StatsOf(cid) ? StatsOf(cid)->GetMaxFP() : 0; }
int CharacterManager::GetMyCurrentLevelEXP() const { return myStats ? myStats->GetCurrentLevelUpEXP() : 0; }
int CharacterManager::GetMyNextLevelEXP() const { return myStats ? myStats->GetNextLevelUpEXP() : 0; }

// Updates the stats from items, passive skills and pets: the last two depend on the weapon. Only the last update shows
// a message, for all three.
void CharacterManager::UpdateItemStat() {
    using enum StatKind;
    FightResults::AddUpdateStat_ByTimeLimitOption(); // another option may now be the next to end
    if (!myStats) return;
    myStats->UpdateStat(Item, false);
    myStats->UpdateStat(SkillTree, false);
    myStats->UpdateStat(Pet);
}

// clang-format off
void CharacterManager::CalculateStat()         { if (myStats) myStats->CalculateStats(); }
void CharacterManager::UpdateBaseStat()        { if (myStats) myStats->UpdateBaseStat(); }
void CharacterManager::UpdateBuffStat()        { if (myStats) myStats->UpdateBuffStat(); }
void CharacterManager::UpdatePetStat()         { if (myStats) myStats->UpdateStat(StatKind::Pet); }
void CharacterManager::UpdateSkillTreeStat()   { if (myStats) myStats->UpdateStat(StatKind::SkillTree); }
void CharacterManager::UpdateMonsterBookStat() { if (myStats) myStats->UpdateStat(StatKind::MonsterBook); }
void CharacterManager::UpdateAccountStat()     { if (myStats) myStats->UpdateStat(StatKind::Account); }
void CharacterManager::UpdatePrefixNameStat()  { if (myStats) myStats->UpdateStat(StatKind::PrefixName); }
void CharacterManager::UpdateGuildSkillStat()  { if (myStats) myStats->UpdateStat(StatKind::GuildSkill); }
void CharacterManager::UpdateHouseOptionStat() { if (myStats) myStats->UpdateStat(StatKind::HouseOption); }
// clang-format on

void UpdateSkillTreeStat() { CharacterManager::Instance()->UpdateSkillTreeStat(); }
void UpdateGuildSkillStat() {
    if (const auto characters = CharacterManager::Instance()) characters->UpdateGuildSkillStat();
}
