/*
 * Turns option rows and item stats into display text. A line holds an option id and a roll: the id
 * selects a row in BuffDataManager, the row turns the roll into a value, and the unit decides how
 * it is printed. The stat texts sum matching option lines of the item, then add them to the table
 * value in StatText together with the enchant and grinding bonus. Unknown options and items
 * without a table row give empty text or 0, so callers needn't check first.
 */
#include "user/items/CommonUtilItems.h"

#include "engine/Numbers.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "user/items/UserItemData.h"

static constexpr int DefenceTitle = 260061;

namespace {

// Ids of 0 or below aren't looked up, and a row marked isError counts as unknown. The functions
// below rely on null to mean "show nothing".
const OptionGameData* KnownOption(int id) {
    const OptionGameData* option = id > 0 ? BuffDataManager::Instance()->GetOptionData(id) : nullptr;
    return option && !option->isError ? option : nullptr;
}

// Options with a unit are printed as a percentage and ignore plainFormat. For the others, a value
// of 1250 becomes "1,250" with "{0:n0}" but "1250" with "{0}".
std::string ValueText(const OptionGameData& option, int roll, const char* plainFormat) {
    return Format(option.optionUnit != 0 ? "{0}%" : plainFormat, ToInt(option.GetOptionValue(roll)));
}

std::string StatText(const ItemGameData& data, int base, float fromOptions, int enchant, int grinding, bool showAdded) {
    // The share of one level becomes an integer before it is multiplied, so the bonus is a whole
    // multiple of it. With base 100, 10 per level, enchant 3 and two grindings of 5 each, the
    // bonus is 30 + 10 = 40.
    const int perLevel = ToInt(static_cast<float>(base) * UserItemData::m_Enchant_Add_Percent);
    const int bonus = enchant * perLevel + grinding * data.m_nGrindingAdd;
    // Without g_bUsePlusOption the bonus is left out of the sum, but still shown in brackets:
    // 100(+40) instead of 140(+40).
    const int value = base + ToInt(fromOptions) + (CommonUtil::g_bUsePlusOption ? bonus : 0);
    if (bonus <= 0 || !showAdded) return TextOf(value);
    return Format("{0}({1})", value, GameObjectUtils::ColorForm(Format("+{0}", bonus), HexColor::Orange));
}

} // namespace

std::string CommonUtil::GetOptionString(const BasicOptionData& line) {
    const OptionGameData* option = KnownOption(line.m_nOptionIndex);
    return option ? option->desc + " " + ValueText(*option, line.m_nValue, "{0:n0}") : "";
}

// An unknown option still gives the line break, so the joined text has one break for each entry,
// the last included.
std::string CommonUtil::GetOptionMsg(const BasicOptionData& line) { return GetOptionString(line) + "\n"; }

std::string CommonUtil::GetItemOptionMsg(std::span<const BasicOptionData> lines) {
    std::string text;
    for (const BasicOptionData& line : lines) text += GetOptionMsg(line);
    return text;
}

std::string CommonUtil::GetItemOptionMsg(const UserItemData& item) {
    return GetItemOptionMsg(item.m_BasicOptionDataList);
}

std::string CommonUtil::GetOptionValue(int optionId, int roll) {
    const OptionGameData* option = KnownOption(optionId);
    return option ? ValueText(*option, roll, "{0}") : "";
}

std::string CommonUtil::GetOptionName(int nOptionIndex) {
    const OptionGameData* option = KnownOption(nOptionIndex);
    return option ? option->desc : "";
}

float CommonUtil::GetOptionValueByType(const BasicOptionData& line, OptionType kind) {
    const OptionGameData* option = KnownOption(line.m_nOptionIndex);
    return option && option->optionType == kind ? option->GetOptionValue(line.m_nValue) : 0;
}

// Adds the values as floats. StatText converts the sum once, so fractions of several lines can add
// up: 1.5 and 1.5 count as 3.
float CommonUtil::GetItemOptionValueByType(const UserItemData& item, OptionType kind) {
    float sum = 0;
    for (const BasicOptionData& line : item.m_BasicOptionDataList) sum += GetOptionValueByType(line, kind);
    return sum;
}

std::string CommonUtil::GetAblilityName(const ItemType* itemType) {
    return cText::GetText(itemType && itemType->IsWeapon() ? ThingTexts::Attack : DefenceTitle);
}

std::string CommonUtil::GetStatString(const UserItemData& item) {
    // Checked before GetEnchantCount, which would log an error for an item without a table row.
    if (!item.m_Data) return "";
    const bool weapon = item.m_Data->IsWeapon();
    const int enchant = UserItemData::GetEnchantCount(&item);
    const std::string line = Constants::GetOptionNameByOptionType(weapon ? OptionType::BAS_ATK : OptionType::DFN) +
                             " " + GetStatMinString(item, enchant, item.m_nGrindingCount, true, weapon);
    return weapon ? line + "~" + GetStatMaxString(item, enchant, item.m_nGrindingCount, true) : line;
}

std::string CommonUtil::GetStatMinString(const UserItemData& item, int enchant, int grinding, bool showAdded,
                                         bool isWeapon) {
    if (!item.m_Data) return "";
    const float fromOptions = isWeapon ? GetItemOptionValueByType(item, OptionType::MIN_ATK) : 0;
    return StatText(*item.m_Data, item.m_Data->m_nMinValue, fromOptions, enchant, grinding, showAdded);
}

std::string CommonUtil::GetStatMaxString(const UserItemData& item, int enchant, int grinding, bool showAdded) {
    if (!item.m_Data) return "";
    // Items other than weapons have their single value in m_nMinValue, so that is the base here
    // too.
    const int base = item.m_Data->IsWeapon() ? item.m_Data->m_nMaxValue : item.m_Data->m_nMinValue;
    const float fromOptions = GetItemOptionValueByType(item, OptionType::MAX_ATK);
    return StatText(*item.m_Data, base, fromOptions, enchant, grinding, showAdded);
}
