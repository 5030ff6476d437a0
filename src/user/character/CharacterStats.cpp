#include "user/character/CharacterStats.h"

#include "engine/Numbers.h"
#include "ground/data/tables/events/AccountBoradData.h"
#include "ground/data/tables/guild/GuildSkillData.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/monsters/MonsterBookData.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "user/character/AttackMultiplier.h"
#include "user/character/BuffTimeData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

using enum OptionType;

namespace {

using S = CharacterStats;
constexpr int Flat = 0, Rate = 1;
constexpr float d_fCorrectionValue = 0.003f; // attack per point of the main stat

#define MEMBER(name) &S::name,
constexpr int S::*wholeStats[] = {WHOLE_STATS(MEMBER)};
constexpr float S::*fractionStats[] = {FRACTION_STATS(MEMBER)};

/// The stat to which an option adds as a flat value or as a rate; null if it doesn't. An option can have several rows.
constexpr struct {
    OptionType type;
    int S::*flat;
    float S::*rate;
} optionStats[] = {
    {STR, &S::strength, &S::StrengthMultipler},
    {INT, &S::intelligence, &S::IntelligenceMultipler},
    {DEX, &S::dexterity, &S::DexterityMultipler},
    {LUK, &S::luck, &S::LuckMultipler},
    {MAX_HP, &S::hp, &S::HpMultipler},
    {MAX_MP, &S::mp, &S::MpMultipler},
    {MAX_FP, &S::fp, &S::FpMultipler},
    {MIN_ATK, &S::minDamage, &S::MinDamageMultipler},
    {MAX_ATK, &S::maxDamage, &S::MaxDamageMultipler},
    {BAS_ATK, &S::minDamage, &S::MinDamageMultipler},
    {BAS_ATK, &S::maxDamage, &S::MaxDamageMultipler},
    {ALL_SKL_ATK, nullptr, &S::SkillBaseDamageMultipler},
    {DFN, &S::physicalDefense, &S::PhysicalDefenseMultipler},
    {MAG_DFN, &S::magicalDefense, &S::MagicalDefenseMultipler},
    {ACR, &S::accuracy, &S::AccuracyMultipler},
    {DODGE, &S::dodge, &S::DodgeMultipler},
    {CRTCAL_PER, &S::criticalChance, nullptr},
    {CRTCAL_DMG, &S::criticalDamagePoint, nullptr},
    {MOVE_SPD_UP, nullptr, &S::MoveSpeedMultipler},
    {NEED_MP, nullptr, &S::ManaCostReduction},
    {RECOVERY_MP, &S::ManaRegenerationBonus, nullptr},
    {NEED_FP, nullptr, &S::FuryCostReduction},
    {RECOVERY_FP, &S::FuryRegenerationBonus, nullptr},
    {SKILL_COOLTIME, nullptr, &S::CooldownReduction},
    {ADD_MONSTER_LIMIT, &S::Skill_MonsterLimitBonus, nullptr},
    {DEFAULT_ATK_LIMIT, &S::Attack_MonsterLimitBonus, nullptr},
    {ALL_STATS, &S::strength, &S::StrengthMultipler},
    {ALL_STATS, &S::intelligence, &S::IntelligenceMultipler},
    {ALL_STATS, &S::dexterity, &S::DexterityMultipler},
    {ALL_STATS, &S::luck, &S::LuckMultipler},
    {PLUS_SKILL_ALL, &S::JobSkillPlus, nullptr},
    {PLUS_SKILL_JOB, &S::JobSkillPlus, nullptr},
    {POTION_USE_ADD, &S::AddPotionCount, nullptr},
};

int Energy(int value) { return std::clamp(value, 0, 999); }

} // namespace

void CharacterStats::Reset() {
    for (const auto stat : wholeStats) this->*stat = 0;
    for (const auto stat : fractionStats) this->*stat = 0;
    JobSkillId = 0;
    PetSkillPlus = {};
    TargetSkillPlus.clear();
    m_BattlePower.Reset();
}

void CharacterStats::Reset(const CharacterStats& from) {
    for (const auto stat : wholeStats) this->*stat = from.*stat;
    for (const auto stat : fractionStats) this->*stat = from.*stat;
    mp = Energy(mp);
    fp = Energy(fp);
    JobSkillId = from.JobSkillId;
    PetSkillPlus = from.PetSkillPlus;
    for (const int group : std::vector(from.TargetSkillPlus)) TargetSkillPlus.push_back(group);
    m_BattlePower.CopyTo(from.m_BattlePower);
}

