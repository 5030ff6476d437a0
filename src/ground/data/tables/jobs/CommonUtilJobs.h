#pragma once
#include "ground/core/ValueSets.h"

#include <string>

class Kit2dSprite;

/// What belongs to a job. What is no job counts as a warrior.
namespace CommonUtil {

JobBaseType GetJobBaseType(JobBaseType job); // the first job of its line
int GetJobTier(JobBaseType job);             // 1, or 2 for an advanced one
bool UseManaType(JobBaseType job);

/// Whether a thing for `compareJob` is for all, for my job, or for the one that it came from.
bool CompareToJob(JobBaseType myJob, JobBaseType compareJob);

bool CheckCostumeByItemType(int itemBaseType);

// The sprite's collection is the caller's to set.
void SetFaceIcon(Kit2dSprite& sprite, JobBaseType job, GenderType gender);
void SetJobIcon(Kit2dSprite& sprite, JobBaseType job);
inline int GetSpriteGender(int gender) { return gender == 1 || gender == 2 ? gender - 1 : gender; }
inline int ConvertFaceCodeToItemID(uint8_t) { return 0; } // faces and hair styles are no items
inline int ConvertHairCodeToItemID(uint8_t) { return 0; }
/// The group of weapons that are held alike: "G0" to "G5".
std::string GetWeaponString(WeaponType weapon);

} // namespace CommonUtil
