#pragma once
#include "ground/core/ValueSets.h"

#include <string>

/// Names of the sprites, models and pictures for the game's keys.
namespace Constants {

std::string GetSpriteNameByAttribute(AttributeType attribute);    // from the common icons; empty for no element
std::string GetAttributeSpriteName(AttributeType attribute);      // for pets; fire for no element
std::string GetAttributeSpriteNameField(AttributeType attribute); // in the field; fire for no element
std::string GetJopMarkIconSpriteName(JobBaseType job);
std::string GetWeaponEffectTypeName(WeaponType weapon);

int GetBasicWeaponPrefabName(WeaponType weapon);
int GetBasicWeaponPrefabName(JobBaseType job);
std::string GetClassBasicHairPrefabName(JobBaseType job, GenderType gender); // empty for advanced jobs

std::string GetSkillCutIn(JobBaseType job, GenderType gender);
/// The id of one of a job's five cut-in pictures.
int GetPlayerCutInImage(JobBaseType job, GenderType gender, int cutInImage);
std::string GetCutInPathName(int cutInId);

const char* GetStripeSpriteName(int row); // background of a list's rows, alternating

} // namespace Constants
