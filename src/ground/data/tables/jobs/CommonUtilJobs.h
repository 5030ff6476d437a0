#pragma once
#include "ground/core/ValueSets.h"

#include <string>

class Kit2dSprite;

/// Properties of jobs. An invalid job counts as a warrior.
namespace CommonUtil {

JobBaseType GetJobBaseType(JobBaseType job); // the first job that this one developed from
int GetJobTier(JobBaseType job);             // 1 for a first job, 2 for an advanced one
bool UseManaType(JobBaseType job);

/// Whether something made for `compareJob` suits my job: it is for all jobs, for mine, or for the one that mine
/// developed from.
bool CompareToJob(JobBaseType myJob, JobBaseType compareJob);

bool CheckCostumeByItemType(int itemBaseType);

// These don't set the sprite's collection.
void SetFaceIcon(Kit2dSprite& sprite, JobBaseType job, GenderType gender);
void SetJobIcon(Kit2dSprite& sprite, JobBaseType job);
inline int GetSpriteGender(int gender) { return gender == 1 || gender == 2 ? gender - 1 : gender; }
inline int ConvertFaceCodeToItemID(uint8_t) { return 0; } // faces and hair styles aren't items
inline int ConvertHairCodeToItemID(uint8_t) { return 0; }
/// The group of weapons that are held in the same way: "G0" to "G5".
std::string GetWeaponString(WeaponType weapon);

} // namespace CommonUtil
