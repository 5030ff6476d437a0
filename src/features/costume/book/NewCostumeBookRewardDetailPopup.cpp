/*
 * Lists the beauty levels with their bonuses and gifts, and sums up the bonuses the player has
 * earned. Init must run before the close button is used, since it supplies the action for it; it
 * also creates the list's helper, which GenerateList needs. The rows and the summary both come
 * from the account's reward table, but the rows compare levels while the summary compares scores.
 */
#include "features/costume/book/NewCostumeBookRewardDetailPopup.h"

#include "game/Window.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/SimpleTextListPopupUI.h"
#include "ground/ui/widgets/text/CommonMarqueeText.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(NewCostumeBookRewardDetailSlot);
COMPONENT(NewCostumeBookRewardDetailPopup);

static constexpr int PointsText = 263930, OptionText = 263933, SummaryTitleText = 263958, SummaryText = 263959;

// A row.

void NewCostumeBookRewardDetailSlot::NameFields(Fields& f) {
    f("levelText", levelText);
    f("scoreText", scoreText);
    f("rewardSlotPos", rewardSlotPos);
    f("arrow", arrow);
    f("slotMask", slotMask);
    f("slotCompleteMask", slotCompleteMask);
    f("descText", descText);
    f("leftSprite", leftSprite);
    f("centerSprite", centerSprite);
}

void NewCostumeBookRewardDetailSlot::SetData(const RewardDetailSlotData& data) {
    levelText->SetText(std::to_string(data.Level));
    scoreText->SetText(FilledText(PointsText, {{"{score}", Format("{0:n0}", data.Score)}}));
    descText->Init(data.Desc, E_COMMONM_MARQUEE_SPACE_TYPE::HALF_BLOCK);
    descText->PlayAuto(10, 1);
    const bool hasReward = data.Reward.gift_type != 0;
    // Done for rows without a gift as well, because a reused row may still show the gift of
    // another level.
    SlotIn(rewardSlot, rewardSlotPos).SetActive(hasReward);
    if (hasReward) {
        rewardSlot->Init(std::optional(data.Reward), [](Ref<CommonSlot> slot) { slot->ShowToolTip(-3); });
        rewardSlot->FitTo(50);
    }
    arrow->SetActive(data.IsHighlight);
    leftSprite->SetSprite(data.IsHighlight ? "card_chosen" : "card");
    centerSprite->SetSprite(data.IsHighlight ? "card_chosen" : "card");
    // Both masks need a gift to cover. For a player at level 3, with a gift in each row, row 2
    // gets both masks, row 3 only the completed one and row 4 only the plain one.
    slotMask->SetActive(!data.IsHighlight && hasReward);
    slotCompleteMask->SetActive(data.IsCompleted && hasReward);
}

// List.

static const auto& Account() { return *AccountDataManager::Instance(); }

void NewCostumeBookRewardDetailPopup::NameFields(Fields& f) {
    f("closeBtn", closeBtn);
    f("bonusEffectPopupButton", bonusEffectPopupButton);
    f("scoreText", scoreText);
    f("scroll", scroll);
}

void NewCostumeBookRewardDetailPopup::OnWake() {
    // The lambda looks up `close` at the click, so it calls the action of the latest Init although
    // it is attached before the first.
    closeBtn->OnClick.Add(this, [this] { close(); });
    bonusEffectPopupButton->OnClick.Add(this, &NewCostumeBookRewardDetailPopup::OpenBonusEffectPopup);
}

void NewCostumeBookRewardDetailPopup::Init(std::function<void()> closeAction) {
    close = std::move(closeAction);
    // The helper is made once and kept, since Init runs each time this part is shown.
    if (!helper) {
        helper = scroll->ToHelper<NewCostumeBookRewardDetailSlot, RewardDetailSlotData>();
        scoreText->SetText(Format("{0:n0}", Account().GetBeautyScore()));
    }
    GenerateList();
}

void NewCostumeBookRewardDetailPopup::GenerateList() {
    const int level = Account().GetBeautyScoreLevel();
    std::vector<RewardDetailSlotData> levels;
    for (const auto& row : Account().GetCostumeBookRewardDB().Rows()) {
        // Remains empty for a level without bonuses, since the separator is added only between two
        // of them.
        std::string bonuses;
        for (const auto& buff : row.Buffs())
            bonuses +=
                (bonuses.empty() ? "" : " ,") +
                FilledText(OptionText, {{"{option_name}", Constants::GetOptionNameByOptionType(buff.OptionType())},
                                        {"{value}", Constants::GetOptionValueText(buff.OptionType(), buff.Value)}});
        // The values follow the member order of RewardDetailSlotData. At level 4, the rows 1 to 4
        // count as completed, and row 4 alone is highlighted.
        levels.push_back({row.Level, row.Score, bonuses, GiftData(E_GIFT_TYPE(row.ItemType), row.ItemId, row.ItemNum),
                          level >= row.Level, level == row.Level});
    }
    helper->SetData(std::move(levels), false);
}

void NewCostumeBookRewardDetailPopup::OpenBonusEffectPopup() {
    // A vector rather than a map, because a map would sort by option type and lose the order of
    // the table.
    std::vector<std::pair<OptionType, int>> totals; // sorted by the first level that has the bonus
    for (const auto& row : Account().GetCostumeBookRewardDB().Rows()) {
        // A row counts as soon as its score is reached exactly. With rows at 100, 250 and 500
        // points and a score of 300, the first two are added up.
        if (row.Score > Account().GetBeautyScore()) continue;
        for (const auto& buff : row.Buffs()) {
            auto total = std::ranges::find(totals, buff.OptionType(), &std::pair<OptionType, int>::first);
            // Inserting can move the elements, so the iterator is replaced by the one that insert
            // returns, which points to the new entry.
            if (total == totals.end()) total = totals.insert(total, {buff.OptionType(), 0});
            // Bonuses of the same type add up across levels: 2 from one level and 3 from a later
            // one are shown as 5.
            total->second += buff.Value;
        }
    }
    SimpleTextListPopupUI::ViewSetting setting{
        cText::GetText(SummaryTitleText), cText::GetText(SummaryText), {}, cText::GetText(ButtonTexts::Ok), {}};
    for (const auto& [type, value] : totals)
        setting.Contents.push_back(Constants::GetOptionNameByOptionType(type) + " " +
                                   Constants::GetOptionValueText(type, value));
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_TEXT_LIST);
    request->Put(SimpleTextListPopupUI::VIEW_SETTING, setting);
    OrvaneUIManager::OpenUIControl(request);
}
