#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/tables/jobs/JobBaseData.h"

class JobBaseDataManager : public OrvaneDataMono<JobBaseDataManager, eDataManagerType::JobBaseDataManager> {
public:
    /// The first such row, or null.
    const JobBaseData* GetJobBaseData(JobBaseType job) const { return jobBaseDataList.Find(static_cast<int>(job)); }
    const JobBaseData* GetJobBaseData(JobBaseType job, GenderType gender) const;

    // What a new character has; 0 without a row.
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
    static int GetDefaultCostume_CapeID(JobBaseType, GenderType) { return 0; } // nobody starts with one
    static int GetDefaultShieldID(JobBaseType job);

    /// By rising job experience, one for each job level.
    auto GetAttackEnchantList(JobBaseType job) const { return attackEnchantDic.All(static_cast<int>(job)); }
    /// The last step that the experience reaches; null below the first.
    const AttackEnchant* GetAttackEnchant(JobBaseType job, int64_t jobExp) const;
    /// The job experience at which a job level begins, counted from 1; -1 if there is no such level.
    int GetJobExpTable(JobBaseType job, int jobLevel) const;
    /// How much of it is done, not clamped; 1 where it is the last, or takes no experience.
    float GetJobExpPercent(JobBaseType job, int jobLevel, int64_t jobExp) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&JobBaseData::job, Duplicates::FirstWins> jobBaseDataList;
    Table<&AttackEnchant::job, Duplicates::FirstWins> attackEnchantDic;
};
