/*
 * Formats option values for display. Four options are stored in tenths, so 25 becomes "2.5%"; the
 * others are shown as whole numbers with separators.
 */
#include "ground/data/tables/constants/OptionValues.h"

#include "engine/Format.h"
#include "ground/data/tables/items/OptionType.h"

std::string Constants::GetOptionValueText(OptionType option, int value) {
    const bool isInTenths = option == OptionType::CRTCAL_PER || option == OptionType::CRTCAL_DMG ||
                            option == OptionType::HEAL_PWR_UP || option == OptionType::SKILL_COOLTIME;
    return isInTenths ? Format("{0}%", static_cast<float>(value) * 0.1f) : FormatNumber(value, "n0");
}
