#pragma once
#include <span>
#include <string>

class UserItemData;
enum class OptionType : int;
struct BasicOptionData;
struct ItemType;

/// An item's options, stats and price as slots and detail panels show them.
namespace CommonUtil {

// Whole numbers, "Attack 1,250" or "Critical 12%"; empty for an unknown option.
std::string GetOptionString(const BasicOptionData& line);
std::string GetOptionMsg(const BasicOptionData& line); // with a line break
std::string GetItemOptionMsg(std::span<const BasicOptionData> lines);
std::string GetItemOptionMsg(const UserItemData& item);
std::string GetOptionValue(int optionId, int roll); // without name and commas
std::string GetOptionName(int nOptionIndex);

float GetOptionValueByType(const BasicOptionData& line, OptionType kind); // 0 for another kind
float GetItemOptionValueByType(const UserItemData& item, OptionType kind);

std::string GetAblilityName(const ItemType* itemType); // attack for weapons, else defence
/// "Attack 140(+40)~205(+55)": in brackets what enchanting and grinding have added.
std::string GetStatString(const UserItemData& item);
std::string GetStatMinString(const UserItemData& item, int enchant, int grinding, bool showAdded, bool isWeapon);
std::string GetStatMaxString(const UserItemData& item, int enchant, int grinding, bool showAdded);

} // namespace CommonUtil