void CharacterStats::Set(const CharStatusData& row) {
    m_BattlePower.Init(row.eJobType());
    Reset();
    hp = row.hp;
    if (const JobType* job = JobType::GetJobType(row.eJobType()))
        (job->energyType == EnergyPoolType::Fury ? fp : mp) = Energy(row.energy);
    strength = row.str;
    intelligence = row.inte;
    dexterity = row.dex;
    luck = row.luck;
    accuracy = row.accuracy;
    dodge = row.dodge;
    criticalChance = row.cri_per;
    criticalDamagePoint = row.cri_damage_per;
    m_BattlePower.Add(row.m_nBattlePower(), E_BATTLE_POWER_TYPE::ATTACK, Source::CHARSTATUS_BASE);
}

void CharacterStats::Add(const std::vector<const CharacterStats*>& blocks) {
    for (const CharacterStats* block : blocks) Combine(*block, 1);
}

void CharacterStats::Combine(const CharacterStats& block, int sign) {
    for (const auto stat : wholeStats) this->*stat += sign * block.*stat;
    for (const auto stat : fractionStats) this->*stat += static_cast<float>(sign) * block.*stat;
    for (size_t pet = 0; pet < PetSkillPlus.size(); pet++) PetSkillPlus[pet] += sign * block.PetSkillPlus[pet];
    for (const int group : std::vector(block.TargetSkillPlus))
        if (sign > 0) TargetSkillPlus.push_back(group);
        else if (const auto at = std::ranges::find(TargetSkillPlus, group); at != TargetSkillPlus.end())
            TargetSkillPlus.erase(at);
    if (sign > 0) m_BattlePower += block.m_BattlePower;
    else m_BattlePower -= block.m_BattlePower;
}

void CharacterStats::ApplyOptionValue(OptionType type, int addType, int value, Source condition, int nExtra,
                                      int baseDefault, int baseRand, bool affectBattlePower) {
    if (type == EXEC_OPTION_ITEM_EQUIP)
        return ApplyWithWeapon(WeaponType{nExtra}, baseDefault, baseRand, condition, affectBattlePower);
    const bool flat = addType == Flat || type == CRTCAL_PER || type == CRTCAL_DMG; // these two options are always flat
    for (const auto& row : optionStats) {
        if (row.type != type) continue;
        if (flat && row.flat) this->*row.flat += value;
        if (!flat && row.rate) this->*row.rate += GameObjectUtils::ToPermilFloat(value);
    }
    if (flat && type == MOVE_SPD_UP) moveSpeed = static_cast<int16_t>(moveSpeed + value);
    if (flat && type == PLUS_SKILL_ONE) TargetSkillPlus.push_back(nExtra);
    if (flat && (type == PLUS_SKILL_ALL || type == PLUS_SKILL_PET))
        for (int& levels : PetSkillPlus) levels += value;
    if (affectBattlePower) m_BattlePower.Add(type, static_cast<float>(value), condition);
}

void CharacterStats::ApplyWithWeapon(WeaponType weapon, int optionId, int rand, Source condition,
                                     bool affectBattlePower) {
    if (!baseUCD) return;
    const OptionGameData& option = *BuffDataManager::Instance()->GetOptionData(optionId);
    if (affectBattlePower) // the battle power counts this option even if another weapon is worn
        m_BattlePower.Add(option.optionType, static_cast<float>(option.GetOptionValueInt(rand)), condition);
    const auto worn = baseUCD->CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON);
    if (worn && worn->m_Data && worn->m_Data->m_eWeaponType == weapon && option.optionType != EXEC_OPTION_ITEM_EQUIP)
        ApplyOptionValue(option, Source::NONE, rand);
}

void CharacterStats::ApplyOptionValue(const OptionGameData& dat, Source condition, int rand, bool affectBattlePower) {
    ApplyOptionValue(dat.optionType, dat.optionUnit, dat.GetOptionValueInt(rand), condition, dat.optionValueExtra,
                     dat.optionDefaultValue, rand, affectBattlePower);
}

void CharacterStats::ApplyOptionValue(const AccountBoradData& circle) {
    ApplyOptionValue(OptionType{circle.option_type}, Flat, circle.option_value, Source::ACCOUNTBOARD);
}

void CharacterStats::ApplyOptionValue(const GuildSkillData& skill) {
    if (skill.SkillType() == GuildSkillType::ATK_PER) ApplyOptionValue(BAS_ATK, Rate, skill.value, Source::GUILDSKILL);
    if (skill.SkillType() == GuildSkillType::DEF_PER) ApplyOptionValue(DFN, Rate, skill.value, Source::GUILDSKILL);
}

void CharacterStats::ApplyOptionValue(const BuffTimeData& buff, bool isAdd) {
    ApplyOptionValue(buff.BuffOption(), buff.isShare ? Rate : Flat, isAdd ? buff.applyValue : -buff.applyValue,
                     Source::BUFF);
}

