#pragma once

class UserItemData;
class UserPetData;

/// What a step costs in gold in this edition, as its window shows it. Without a price in the tables: more than anyone
/// has.
namespace CostHelper {

inline constexpr int Unaffordable = 99999999;

int ItemEnchantCost(const UserItemData& item, int materialCount);
int ItemUpgradeCost(const UserItemData& item);
int ItemGrindingCost(const UserItemData& item); // with the guild's discount
int PetLevelupCost(const UserPetData& pet, int materialCount);
int PetSkillupCost(const UserPetData& pet, int materialCount);
int PetTransendenceCost(const UserPetData& pet);

} // namespace CostHelper
