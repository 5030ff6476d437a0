#include "features/growth/board/StatsCircleData.h"

#include "engine/Format.h"
#include "ground/core/util/CommonUtilText.h"
#include "ground/data/tables/HexColor.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/OptionType.h"

OptionType StatsCircleData::OptionOf(const AccountBoradData& circle) { return OptionType{circle.option_type}; }

/// Chances and shares count in tenths of a percent.
static std::string ValueOf(const AccountBoradData& circle) {
    using enum OptionType;
    const OptionType option = StatsCircleData::OptionOf(circle);
    const bool isInTenths = option == CRTCAL_PER || option == CRTCAL_DMG || option == HEAL_PWR_UP || option == SKILL_COOLTIME;
    return isInTenths ? Format("{0}%", static_cast<float>(circle.option_value) / 10) : Format("{0}", circle.option_value);
}

std::string StatsCircleData::GetBtnString(const AccountBoradData& circle) {
    std::string text = Constants::GetOptionNameByOptionType(OptionOf(circle));
    if (!text.empty()) text += " " + ValueOf(circle);
    const std::string price = Format("Point : {0}", circle.need_honor);
    return CommonUtil::StringSizeForm(text + CommonUtil::StringColorForm(" \n" + price, HexColor::Red), "22");
}

std::string StatsCircleData::GetOptionName(const AccountBoradData& circle) {
    return Constants::GetOptionNameByOptionType(OptionOf(circle)) + " " + ValueOf(circle);
}
