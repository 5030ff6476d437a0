#include "features/growth/board/StatsCircleData.h"

#include "engine/Format.h"
#include "ground/core/util/CommonUtilText.h"
#include "ground/data/tables/HexColor.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/OptionType.h"

OptionType StatsCircleData::OptionOf(const AccountBoradData& circle) { return OptionType{circle.option_type}; }

std::string StatsCircleData::GetBtnString(const AccountBoradData& circle) {
    std::string text = Constants::GetOptionNameByOptionType(OptionOf(circle));
    if (!text.empty())
        text += OptionOf(circle) == OptionType::CRTCAL_PER ? Format(" {0}%", circle.option_value / 100)
                                                           : Format(" {0}", circle.option_value);
    const std::string price = Format("Point : {0}", circle.need_honor);
    return CommonUtil::StringSizeForm(text + CommonUtil::StringColorForm(" \n" + price, HexColor::Red), "22");
}

std::string StatsCircleData::GetOptionName(const AccountBoradData& circle) {
    using enum OptionType;
    const OptionType option = OptionOf(circle);
    const bool isInTenths = option == CRTCAL_DMG || option == HEAL_PWR_UP || option == SKILL_COOLTIME;
    const std::string name = Constants::GetOptionNameByOptionType(option);
    if (!isInTenths) return Format("{0} {1}", name, circle.option_value);
    return Format("{0} {1}%", name, static_cast<float>(circle.option_value) / 10);
}
