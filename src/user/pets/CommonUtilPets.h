#pragma once
#include "engine/Ref.h"
#include "ground/core/FromAbove.h"

#include <string>

class Kit2dSprite;
class SpriteCollection;
class UserPetData;
struct SkillData;

/// How pets and their skills grow, and how a skill is shown. Percents are whole, from 0 to 100.
namespace CommonUtil {

inline constexpr int LastPetGrade = 6;

// The experience is the total; below the curve's first row the level is 0, at 0 percent.
int GetPetLevelByExp(int exp, int expGroup);
int GetPetLevelByExp(const UserPetData& pet);
int GetExpPercentByExp(int exp, int expGroup);
int GetExpPercentByExp(const UserPetData& pet);
int GetPetDefaultAttack(int level, int maxLevel, int base, int max);

// A skill's levels are a chain of records; the experience counts from the current one.
int GetSkillExpPercent(int exp, int skillId);
int GetSkillExpPercent(const UserPetData& pet);
/// The steps that more experience would take the skill, with the progress beyond as hundredths.
float GetSkillLevel(const UserPetData& pet, int extraExp);
int GetSkillLevel(int petId, int skillId);                 // of the skill that the kind starts with
int GetSkillMaxLevel(int petId);                           // the steps from there to the end
const SkillData* GetSkillData(int skillId, int upgradeNo); // so many steps on, at most to the end

/// While the house or a piece of furniture is being upgraded, or it plays there.
bool IsBusyInHouse(const UserPetData& pet);
inline constinit FromAbove<bool(int slot)> IsPetSkillCooling; // of the playing character, from 0
/// False, and says so in a popup, while the skill of an equipped pet cools down.
bool AvailablePetChange(const UserPetData& pet);

bool IsHealSkill(const SkillData& skill);
bool IsHealBuff(const SkillData& skill);
bool IsPercentValueInPetSkillOption(const UserPetData& pet);
// What a skill heals or deals.
void MakePetSKillInfoValue(const UserPetData& pet, std::string& label, int& value);
void MakePetSkillInfoText(const UserPetData& pet, std::string& label, std::string& value, bool applyColor);
void MakePetSkillInfoText(const SkillData& skill, std::string& label, std::string& value);

/// False, with -1, for a skill without an icon.
bool GetSkillIconIndex(const SkillData* skill, std::shared_ptr<SpriteCollection>& collection, int& icon);
/// A background is hidden, and the icon takes its parent.
void SetSkillSprite(Ref<Kit2dSprite> icon, const SkillData* skill, Ref<Kit2dSprite> background = {});

} // namespace CommonUtil
