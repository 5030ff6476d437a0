#include "features/items/details/Item_Detail_Normal_Info.h"

#include "engine/Format.h"
#include "features/growth/sheet/HealthLevels.h"
#include "game/events/BingoDataManager.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

static constexpr int ForBingoUntilText = 262866;
static constexpr int HotTimeLastsText = 262861;

COMPONENT(Item_Detail_Normal_Info);
COMPONENT(CommonDetail_HealthInfoView);
COMPONENT(CommonDetail_HotTimeView);

void Item_Detail_Normal_Info::NameFields(Fields& f) {
    f("tMesh", tMesh);
    f("detail_hotTimeView", detail_hotTimeView);
    f("healthView", healthView);
}

/// The options of a new socket stone.
static std::string StoneOptions(const ItemGameData& stone) {
    std::string text = "\n";
    for (const PuzzleData& level : ItemDataManager::Instance()->PuzzleData.All(stone.m_PuzzleGroupId)) {
        if (level.PuzzleLevel != 0) continue;
        for (const auto& option : level.OptionInfos) {
            if (option.OptionIndex == 0) continue;
            std::string name, range;
            BuffDataManager::Instance()->GetOptionData(option.OptionIndex)
                ->GetOptionStr(option.OptionRandValueMin, option.OptionRandValueMax, name, range);
            text += Format("[08DF08DF]·{0} +{1}[/c]\n", name, range);
        }
        break;
    }
    return text;
}

/// The date until which the item can be used on the bingo board.
static std::string BingoEnd(int itemId) {
    for (const BinggoPanData& cell : BingoDataManager::Instance()->CurrBingoDB()) {
        if (cell.collect_id != itemId) continue;
        DateTime end;
        if (!DateTime::TryParse(cell.end_date, end)) return "";
        end = TimeWords::LastDay(Times::OnDevice(end.AddDays(1))); // the date in the table is included
        return FilledText(ForBingoUntilText, {{"{year}", Format("{0:D4}", end.Year())},
                                              {"{month}", Format("{0:D2}", end.Month())},
                                              {"{day}", Format("{0:D2}", end.Day())}}) +
               "\n";
    }
    return "";
}

void Item_Detail_Normal_Info::Init(std::shared_ptr<UserItemData> item) {
    detail_hotTimeView->Init(*item);
    healthView->Init(*item);
    const ItemGameData& kind = *item->m_Data;
    std::string text;
    if (kind.m_nDescriptionId != 0) text += kind.m_strDescription + "\n";
    if (kind.m_eItemBaseType == ItemBaseType::ITEM_PUZZLE) text += StoneOptions(kind);
    tMesh->SetText(text + BingoEnd(kind.m_nId));
}

void CommonDetail_HotTimeView::NameFields(Fields& f) { f("textHotTimeInfo", textHotTimeInfo); }

void CommonDetail_HotTimeView::Init(const UserItemData& itemData) {
    const bool isHotTime = itemData.m_Data->m_eItemBaseType == ItemBaseType::HOT_TIME_ITEM;
    Object().SetActive(isHotTime);
    if (!isHotTime) return;
    const auto lasting = TimeSpan::FromMilliseconds(itemData.m_Data->m_nMinValue);
    textHotTimeInfo->SetText(TimeWords::FilledByMinutes(HotTimeLastsText, lasting));
}

void CommonDetail_HealthInfoView::NameFields(Fields& f) {
    f("levelText", levelText);
    f("titleText", titleText);
    f("expCountText", expCountText);
    f("originHealthProgressBar", originHealthProgressBar);
    f("expectHealthProgressBar", expectHealthProgressBar);
}

void CommonDetail_HealthInfoView::Init(const UserItemData& item) {
    Object().SetActive(false);
    if (item.m_Data->m_eItemBaseType != ItemBaseType::FOOD_ITEM) return;
    const int gain = item.m_Data->m_nMinValue, exp = OwnData().HealthEXP;
    const HealthData *current = HealthLevels::Reached(exp), *shown = HealthLevels::Reached(exp + gain);
    if (!current || !shown) return;
    Object().SetActive(true);

    const bool levelsUp = shown->Level > current->Level;
    const std::string level = FilledText(ValueTexts::HealthLevel, {{"{level}", shown->Level}});
    levelText->SetText(levelsUp ? "[FB0FFB0F]" + level + "[/c]" : level);
    titleText->SetText(cText::GetText(shown->DescID));

    const HealthData* next = HealthLevels::After(*shown);
    if (!next) {
        originHealthProgressBar->SetValue(1);
        return expCountText->SetText("MAX");
    }
    // If eating the item raises the level, the bar for the new level starts empty.
    const int need = std::max(1, next->NeedExp - shown->NeedExp), have = levelsUp ? 0 : exp - shown->NeedExp;
    originHealthProgressBar->SetValue(static_cast<float>(have) / static_cast<float>(need));
    expectHealthProgressBar->SetValue(static_cast<float>(exp + gain - shown->NeedExp) / static_cast<float>(need));
    const std::string count = FilledText(ValueTexts::CountOfMost, {{"{count}", have}, {"{max_count}", need}});
    expCountText->SetText(Format("{0} [F38][FB0FFB0F]+ {1}[/c][/f]", count, gain));
}
