#pragma once
#include <span>
#include <string>

class UserItemData;
enum class OptionType : int;
struct BasicOptionData;
struct ItemType;

/// Texts for an item's options, stats and price, as shown in slots and details panels.
namespace CommonUtil {

// With whole numbers, such as "Attack 1,250" or "Critical 12%"; empty for an unknown option.
std::string GetOptionString(const BasicOptionData& line);
std::string GetOptionMsg(const BasicOptionData& line); // the same text with a line break
std::string GetItemOptionMsg(std::span<const BasicOptionData> lines);
std::string GetItemOptionMsg(const UserItemData& item);
std::string GetOptionValue(int optionId, int roll); // without the name and without commas
std::string GetOptionName(int nOptionIndex);

float GetOptionValueByType(const BasicOptionData& line, OptionType kind); // 0 if the option has another type
float GetItemOptionValueByType(const UserItemData& item, OptionType kind);

std::string GetAblilityName(const ItemType* itemType); // attack for weapons, defence for anything else
/// "Attack 140(+40)~205(+55)", with the bonus from enchanting and grinding in brackets.
std::string GetStatString(const UserItemData& item);
std::string GetStatMinString(const UserItemData& item, int enchant, int grinding, bool showAdded, bool isWeapon);
std::string GetStatMaxString(const UserItemData& item, int enchant, int grinding, bool showAdded);

} // namespace CommonUtil
