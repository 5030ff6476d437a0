#include "game/character/player/stats/OtherCharacterStats.h"

#include "game/character/player/CharDetailData.h"
#include "user/character/BuffTimeData.h"

using Other = CharacterManager::OtherCharacterStats;

Other::OtherCharacterStats(std::shared_ptr<const CharDetailData> profile)
    : ACharacterStats(profile->ucd), cdd(std::move(profile)) {}

void Other::CalculateStats() {
    if (!cdd) return SetOtherPlayerBaseStat();
    ReCalculateAll(); // a profile contains no buffs
    ApplyBattlePower(cdd->m_nBattlePower);
}

static int HpOf(const BuffTimeData& buff) {
    if (buff.BuffOption() == OptionType::STR) return buff.applyValue * 10;
    return buff.BuffOption() == OptionType::MAX_HP ? buff.applyValue : 0;
}

void Other::ApplyOtherPlayerBuff(const BuffTimeData& buff) { ucd->SetMaxHP(ucd->MaxHP() + HpOf(buff)); }
void Other::RemoveOtherPlayerBuff(const BuffTimeData& buff) { ucd->SetMaxHP(ucd->MaxHP() - HpOf(buff)); }

void Other::CalculateMonsterBook() { Emptied(StatType::MonsterBook).Reset(cdd->monBookStats); }
void Other::CalculateAccountBoardStat() { ACharacterStats::CalculateAccountBoardStat(cdd->accBoard); }
void Other::CalculateGuildSkillStat() { ACharacterStats::CalculateGuildSkillStat(cdd->guildSkills); }
void Other::CalculateSkillTreeStat() { ACharacterStats::CalculateSkillTreeStat(cdd->m_CurrSkillTreePageList.get()); }
