#pragma once

class UserItemData;
class UserPetData;

/// Gold prices of improvements in this edition. If the tables have no price, returns Unaffordable.
namespace CostHelper {

inline constexpr int Unaffordable = 99999999;

int ItemEnchantCost(const UserItemData& item, int materialCount);
int ItemUpgradeCost(const UserItemData& item);
int ItemGrindingCost(const UserItemData& item); // including the guild's discount
int PetLevelupCost(const UserPetData& pet, int materialCount);
int PetSkillupCost(const UserPetData& pet, int materialCount);
int PetTransendenceCost(const UserPetData& pet);

} // namespace CostHelper
