#include "game/character/player/stats/ACharacterStats.h"

#include "ground/core/Debugs.h"

using Stats = CharacterManager::ACharacterStats;
using StatKind = Stats::StatType;

static constexpr StatKind sources[] = {
    StatKind::Base,    StatKind::Pet,        StatKind::Buff,        StatKind::Item,       StatKind::MonsterBook,
    StatKind::Account, StatKind::PrefixName, StatKind::SkillTree,   StatKind::GuildSkill, StatKind::HouseOption,
    StatKind::Health,  StatKind::MarryRing,  StatKind::CostumeBook,
};

Stats::ACharacterStats(Data data) : ucd(std::move(data)), realStat(ucd.get()) {
    for (CharacterStats& record : stats) {
        record.baseUCD = ucd.get();
        record.Reset();
    }
    realStat.Reset();
}

void Stats::Calculate(StatType source) {
    using enum StatKind;
    switch (source) {
    case Base: return SetBaseStat();
    case Item: return CalculateEquipStat();
    case Pet: return CalculatePetStat();
    case Buff: return CalculateBuffStat();
    case MonsterBook: return CalculateMonsterBook();
    case Account: return CalculateAccountBoardStat();
    case PrefixName: return CalcuateCallNameStat();
    case SkillTree: return CalculateSkillTreeStat();
    case GuildSkill: return CalculateGuildSkillStat();
    case HouseOption: return CalculateHouseOptionStat();
    case Health: return CalculateHealthOptionStat();
    case StatType::MarryRing: return CalculateMarryRingOptionStat();
    case CostumeBook: return CalculateCostumeBookOptionStat();
    case PassiveSkill:
    case Final: return;
    }
}

void Stats::ReCalculateAll() {
    if (!ucd) return Debugs::LogError("UCD is null. Skipping stat calculation!");
    for (const StatType source : sources) Calculate(source);
    AddStats();
    CalculateFinalStat(false);
}

void Stats::AddStats() {
    CharacterStats& sum = Emptied(StatKind::Final);
    for (const StatType source : sources) sum.Add({&Record(source)});
}

void Stats::Replace(StatType source) {
    using enum StatKind;
    Record(Final).Subtract(Record(source));
    Calculate(source);
    Record(Final).Add({&Record(source)});
}

void Stats::CalculateFinalStat(bool bShowBattlePowerMsg) {
    using enum StatKind;
    realStat.Reset();
    realStat.Finalize(Record(Final), Record(Base), bShowBattlePowerMsg);
    ApplyPlusSkillLevel();
    lastBattlePower = realStat.attack;
    OnFinalize();
}
