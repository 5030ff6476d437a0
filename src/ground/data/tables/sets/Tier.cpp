/*
 * Defines the tiers with their colours and turns a key into a tier or a grade into coloured text.
 * The colour codes are built once, when a row is constructed, and reused for each text.
 */
#include "ground/data/tables/sets/Tier.h"

#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"

// The sprite name becomes both the base value and SpriteName; the variadic part holds the two
// colours, whose braces contain commas.
#define ROW(name, key, sprite, gradeText, ...) {{{key, sprite}}, sprite, gradeText, {__VA_ARGS__}},
DEFINE_ENUM_WITH(Tier, TIERS, ROW)
#undef ROW

Tier::ColorScheme::ColorScheme(Color32 color, Color32 outLineColor)
    : _color(color), _outLineColor(outLineColor), FontColorText(CommonUtil::Color32ToFontString(TOP_COLOR, color)),
      OutLineFontColor(CommonUtil::Color32ToFontString(outLineColor)) {}

const Tier* Tier::GetTypeByKey(uint8_t key) {
    const Tier* tier = GetBaseByKey(key);
    // Keys jump from 4 to 91, so a key such as 5 has no tier and gives NONE. Callers can compare
    // the result without a null check.
    return tier ? tier : NONE;
}

std::string Tier::GetColoredGradeText() const { return GameObjectUtils::ColorForm(_gradeText, Color.FontColorText); }
