/*
 * Interprets the columns of a skill row: some methods decode a column, others follow an id into
 * the mob, buff, text or stage data. Those lookups run on each call and store nothing in the row,
 * so the other tables must be loaded first. The charge getters share one check that logs wrong use
 * but still lets the column through.
 */
#include "ground/data/tables/skills/SkillData.h"

#include "engine/Format.h"
#include "engine/Log.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/tables/skills/SkillExtraData.h"
#include "ground/data/texts/cText.h"

// The combined case joins two faction bits in one value. PARTY has no case of its own and ends up
// as None.
Faction SkillData::GetTargetFactions() const {
    switch (eSkillTargetType()) {
    case SkillTargetType::MINE: return Faction::Player;
    case SkillTargetType::TARGET_MONSTER: return Faction::Monster;
    case SkillTargetType::MINE_TARGET_COMBINED:
        return Faction{static_cast<int>(Faction::Player) | static_cast<int>(Faction::Monster)};
    case SkillTargetType::TARGET_PLAYER: return Faction::OtherPlayer;
    default: return Faction::None;
    }
}

bool SkillData::IsTypeOrSkill(const std::vector<SkillType>& eTypeList) const {
    return std::ranges::find(eTypeList, eSkillType()) != eTypeList.end();
}

int SkillData::GetSkillCost(EnergyPoolType energyType) const {
    return energyType == EnergyPoolType::Fury ? consume_fury : consume_mana;
}

int SkillData::CompareTo(const SkillData* other) const {
    // The last comparison yields 1 or 0, so equal ids give 0, 7 against 5 gives 1, and 5 against 7
    // gives -1.
    return !other || skill_id < other->skill_id ? -1 : skill_id > other->skill_id;
}

void SkillData::CopyAreaTo(SkillData& To) const {
    if (!UseBaseSkillRect()) {
        To.skill_extra_id = skill_extra_id;
        return;
    }
    To.area_left = area_left;
    To.area_right = area_right;
    To.area_top = area_top;
    To.area_bottom = area_bottom;
}

int SkillData::m_nIconIndex() const {
    const GlobalMobData* model = GlobalMobDataManager::Instance()->GetMobDataByNo(resource);
    return model ? model->IconIndex : 0;
}

const BuffGameData* SkillData::m_BuffData_1() const {
    return BuffDataManager::Instance()->GetBuffDatas(skill_buff_id1);
}

const BuffGameData* SkillData::m_BuffData_2() const {
    return BuffDataManager::Instance()->GetBuffDatas(skill_buff_id2);
}

std::string SkillData::m_strName() const { return cText::GetText(name_id); }

bool SkillData::isForcedHit(int attackCount) const {
    if (UseBaseSkillRect()) return false;
    const SkillExtraData* stages = SkillDataManager::Instance()->GetData_SkillAdditionalData(skill_extra_id);
    // An attack past the last stage takes the flag of the first stage, as GetRectIndex falls back
    // to 0. A missing stage record means no forced hit.
    return stages && stages->data_array[static_cast<size_t>(stages->GetRectIndex(attackCount))].forcedHit;
}

bool SkillData::CheckChargeSkill() const {
    if (!IsChargeSkill())
        PlatformLog::Error(Format("Skill id {0} is not a charge skill. Check db or usage of this skill!", skill_id));
    return IsChargeSkill();
}

JobBaseType SkillData::ChargeJobBaseType() const {
    // Charge already logs a skill of another type, so such a row with job 0 logs two errors.
    if (Charge(item_job) == 0)
        PlatformLog::Error(Format("Skill id {0} is not a job skill. Check db or usage of this skill!", skill_id));
    return eSkillItemJob();
}

WeaponType SkillData::ChargeWeaponType() const {
    // The weapon is held in need_upgrade_exp. A value outside None to Gun is logged and still
    // returned, so GetChargeSkillList drops that row when asked for a valid weapon.
    const WeaponType weapon{Charge(need_upgrade_exp)};
    if (weapon < WeaponType::None || weapon > WeaponType::Gun)
        PlatformLog::Error(Format("skill id {0} has wrong charge weapon tpye.", skill_id));
    return weapon;
}
