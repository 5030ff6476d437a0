/*
 * Fills a stat row and switches on the one background that matches the colour, so a reused row
 * keeps nothing of its earlier look.
 */
#include "features/detail/DetailPopupStatSlot.h"

#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(DetailPopupStatSlot);

void DetailPopupStatSlot::NameFields(Fields& f) {
    f("RedBack", RedBack);
    f("GreenBack", GreenBack);
    f("YellowBack", YellowBack);
    f("statName", statName);
    f("statValue", statValue);
}

void DetailPopupStatSlot::Init(BG_COLOR color, const std::string& stat, int value, const std::string& valueStr) {
    RedBack->SetActive(color == BG_COLOR::RED);
    GreenBack->SetActive(color == BG_COLOR::GREEN);
    YellowBack->SetActive(color == BG_COLOR::YELLOW);
    statName->SetText(stat);
    // The suffix is appended as it is, so 12 and "%" give "12%"; a space before a unit has to be
    // part of valueStr.
    statValue->SetText(Format("{0:n0}", value) + valueStr);
}
