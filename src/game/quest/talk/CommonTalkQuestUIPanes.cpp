#include "game/character/player/CharacterManager.h"
#include "game/quest/talk/CommonTalkQuestUI.h"
#include "game/quest/talk/CommonTalkQuestUIView.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/slots/CommonSlot.h"

static constexpr int TakenFromLevelText = 262881, LevelAndCountText = 262882, TodayText = 262883;

static int TimesToday(const QuestData& row) { return OwnData().CharQuestInfo.GetQuestConsumeCount(row.daily_group_id); }

static std::string Requirement(int textId, const QuestData& row, int count) {
    return FilledText(textId, {{ReplacingValueType::LEVEL, row.quest_limit_lv},
                               {ReplacingValueType::COUNT, count},
                               {ReplacingValueType::MAX_COUNT, row.daily_max_count}});
}

static std::array<std::string, 2> ConditionTexts(const QuestData& row, const auto& quest) {
    const auto textOf = [&](int number) {
        return row.GetCondition(number).Present() ? CommonUtil::GetQuestConditionText(number, quest) : "";
    };
    return {textOf(1), textOf(2)};
}

void CommonTalkQuestUI::GetDetail(const QuestData* row) {
    ResultViewer& pane = *uiView->detailViewer;
    pane.Object().SetActive(row);
    if (!row) return;
    pane.ShowHeader(*row);
    const auto held = quests.Held(row->quest_id);
    pane.ShowConditions(*row, held.get(), ConditionTexts(*row, row), {666.9268f, 66});

    const bool byDay = TalkQuestList::CountsByDay(*row);
    std::string line = row->quest_limit_lv >= 2 ? Requirement(TakenFromLevelText, *row, 0) : "";
    if (byDay) line += (line.empty() ? "" : "｜") + Requirement(TodayText, *row, TimesToday(*row));
    pane.clearTMesh->SetText(line);

    ShowRewards(pane, *row, false);
    pane.cancelButton->Init(this, Sender(EventType::ReqClose));
    const bool canGoOn = held && held->StateType != eQuestState::NONE;
    uiView->progressButtonMask->SetActive(!canGoOn && (OwnData().Level() < row->quest_limit_lv ||
                                                       !std::ranges::count(quests.acceptaleQuestDataList, row) ||
                                                       (byDay && TimesToday(*row) == row->daily_max_count)));
}

void CommonTalkQuestUI::ShowResult(const DCharQuest& quest, bool isAccept) {
    ResultViewer& pane = *uiView->resultViewer;
    const QuestData& row = *quest.Data;
    // auto play always starts for the first quest after the tutorial
    const bool playsItself = isAccept && row.quest_id == BasisType::QUEST_START_ID->GetInt();
    pane.autoQuestPanel->SetActive(!playsItself && !Lessons::isPlayingTutorial());
    pane.autoQuestToggleButton->SetToggleState(UserGameSettings::IsProcessQuestAuto());
    pane.autoQuestToggleButton->OnToggle.RemoveOwner(this);
    pane.autoQuestToggleButton->OnToggle.Add(this, [](Ref<Kit2dUIToggleButton> toggle) {
        UserGameSettings::SetIsProcessQuestAuto(toggle->IsOn());
        UserGameSettings::SaveSettings();
    });

    pane.ShowHeader(row);
    pane.ShowConditions(row, &quest, ConditionTexts(row, quest), {664, 56});
    // The first quest of a chain has already been counted, unless a new day has started since.
    const int count = std::max(0, TimesToday(row) - (row.relay_seq >= 2));
    const bool byLevel = row.quest_limit_lv >= 2, byDay = TalkQuestList::CountsByDay(row);
    const int line = byLevel && byDay ? LevelAndCountText : byLevel ? TakenFromLevelText : byDay ? TodayText : 0;
    pane.clearTMesh->SetText(line ? Requirement(line, row, count) : "");
    pane.ShowDescription(row);
    ShowRewards(pane, row, true);
    SetResultButtons(quest, isAccept);
}

void CommonTalkQuestUI::SetResultButtons(const DCharQuest& quest, bool isAccept) {
    ResultViewer& pane = *uiView->resultViewer;
    const bool completing = !isAccept && quest.StateType == eQuestState::FULFILL_CONDITION;
    pane.acceptButton->SetText(completing ? QuestTexts::Complete : ButtonTexts::Accept);
    pane.acceptButton->Init(this, Sender(completing ? EventType::Complete : EventType::Accept));
    pane.cancelButton->SetText(completing ? ButtonTexts::Cancel : QuestTexts::GiveUp);
    pane.cancelButton->Init(this, Sender(completing ? EventType::ReqClose : EventType::GiveUp));
    const eQuestType type = quest.Data->eQuestType();
    const bool isOptional = type != eQuestType::MAIN && type != eQuestType::TUTORIAL;
    pane.ShowCancelButton(isOptional || (completing && !Lessons::isPlayingTutorial()));
}

void CommonTalkQuestUI::ShowRewards(const ResultViewer& pane, const QuestData& row, bool touchable) {
    const std::vector<GiftData> rewards = row.GetRewards();
    const auto original = CommonSlotTemplate();
    while (rewardSlots.size() < rewards.size())
        rewardSlots.push_back(SlotPoolManager::Instance()->GetInstance(original));
    for (size_t i = 0; i < rewardSlots.size(); i++) {
        CommonSlot& slot = *rewardSlots[i];
        slot.SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        slot.SetParent(pane.rewardGOs.at(i));
        slot.Init(std::optional(rewards[i]), touchable ? CommonSlot::OnSlot(OnRewardInf) : nullptr);
    }
}

void CommonTalkQuestUI::OnRewardInf(Ref<CommonSlot> reward) {
    const auto& gift = reward->m_Data_Gift;
    if (!gift || gift->gift_type == 0 || gift->item_count < 1) return;
    SimpleDescribedUI::Instance()->Show(Constants::GetGiftName(*gift), reward->Object().Position(),
                                        SimpleDescribedUI::ShowingAnchor::UpperLeft, true);
}
