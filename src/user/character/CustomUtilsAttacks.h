#pragma once
#include <vector>

enum class JobBaseType : int;
enum class WeaponType : int;

namespace CustomUtils {

bool IsDualWield(WeaponType weaponType);
bool CanWieldShield(WeaponType weaponType);
/// The jump attack, then the steps of the combo; empty if the type isn't a weapon.
std::vector<int> GetBasicAttackSkillIDList(JobBaseType job, WeaponType type);
std::vector<int> GetBasicAttackSkillIDList(WeaponType weaponType); // old skill ids

} // namespace CustomUtils
