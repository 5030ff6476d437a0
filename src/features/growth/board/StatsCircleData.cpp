/*
 * Turns a circle's table row into display text, with the option type choosing both the bonus's
 * name and the way its value is written.
 */
#include "features/growth/board/StatsCircleData.h"

#include "engine/Format.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"

OptionType StatsCircleData::OptionOf(const AccountBoradData& circle) { return OptionType{circle.option_type}; }

static std::string ValueOf(const AccountBoradData& circle) {
    return Constants::GetOptionValueText(StatsCircleData::OptionOf(circle), circle.option_value);
}

std::string StatsCircleData::GetBtnString(const AccountBoradData& circle) {
    std::string text = Constants::GetOptionNameByOptionType(OptionOf(circle));
    // A type without a name shows no value either, so the caption is then just the price.
    if (!text.empty()) text += " " + ValueOf(circle);
    const std::string price = Format("Point : {0:n0}", circle.need_honor);
    // The colour wraps only the price and its line break, while the size applies to the whole
    // caption.
    return CommonUtil::StringSizeForm(text + GameObjectUtils::ColorForm(" \n" + price, HexColor::Red), "22");
}

std::string StatsCircleData::GetOptionName(const AccountBoradData& circle) {
    return Constants::GetOptionNameByOptionType(OptionOf(circle)) + " " + ValueOf(circle);
}
