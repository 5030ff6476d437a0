/*
 * Answers questions about jobs from the JobType table, and chooses icon names and weapon groups.
 * The job queries go through JobRow, so they all treat an invalid job alike.
 */
#include "ground/data/tables/jobs/CommonUtilJobs.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/JobType.h"

static const JobType& JobRow(JobBaseType job) {
    using enum JobBaseType;
    // The result is dereferenced at once, so the table must be loaded and have a row for each job
    // in this range.
    return *JobType::GetJobType(job >= WARRIOR && job <= GUNSLINGER ? job : WARRIOR);
}

JobBaseType CommonUtil::GetJobBaseType(JobBaseType job) {
    const JobType& row = JobRow(job);
    // A job without previous jobs is itself a first job and returns its own key.
    return row.previousJobSet.empty() ? row.Key : row.previousJobSet.front();
}

int CommonUtil::GetJobTier(JobBaseType job) { return JobRow(job).JobTier(); }
bool CommonUtil::UseManaType(JobBaseType job) { return JobRow(job).energyType == EnergyPoolType::Mana; }

bool CommonUtil::CompareToJob(JobBaseType myJob, JobBaseType compareJob) {
    // This works in one direction: an advanced job can use what is made for its first job, but a
    // first job can't use what is made for an advanced one.
    return compareJob == JobBaseType::ALL || compareJob == myJob ||
           (GetJobTier(myJob) == 2 && compareJob == GetJobBaseType(myJob));
}

bool CommonUtil::CheckCostumeByItemType(int itemBaseType) {
    return ItemDataManager::IsCostume(ItemBaseType{itemBaseType});
}

void CommonUtil::SetFaceIcon(Kit2dSprite& sprite, JobBaseType job, GenderType gender) {
    // Each job takes two consecutive numbers: job 3 with gender value 1 gives 1 + 6 - 2 = 5.
    sprite.SetSprite(Format("c_icon_char_{0}", static_cast<int>(gender) + 2 * static_cast<int>(job) - 2));
}

void CommonUtil::SetJobIcon(Kit2dSprite& sprite, JobBaseType job) {
    sprite.SetSprite(Format("c_icon_job_{0}", static_cast<int>(job)));
}

std::string CommonUtil::GetWeaponString(WeaponType weapon) {
    using enum WeaponType;
    switch (weapon) {
    case OHS: case Mace: case DualBlade: return "G1";
    case Knuckle: return "G2";
    case THS: case Spear: case Staff: case Guitar: return "G3";
    case Dagger: case Gun: return "G4";
    case Bow: case CrossBow: return "G5";
    default: return "G0";
    }
}
