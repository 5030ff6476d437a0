#pragma once
#include "ground/core/ValueSets.h"

#include <string>

enum class OptionType : int;

/// What the game's keys are called in the player's language. A key without a name gives an empty text or a general one.
namespace Constants {

std::string GetJobKoreanName(JobBaseType job); // of the first jobs, in any language
std::string GetItemJobText(int job);
std::string GetItemGenderText(int gender);
std::string GetWeaponTypeName(WeaponType weapon);
std::string GetMonsterTypeName(MonsterType type);
std::string GetAttributeName(AttributeType attribute);
std::string GetItemTypeText(int type); // an ItemBaseType
std::string GetOptionNameByOptionType(OptionType option);
std::string GetDifficultyText(uint8_t value);
std::string GetCharacteristicPageName(JobBaseType job, int page);

/// One of the six social motions that everyone has; an id outside 0 to 4 is the last.
void GetSocialMotionBaseData(int id, std::string& resourceName, std::string& motionName, int& emoticonSpriteID);

} // namespace Constants
