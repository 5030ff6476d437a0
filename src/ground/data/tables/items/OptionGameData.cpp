/*
 * Converts stored option rows to their game form and builds the texts that show them.
 * GetOptionString and GetOptionRangeString first turn away options that nest too deeply, then
 * format the value and let Line join it to the description; a time limit adds its suffix last. An
 * option that executes another one finds it through OptionDataManager, so Line and GetOptionString
 * can call each other. Socket texts take a separate path through SocketValue.
 */
#include "ground/data/tables/items/OptionGameData.h"

#include "engine/Format.h"
#include "engine/Numbers.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"

static constexpr int ExpiredText = 264232;

namespace {

constexpr const char *UnfitTemplate = "TEXT_ERROR_CODE_A", *NestedTooDeep = "TEXT_ERROR_CODE_C";

const OptionGameData* InnerOption(const OptionGameData& option) {
    return OptionDataManager::Instance()->GetOptionData(option.optionDefaultValue);
}

// Keeps the recursion between Line and GetOptionString to one level. An equip option may wrap
// another type of option, but not one of its own type, which could lead back to itself and never
// end.
bool NestsTooDeep(const OptionGameData& option) {
    return option.optionType == OptionType::EXEC_OPTION_ITEM_EQUIP &&
           InnerOption(option)->optionType == OptionType::EXEC_OPTION_ITEM_EQUIP;
}

std::string ValueText(const OptionGameData& option, int rand, bool forcedInteger) {
    const float value = option.GetOptionValue(rand);
    // A forced integer also loses the percent sign, even if the option is stored in tenths of a
    // percent.
    if (option.optionUnit == 0 || forcedInteger) return FormatNumber(ToInt(value), "n0");
    // A stored 55 becomes 5.5 and shows as "5.5%", or as "5.50%" for DMG_PER_ASP.
    return FormatNumber(value, option.optionType == OptionType::DMG_PER_ASP ? "n2" : "f1") + "%";
}

/// Two types of options fill in their own text and ignore `valueText`.
std::string Line(const OptionGameData& option, int rand, const std::string& valueText) {
    // Placeholders have no description, so they end here with an empty line.
    if (option.desc.empty()) return {};
    switch (option.optionType) {
    case OptionType::EXEC_OPTION_ITEM_EQUIP:
        // The inner option gets the same step and formats itself, so a colour or forced integer
        // asked of the outer option has no effect on it.
        return TryFormat(option.desc, Constants::GetWeaponTypeName(WeaponType(option.optionValueExtra)),
                         InnerOption(option)->GetOptionString(rand, false))
            .value_or(UnfitTemplate);
    case OptionType::WEAPON_DAMAGE:
        // An extra value of 15 fills {0} with 1.5. If the description can't be formatted with
        // these arguments, the error code is shown in its place.
        return TryFormat(option.desc, option.optionValueExtra * 0.1f, option.GetOptionValue(rand))
            .value_or(UnfitTemplate);
    default: return option.desc + " " + valueText;
    }
}

// Shows just the largest unit that fits: 1 day and 5 hours gives 1 day. The 1 added to the minutes
// keeps the last minute from showing as 0.
std::string TimeLeftText(TimeSpan left) {
    if (left <= TimeSpan()) return cText::GetText(ExpiredText);
    if (left.Days() >= 1) return FilledText(ValueTexts::DaysLeft, {{ReplacingValueType::DAY, left.Days()}});
    if (left.Hours() >= 1) return FilledText(ValueTexts::HoursLeft, {{ReplacingValueType::HOUR, left.Hours()}});
    return FilledText(ValueTexts::MinutesLeft, {{ReplacingValueType::MINUTE, left.Minutes() + 1}});
}

std::string SocketValue(const OptionGameData& option, int rand) {
    // Step 3 at a rate of 5 gives 15: "15" for a plain option, "1.5" for tenths. Step 4 gives 20,
    // which shows as "2" without a decimal. The percent sign is left to the caller.
    const int value = rand * option.optionValueRate;
    if (option.optionUnit == 0) return TextOf(value);
    return value % 10 == 0 ? TextOf(value / 10) : FormatNumber(value / 10.0, "N1");
}

} // namespace

// The description is resolved here and kept, so the texts must be available when the table is
// read.
OptionGameData::OptionGameData(const OptionData& baseData)
    : id(baseData.option_id), desc(cText::GetText(baseData.desc_id)), isError(false),
      optionType(OptionType(baseData.option_type)), optionValueExtra(baseData.option_value_extra),
      buffExecuteType(BuffExeType(baseData.buff_exercise_type)), optionUnit(baseData.option_unit),
      optionDefaultValue(baseData.option_default_value), optionValueRate(baseData.option_value_rate),
      optionRandMax(baseData.option_rand_value) {
    // The date is parsed only for FixedDate, so other rows may hold any text there. An unknown
    // time type leaves the option unlimited.
    if (TimeLimit(baseData.time_type) == TimeLimit::FixedDate) {
        timeLimitType = TimeLimit::FixedDate;
        timeLimitDate = DateTime::Parse(baseData.time_date);
    } else if (TimeLimit(baseData.time_type) == TimeLimit::Individual) {
        timeLimitType = TimeLimit::Individual;
        timeLimitDay = baseData.time_day;
    }
}

float OptionGameData::GetOptionValue(int rand) const {
    const auto value = static_cast<float>(GetOptionValueInt(rand));
    return optionUnit == 0 ? value : value * 0.1f;
}

std::string OptionGameData::GetValueString(int rand) const { return ValueText(*this, rand, false); }

std::string OptionGameData::GetOptionString(int rand, bool bForcedInteger, std::optional<HexColor> valueColor) const {
    if (NestsTooDeep(*this)) return NestedTooDeep;
    std::string value = ValueText(*this, rand, bForcedInteger);
    // Colouring comes before Line so that the colour covers the value and not the description.
    if (valueColor) value = GameObjectUtils::ColorForm(value, *valueColor);
    const std::string line = Line(*this, rand, value);
    if (timeLimitType == TimeLimit::None) return line;
    const TimeSpan left = timeLimitDate - ServerTime();
    return Format("{0} [f00ff00f]({1})[/c]", line, TimeLeftText(left));
}

std::string OptionGameData::GetOptionRangeString() const {
    if (NestsTooDeep(*this)) return NestedTooDeep;
    // Step 0 gives the default value. With a default of 30, a rate of 2 and 10 steps, the range is
    // "30 ~ 50".
    if (optionUnit == 0)
        return Line(*this, 0, Format("{0:n0} ~ {1:n0}", optionDefaultValue, GetOptionValueInt(optionRandMax)));
    const char* range = optionType == OptionType::DMG_PER_ASP ? "{0:n2}% ~ {1:n2}%" : "{0:f1}% ~ {1:n2}%";
    return Line(*this, 0, Format(range, GetOptionValue(0), GetOptionValue(optionRandMax)));
}

void OptionGameData::GetOptionStr(int randMin, int randMax, std::string& optionName, std::string& range) const {
    // The upper end is written first, with its percent sign, and the lower end is put in front. In
    // tenths at a rate of 5, steps 2 to 5 give "1~2.5%".
    GetOptionStr(randMax, optionName, range);
    range = SocketValue(*this, randMin) + "~" + range;
}

void OptionGameData::GetOptionStr(int rand, std::string& optionName, std::string& range) const {
    optionName = desc;
    range = SocketValue(*this, rand) + (optionUnit == 0 ? "" : "%");
}
