#pragma once
#include "ground/core/ValueSets.h"

#include <string>

enum class OptionType : int;

/// Names of jobs, types, elements and so on in the player's language. A value without a name gives an empty or a
/// general text.
namespace Constants {

std::string GetJobKoreanName(JobBaseType job); // for first jobs only; in the current language despite its name
std::string GetItemJobText(int job);
std::string GetItemGenderText(int gender);
std::string GetWeaponTypeName(WeaponType weapon);
std::string GetMonsterTypeName(MonsterType type);
std::string GetAttributeName(AttributeType attribute);
std::string GetItemTypeText(int type); // an ItemBaseType
std::string GetOptionNameByOptionType(OptionType option);
std::string GetDifficultyText(uint8_t value);
std::string GetCharacteristicPageName(JobBaseType job, int page);

/// Data of one of the six social motions that everyone has. An id outside 0 to 4 gives the last one.
void GetSocialMotionBaseData(int id, std::string& resourceName, std::string& motionName, int& emoticonSpriteID);

} // namespace Constants
