#pragma once
#include "ground/core/ValueSets.h"

#include <string>

/// Names of the sprites, models and pictures for elements, jobs, weapons and skills.
namespace Constants {

std::string GetSpriteNameByAttribute(AttributeType attribute);    // from the common icons; empty without an element
std::string GetAttributeSpriteName(AttributeType attribute);      // for pets; without an element, the fire sprite
std::string GetAttributeSpriteNameField(AttributeType attribute); // in the field; without an element, the fire sprite
std::string GetJopMarkIconSpriteName(JobBaseType job);
std::string GetWeaponEffectTypeName(WeaponType weapon);

int GetBasicWeaponPrefabName(WeaponType weapon);
int GetBasicWeaponPrefabName(JobBaseType job);
std::string GetClassBasicHairPrefabName(JobBaseType job, GenderType gender); // empty for advanced jobs

std::string GetSkillCutIn(JobBaseType job, GenderType gender);
/// The id of one of a job's five cut-in pictures.
int GetPlayerCutInImage(JobBaseType job, GenderType gender, int cutInImage);
std::string GetCutInPathName(int cutInId);

const char* GetStripeSpriteName(int row); // background of this row in a list; the rows alternate

} // namespace Constants
