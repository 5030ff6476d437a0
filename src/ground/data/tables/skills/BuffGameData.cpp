/*
 * Turns a buff's table row into the form the game uses and writes its value as text. The
 * constructor looks up the name and description and parses both name colours, so the texts must be
 * loaded first. GetFormatValueString then puts the result of GetValueString into the description.
 */
#include "ground/data/tables/skills/BuffGameData.h"

#include "engine/Numbers.h"
#include "engine/Text.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/BuffData.h"
#include "ground/data/texts/cText.h"

namespace {

/// One of the two colours of a buff's name; black if it isn't given as three numbers.
Color32 NameColor(const BuffData& row, size_t part) {
    constexpr Color32 black{0, 0, 0, 255};
    const std::vector<std::string> parts = Text::Split(row.name_color, "/");
    // Part 0 is the text colour and part 1 the outline. "255,0,0" has no second part, so its
    // outline is black.
    if (part >= parts.size()) return black;
    const std::vector<std::string> rgb = Text::Split(parts[part], ",");
    // A colour without exactly three numbers becomes black silently; only three parts that fail to
    // parse are logged below.
    if (rgb.size() != 3) return black;
    Color32 color;
    if (TryParse(rgb[0], color.r) && TryParse(rgb[1], color.g) && TryParse(rgb[2], color.b)) return color;
    Debugs::LogErrorFormat("buff {0} has a name colour that can't be read: {1}", row.buff_id, parts[part]);
    return black;
}

} // namespace

// The enums are cast without a range check, so an unlisted number from the table is kept as it is.
// The overlap and share flags are set by exactly 1, and a value1 of 0 doesn't count as an
// increase.
BuffGameData::BuffGameData(const BuffData& baseData)
    : id(baseData.buff_id), name(cText::GetText(baseData.name_id)), desc(cText::GetText(baseData.desc_id)),
      buff_group(baseData.buff_group), eBuffType(BuffType{baseData.buff_iff}),
      eBuffPosType(eBuffEffectPositionType{baseData.effect_position_type}),
      eBuffOptionType(OptionType{baseData.option_type}), eBuffSysType(BuffSystemType{baseData.buff_system_type}),
      eBuffSaveType(BuffSaveType{baseData.save_type}), effect_icon(baseData.effect_icon),
      effect_position_group(baseData.effect_position_group), isOverlapEffect(baseData.effect_display_overlap_flg == 1),
      isShareEffect(baseData.effect_share_flg == 1), value1(baseData.value1), value2(baseData.value2),
      duration(baseData.duration), soundId(baseData.sound_id), inLineColor(NameColor(baseData, 0)),
      outLineColor(NameColor(baseData, 1)), start_effect(baseData.start_effect), loop_effect(baseData.loop_effect),
      end_effect(baseData.end_effect), value_unit(baseData.value_unit), isIncrease(baseData.value1 > 0) {}

std::string BuffGameData::GetValueString(bool abs) const {
    // value1 is widened to int first, so even -32768 has a valid absolute value.
    const int value = abs ? std::abs(value1) : value1;
    if (!IsPercentOptionValue()) return Format("{0:n0}", value);
    // A value1 of 155 means 15.5 percent and gives "15.5%", or "15.50%" for DMG_PER_ASP, which
    // needs two decimals.
    const char* format = eBuffOptionType == OptionType::DMG_PER_ASP ? "n2" : "f1";
    return FormatNumber(static_cast<float>(value) * 0.1f, format) + "%";
}

// The description itself is the format string, and the finished value text replaces its {0}.
std::string BuffGameData::GetFormatValueString(bool abs) const { return Format(desc, GetValueString(abs)); }
