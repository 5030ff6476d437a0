/*
 * Describes each job by its tier, equipment and energy, and links it to the jobs before and after
 * it. The links are keys and not rows, so following one means passing it to GetJobType. The list
 * runs from All through the first jobs to the advanced ones, and the search by weapon depends on
 * that order.
 */
#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/core/ValueSets.h"

// None isn't used in the job list; a job without an item for the second hand has an empty set.
enum class SubWeaponType : int { None = 0, Shield = 13, Other = 14 };
enum class EnergyPoolType : int { Mana = 0, Fury = 1 };

/// Name, key, tier, weapons, items for the second hand, energy, the jobs it can become, the job it comes from.
#define JOB_TYPES(ROW) \
    ROW(All, ALL, 0, {}, {}, Mana, {}, {}) \
    ROW(WARRIOR, WARRIOR, 1, {THS, Spear}, {}, Fury, {Job::WARLORD, Job::BLADER}, {}) \
    ROW(KNIGHT, KNIGHT, 1, {Mace, OHS}, {Shield}, Fury, {Job::TEMPLEKNIGHT, Job::GUARDIAN}, {}) \
    ROW(WIZARD, WIZARD, 1, {Staff, Dagger}, {Other}, Mana, {Job::SORCEROR, Job::ARTIST}, {}) \
    ROW(EXPLORER, EXPLORER, 1, {CrossBow, Bow}, {}, Mana, {Job::TREASUREHUNTER, Job::GUNSLINGER}, {}) \
    ROW(WARLORD, WARLORD, 2, {THS, Spear}, {}, Fury, {}, {Job::WARRIOR}) \
    ROW(BLADER, BLADER, 2, {DualBlade}, {}, Fury, {}, {Job::WARRIOR}) \
    ROW(TEMPLEKNIGHT, TEMPLEKNIGHT, 2, {Mace, OHS}, {Shield}, Fury, {}, {Job::KNIGHT}) \
    ROW(GUARDIAN, GUARDIAN, 2, {Knuckle}, {}, Fury, {}, {Job::KNIGHT}) \
    ROW(SORCEROR, SORCEROR, 2, {Staff, Dagger}, {Other}, Mana, {}, {Job::WIZARD}) \
    ROW(ARTIST, ARTIST, 2, {Guitar}, {}, Mana, {}, {Job::WIZARD}) \
    ROW(TREASUREHUNTER, TREASUREHUNTER, 2, {CrossBow, Bow}, {}, Mana, {}, {Job::EXPLORER}) \
    ROW(GUNSLINGER, GUNSLINGER, 2, {Gun}, {}, Mana, {}, {Job::EXPLORER})

/// A character's job.
struct JobType : EnumBaseType<JobType, JobBaseType, int> {
    // Empty for All. A weapon can belong to several jobs, as Staff does to WIZARD and SORCEROR.
    std::vector<WeaponType> primaryWeaponSet;
    // Only KNIGHT and TEMPLEKNIGHT have Shield here, and only WIZARD and SORCEROR have Other.
    std::vector<SubWeaponType> subWeaponSet;
    // Fury for WARRIOR, KNIGHT and the jobs that come from them; Mana for the rest.
    EnergyPoolType energyType;
    // The two sets mirror each other: WARRIOR lists WARLORD and BLADER, and both list WARRIOR as
    // previous. Change both rows together.
    std::vector<JobBaseType> advanceJobSet, previousJobSet;
    ENUM_ROWS(JobType, JOB_TYPES)

    static const JobType* GetJobType(JobBaseType job) { return GetBaseByKey(job); }
    // Includes All, which has tier 0, so a loop over playable jobs has to skip it.
    static std::span<const JobType> GetAll() { return Rows(); }
    /// The jobs that use this weapon; first jobs come first.
    static std::vector<JobBaseType> GetJobTypesFromWeapon(WeaponType weapon);

    int JobTier() const { return Value; } // 1: first job, 2: advanced job
    const std::vector<WeaponType>& GetPrimaryWeaponTypes() const { return primaryWeaponSet; }
    const std::vector<SubWeaponType>& GetSubWeaponTypes() const { return subWeaponSet; }
    const std::vector<JobBaseType>& GetAdvanceJobs() const { return advanceJobSet; }
    const std::vector<JobBaseType>& GetPreviousJobs() const { return previousJobSet; }
};
