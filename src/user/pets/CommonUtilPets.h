#pragma once
#include "engine/Ref.h"
#include "ground/core/Hook.h"

#include <string>

class Kit2dSprite;
class SpriteCollection;
class UserPetData;
struct SkillData;

/// How pets and their skills grow, and how skills are shown. Percentages are integers from 0 to 100.
namespace CommonUtil {

inline constexpr int LastPetGrade = 6;

// `exp` is the total experience. Below the first row of the table, the level and the percentage are 0.
int GetPetLevelByExp(int exp, int expGroup);
int GetPetLevelByExp(const UserPetData& pet);
int GetExpPercentByExp(int exp, int expGroup);
int GetExpPercentByExp(const UserPetData& pet);
int GetPetDefaultAttack(int level, int maxLevel, int base, int max);

// Each level of a skill is a separate row that names the next one. Experience counts from the current level.
int GetSkillExpPercent(int exp, int skillId);
int GetSkillExpPercent(const UserPetData& pet);
/// How many levels the skill would rise with more experience; the fraction is the progress to the next level.
float GetSkillLevel(const UserPetData& pet, int extraExp);
// the level of this kind's first skill, whatever `skillId` is
int GetSkillLevel(int petId, int skillId);
int GetSkillMaxLevel(int petId); // how many levels this kind's first skill can rise
// the skill with `upgradeNo` more levels, or with its last level
const SkillData* GetSkillData(int skillId, int upgradeNo);

/// Whether the pet is busy with an upgrade of the house or of furniture, or plays there.
bool IsBusyInHouse(const UserPetData& pet);
inline constinit Hook<bool(int slot)> IsPetSkillCooling; // for the hero's pets; slots start at 0
/// False, with a popup for the player, if the pet is equipped and its skill is still cooling down.
bool AvailablePetChange(const UserPetData& pet);

bool IsHealSkill(const SkillData& skill);
bool IsHealBuff(const SkillData& skill);
bool IsPercentValueInPetSkillOption(const UserPetData& pet);
// How much a skill heals or damages.
void MakePetSKillInfoValue(const UserPetData& pet, std::string& label, int& value);
void MakePetSkillInfoText(const UserPetData& pet, std::string& label, std::string& value, bool applyColor);
void MakePetSkillInfoText(const SkillData& skill, std::string& label, std::string& value);

/// False, with -1 as the icon, if the skill has none.
bool GetSkillIconIndex(const SkillData* skill, std::shared_ptr<SpriteCollection>& collection, int& icon);
/// If there is a background, it is hidden and the icon moves to its parent.
void SetSkillSprite(Ref<Kit2dSprite> icon, const SkillData* skill, Ref<Kit2dSprite> background = {});

} // namespace CommonUtil
