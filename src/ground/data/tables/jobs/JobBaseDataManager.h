#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/tables/jobs/JobBaseData.h"

class JobBaseDataManager : public OrvaneDataMono<JobBaseDataManager, eDataManagerType::JobBaseDataManager> {
public:
    /// Return the first matching row, or null.
    const JobBaseData* GetJobBaseData(JobBaseType job) const { return jobBaseDataList.Find(static_cast<int>(job)); }
    const JobBaseData* GetJobBaseData(JobBaseType job, GenderType gender) const;

    // Equipment of a new character; 0 if there is no row.
#define JOB_DEFAULT(Name, column)                                               \
    decltype(JobBaseData::column) Name(JobBaseType job, GenderType sex) const { \
        const JobBaseData* row = GetJobBaseData(job, sex);                      \
        return row ? row->column : 0;                                           \
    }
    JOB_DEFAULT(GetDefaultFaceID, base_face)
    JOB_DEFAULT(GetDefaultHairID, base_hair)
    JOB_DEFAULT(GetDefaultHairColor, base_hair_color)
    JOB_DEFAULT(GetDefaultWeapon, base_weapon)
    JOB_DEFAULT(GetDefaultArmor, base_armor)
    JOB_DEFAULT(GetDefaultUpperCostumeArmorID, base_costume_top)
    JOB_DEFAULT(GetDefaultLowerCostumeArmorID, base_costume_bottoms)
    JOB_DEFAULT(GetDefaultCostume_HelmetID, base_costume_hat)
#undef JOB_DEFAULT
    static int GetDefaultCostume_CapeID(JobBaseType, GenderType) { return 0; } // no character starts with one
    static int GetDefaultShieldID(JobBaseType job);

    /// By ascending job experience, one row per job level.
    auto GetAttackEnchantList(JobBaseType job) const { return attackEnchantDic.All(static_cast<int>(job)); }
    /// The last step that the experience is enough for; null if it isn't enough for the first.
    const AttackEnchant* GetAttackEnchant(JobBaseType job, int64_t jobExp) const;
    /// The experience needed for a job level, counted from 1; -1 if there is no such level.
    int GetJobExpTable(JobBaseType job, int jobLevel) const;
    /// How much of a job level's experience has been earned, not clamped to 1. Returns 1 for the last level, or if the
    /// level needs no experience.
    float GetJobExpPercent(JobBaseType job, int jobLevel, int64_t jobExp) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&JobBaseData::job, Duplicates::FirstWins> jobBaseDataList;
    Table<&AttackEnchant::job, Duplicates::FirstWins> attackEnchantDic;
};
