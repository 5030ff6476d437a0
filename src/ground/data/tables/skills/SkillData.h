#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/db/Record.h"
#include "ground/data/tables/skills/SkillTypes.h"

#include <vector>

struct BuffGameData;
enum class EnergyPoolType : int;

/// A level of a skill, which belongs to a job or a pet. Times are in milliseconds unless stated otherwise.
struct SkillData {
    int skill_id;
    uint8_t skill_type, skill_sub_type, skill_target_type;
    int resource; // id in GlobalMobData, for the skill's animation and icon
    int effect_group_id, sound_id, name_id, description_id;
    int skill_series; // equipping treats all skills of a series as the same skill
    int skill_group;  // all levels of a skill have the same group
    uint8_t item_job;
    int skill_level, need_level;
    uint8_t skill_atk_type;
    int skill_dam_default, skill_dam_value, skill_dam_value_rate, skill_dam_prob_id;
    int skill_attack_rate; // thousandths of the attacker's attack
    int tick_time, total_attack_count;
    int dul_target_count; // how often one attack can hit the same target
    uint8_t skill_control;
    int casting_time, monster_limit;
    int cooldown_time; // in seconds
    int need_mp, duration, pvp_rate;
    int skill_buff_id1, buff_value1; // for a passive skill, id of an option
    int skill_buff_id2, buff_value2, buff_prob;
    int usage_type, movespeed_x, movespeed_y, start_delay, move_duration;
    int skill_extra_id; // id of the skill's stages in SkillExtraData; 0: it has only the area below
    int area_type;
    /// In hundredths of a world unit; left is the near edge, right the far edge.
    int area_top, area_bottom, area_left, area_right;
    int hit_count, hit_tick;
    int aggro, knockback_X, knockback_Y;
    int16_t need_upgrade_exp;
    int next_upgrade_skill, skill_set_value;
    int16_t consume_mana, consume_fury;
    int add_power;
    uint8_t skill_attr;
    int16_t skill_attr_rate;
    uint8_t weapon_limit;
    COLUMNS(skill_id, skill_type, skill_sub_type, skill_target_type, resource, effect_group_id, sound_id, name_id,
            description_id, skill_series, skill_group, item_job, skill_level, need_level, skill_atk_type,
            skill_dam_default, skill_dam_value, skill_dam_value_rate, skill_dam_prob_id, skill_attack_rate, tick_time,
            total_attack_count, dul_target_count, skill_control, casting_time, monster_limit, cooldown_time, need_mp,
            duration, pvp_rate, skill_buff_id1, buff_value1, skill_buff_id2, buff_value2, buff_prob, usage_type,
            movespeed_x, movespeed_y, start_delay, move_duration, skill_extra_id, area_type, area_top, area_bottom,
            area_left, area_right, hit_count, hit_tick, aggro, knockback_X, knockback_Y, need_upgrade_exp,
            next_upgrade_skill, skill_set_value, consume_mana, consume_fury, add_power, skill_attr, skill_attr_rate,
            weapon_limit)
    int16_t consume_elly = 0;

    static constexpr const SkillData* Dummy = nullptr; // level 0 of any skill

    SkillType eSkillType() const { return SkillType{skill_type}; }
    SkillSubType eSkillSubType() const { return SkillSubType{skill_sub_type}; }
    SkillTargetType eSkillTargetType() const { return SkillTargetType{skill_target_type}; }
    JobBaseType eSkillItemJob() const { return JobBaseType{item_job}; }
    SkillDamageType eSkillAttackType() const { return SkillDamageType{skill_atk_type}; }
    SkillControlType eSkillControlType() const { return SkillControlType{skill_control}; }
    SkillUsageType eSkillUsageType() const { return SkillUsageType{usage_type}; }
    AttributeType eAttributeType() const { return AttributeType{skill_attr}; }
    WeaponType m_eWeaponType() const { return WeaponType{weapon_limit}; }
    eMonsterAttackType areaType() const { return eMonsterAttackType{area_type}; }
    int m_nBattlePower() const { return add_power; }

    Faction GetTargetFactions() const;
    bool Immobile() const { return skill_control == 0; }
    bool CanMove() const { return skill_control & static_cast<int>(SkillControlType::HORIZONTAL); }
    bool CanJump() const { return skill_control & static_cast<int>(SkillControlType::JUMP); }
    bool UseBaseSkillRect() const { return skill_extra_id == 0; }
    float PVPMultiplier() const { return static_cast<float>(pvp_rate) * 0.001f; }
    bool IsPetSkill() const { return skill_id > 15999; }
    bool IsTauntSkill() const { return aggro < 0; }
    bool HasAggro() const { return aggro > 0; }
    int AbsAggro() const { return aggro < 0 ? -aggro : aggro; }
    bool IsTypeOrSkill(const std::vector<SkillType>& eTypeList) const;
    int GetSkillCost(EnergyPoolType energyType) const;
    /// Compares the ids; -1 if `other` is null.
    int CompareTo(const SkillData* other) const;
    /// Copies the stages, or, if there are none, the single area.
    void CopyAreaTo(SkillData& To) const;

    int m_nIconIndex() const; // 0 if there is no model record
    const BuffGameData* m_BuffData_1() const;
    const BuffGameData* m_BuffData_2() const;
    std::string m_strName() const;
    bool isForcedHit(int attackCount) const;

    // For a charge skill, several columns have a different meaning. These functions log an error for other skills.

    bool IsChargeSkill() const { return eSkillType() == SkillType::CHARGESKILL; }
    bool IsValidChargeSkill() const {
        return IsChargeSkill() && item_job != 0 && eSkillItemJob() < JobBaseType::JOBEND;
    }
    bool CheckChargeSkill() const;
    int ChargeSkillID() const { return Charge(next_upgrade_skill != 0 ? next_upgrade_skill : skill_id); }
    int ChargeTier() const { return Charge(skill_sub_type); }
    int ChargeSoundID() const { return Charge(description_id); }
    JobBaseType ChargeJobBaseType() const;
    WeaponType ChargeWeaponType() const;
    int ChargeAttackAnimationResource() const { return Charge(resource); }
    int ChargeAttackEffectResource() const { return Charge(effect_group_id); }
    int ChargeLoopAnimationResource() const { return Charge(skill_level); }
    int ChargeLoopEffectResource() const { return Charge(need_mp); }
    int ChargeTime() const { return Charge(need_level); }
    float ChargeTimeSec() const { return static_cast<float>(ChargeTime()) * 0.001f; }

private:
    int Charge(int column) const {
        CheckChargeSkill();
        return column;
    }
};
