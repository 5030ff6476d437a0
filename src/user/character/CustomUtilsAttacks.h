#pragma once
#include <vector>

enum class JobBaseType : int;
enum class WeaponType : int;

namespace CustomUtils {

bool IsDualWield(WeaponType weaponType);
bool CanWieldShield(WeaponType weaponType);
/// The jump attack, then the steps of the combo; empty for what is no weapon.
std::vector<int> GetBasicAttackSkillIDList(JobBaseType job, WeaponType type);
std::vector<int> GetBasicAttackSkillIDList(WeaponType weaponType); // in the earlier numbering

} // namespace CustomUtils
