/*
 * Shows a summary of the hero's health level: icon, title, progress and the list of bonuses.
 * OnWake reads HealthEXP and looks up the reached level and the one after it through HealthLevels.
 * OnStart fills the bonus list with the helper that OnWake made, so OnWake has to run first.
 * HealthInfoItem turns one bonus into a line of text.
 */
#include "features/growth/sheet/HealthBorad.h"

#include "features/growth/sheet/HealthLevels.h"
#include "game/Window.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/ProgressBars.h"

COMPONENT(HealthBorad);
COMPONENT(HealthInfoItem);

static constexpr int OptionText = 263385;

void HealthInfoItem::NameFields(Fields& f) { f("optionText", optionText); }

void HealthInfoItem::SetData(const HealthData::Buff& buff) {
    optionText->SetText(FilledText(
        OptionText, {{ReplacingValueType::DESCRIPTION, Constants::GetOptionNameByOptionType(buff.OptionType())},
                     {ReplacingValueType::VALUE, Constants::GetOptionValueText(buff.OptionType(), buff.Value)}}));
}

void HealthBorad::NameFields(Fields& f) {
    f("healthIcon", healthIcon);
    f("levelText", levelText);
    f("titleText", titleText);
    f("expCountText", expCountText);
    f("healthProgressBar", healthProgressBar);
    f("OptionDescList", OptionDescList);
    f("healthPopupButton", healthPopupButton);
}

void HealthBorad::OnWake() {
    healthPopupButton->OnClick.Add(this, [] { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HEALTH); });
    // Made before the early return below, because OnStart uses the helper even if no level is
    // reached. Sum() is empty in that case.
    optionDescListHelper = OptionDescList->ToHelper<HealthInfoItem, HealthData::Buff>();
    const int exp = OwnData().HealthEXP;
    const HealthData* level = HealthLevels::Reached(exp);
    if (!level) return;
    const HealthData* next = HealthLevels::After(*level);
    healthIcon->SetSprite(level->IconID);
    levelText->SetText(FilledText(ValueTexts::HealthLevel, {{ReplacingValueType::LEVEL, level->Level}}));
    titleText->SetText(cText::GetText(level->DescID));
    // The bar and the text both count from the start of the reached level. With levels at 100 and
    // 250 and an exp of 130, the bar gets 30 / 150 = 0.2 and the text 30 of 150. At the last level
    // the bar gets 1 and the text is MAX.
    healthProgressBar->SetValue(HealthLevels::Share(*level, exp));
    expCountText->SetText(
        next ? FilledText(ValueTexts::CountOfMost, {{ReplacingValueType::COUNT, exp - level->NeedExp},
                                                    {ReplacingValueType::MAX_COUNT, next->NeedExp - level->NeedExp}})
             : "MAX");
}

void HealthBorad::OnStart() { optionDescListHelper->SetData(HealthLevels::Sum(OwnData().HealthEXP), false); }
