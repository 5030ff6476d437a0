/*
 * Lists the health levels in a popup, one HealthNode for each. SetScreen hands sorted pointers to
 * table rows to the list helper, and each node then compares its row with the hero's HealthEXP to
 * choose its background.
 */
#include "features/growth/sheet/HealthUI.h"

#include "features/growth/sheet/HealthLevels.h"
#include "game/Window.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"

COMPONENT(HealthNode);
COMPONENT(HealthUI);

static constexpr int TitleText = 263511;
static constexpr int GradeSprites = 430, CurrentSprite = 432;

void HealthNode::NameFields(Fields& f) {
    f("backgroundSprite", backgroundSprite);
    f("title", title);
    f("optionItems", optionItems);
}

void HealthNode::SetData(const HealthData* const& data) {
    title->SetText(FilledText(TitleText, {{ReplacingValueType::LEVEL, data->Level},
                                          {ReplacingValueType::HEALTH_NAME, cText::GetText(data->DescID)}}));
    const auto buffs = data->Buffs();
    for (size_t i = 0; i < optionItems.size(); i++) {
        // The number of option rows is fixed by the layout: those without a bonus are hidden, and
        // bonuses beyond the last row aren't shown.
        optionItems[i]->Object().SetActive(i < buffs.size());
        if (i < buffs.size()) optionItems[i]->SetOption(buffs[i].OptionType(), buffs[i].Value);
    }
    const int exp = OwnData().HealthEXP;
    const HealthData* next = HealthLevels::After(*data); // the last level is never highlighted
    // Exactly reaching NeedExp counts as being on the level. With levels at 100 and 250, the first
    // is current from 100 to 249.
    const bool isCurrent = next && data->NeedExp <= exp && exp < next->NeedExp;
    backgroundSprite->SetSprite(isCurrent ? CurrentSprite : GradeSprites + data->Grade);
}

void HealthUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("wrapContent", wrapContent);
}

std::vector<const HealthData*> HealthUI::GetHealthData() {
    std::vector<const HealthData*> levels;
    for (const HealthData& level : BuffDataManager::Instance()->GetHealthData()) levels.push_back(&level);
    // Only the pointers are sorted; the table keeps its own order.
    std::ranges::stable_sort(levels, {}, &HealthData::Level);
    return levels;
}

void HealthUI::SetScreen(const OpenRequest&) {
    // The helper is made at the first opening and reused, while the data is set again each time.
    if (!wrapContentHelper) wrapContentHelper = wrapContent->ToHelper<HealthNode, const HealthData*>();
    wrapContentHelper->SetData(GetHealthData(), false);
}