void CharacterStats::ApplyOptionValue(const MonsterBookData& entry, int successCount) {
    const int value = entry.option_value_default + entry.option_value_add * (successCount - 1);
    const OptionType type = entry.m_eOptionType();
    ApplyOptionValue(type == MOVE_SPD_UP ? CRTCAL_PER : type, Flat, value, Source::MONSTERBOOK);
}

void CharacterStats::ApplyOptionValueFromHealthBuff(const HealthData::Buff& buff) {
    ApplyOptionValue(buff.OptionType(), Flat, buff.Value, Source::HEALTH);
}

void CharacterStats::ApplyOptionValueFromPuzzleOption(const OptionGameData& option, int value) {
    ApplyOptionValue(option.optionType, option.optionUnit, option.GetOptionValueInt(value), Source::ITEM_PUZZLE,
                     option.optionValueExtra, option.optionDefaultValue);
}

void CharacterStats::ApplyOptionValueFromCostumeBook(const CostumeBookRewardData::Buff& buff) {
    ApplyOptionValue(buff.OptionType(), Flat, buff.Value, Source::COSTUME_BOOK);
}

void CharacterStats::Finalize(const CharacterStats& sumStats, const CharacterStats& baseStat, bool show) {
    Reset(sumStats);
    ApplyMultipler(baseStat);
    Finish(GetMultiplier(), show);
}

void CharacterStats::ApplyMultipler(const CharacterStats& base) {
    const auto share = [](int stat, float rate) { return GameObjectUtils::CeilToInt(static_cast<float>(stat) * rate); };
    hp += share(base.hp, HpMultipler);
    mp += Energy(share(base.mp, MpMultipler));
    fp += Energy(share(base.fp, FpMultipler));
    strength += share(base.strength, StrengthMultipler);
    intelligence += share(base.intelligence, IntelligenceMultipler);
    dexterity += share(base.dexterity, DexterityMultipler);
    luck += share(base.luck, LuckMultipler);
    accuracy += share(base.accuracy, AccuracyMultipler);
    dodge += share(base.dodge, DodgeMultipler);
    attack += share(base.attack, BattlePowerMultipler);
    // Defence and damage have no base value per level, so these are shares of the total from all sources.
    physicalDefense += share(physicalDefense, PhysicalDefenseMultipler);
    magicalDefense += share(magicalDefense, MagicalDefenseMultipler);
    minDamage += share(minDamage, MinDamageMultipler);
    maxDamage += share(maxDamage, MaxDamageMultipler);
    weaponDamage += share(weaponDamage, WeaponDamageMultipler);
    skillBaseDamage += share(skillBaseDamage, SkillBaseDamageMultipler);
    moveSpeed = static_cast<int16_t>(moveSpeed + share(base.moveSpeed, MoveSpeedMultipler));
}

float CharacterStats::GetMultiplier() const { return AttackMultiplier(baseUCD->Job(), *this); }

float AttackMultiplier(JobBaseType job, const CharacterStats& stats) {
    using enum JobBaseType;
    if (job < WARRIOR || job > GUNSLINGER) return 1;
    const JobBaseType family = CommonUtil::GetJobBaseType(job);
    const int mainStat = family == WIZARD ? stats.intelligence : family == EXPLORER ? stats.dexterity : stats.strength;
    return static_cast<float>(mainStat) * d_fCorrectionValue + 1;
}

void CharacterStats::Finish(float multiplier, bool bShowBattlePowerMsg) {
    hp += strength * 10;
    accuracy += dexterity / 4;
    dodge += dexterity / 4;
    criticalChance += luck / 8;
    criticalDamagePoint += intelligence / 8;
    attack = ToInt((static_cast<float>(attack) + static_cast<float>(minDamage + maxDamage) * 0.5f) * multiplier);
    physicalDefense += strength * 2;
    magicalDefense += intelligence * 2;
    m_BattlePower.Finish(bShowBattlePowerMsg);
}

std::string CharacterStats::ToString() const {
    return Format("hp:{0}strength:{1}intelligence:{2}dexterity:{3}luck:{4}accuracy:{5}dodge:{6}criticalChance:{7}"
                  "criticalDamageMultiplier:{8}battlePower:{9}physicalDefense:{10}magicalDefense:{11}minDamage:{12}"
                  "maxDamage:{13}weaponDamage:{14}skillBaseDamage:{15}skillMaxDamage:{16}ManaCostReduction:{17}"
                  "ManaRegenerationBonus:{18}CooldownReduction:{19}",
                  hp, strength, intelligence, dexterity, luck, accuracy, dodge, criticalChance, criticalDamagePoint,
                  attack, physicalDefense, magicalDefense, minDamage, maxDamage, weaponDamage, skillBaseDamage,
                  skillMaxDamage, ManaCostReduction, ManaRegenerationBonus, CooldownReduction);
}
