#include "game/quest/window/QuestUIView.h"

#include "game/Window.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/tables/quests/IQuestData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/effects/DescribedUI.h"

COMPONENT(QuestConditionShower);
COMPONENT(QuestUIView);

using enum eQuestType;
namespace Place = ReplacingValueType;

static constexpr int StoryText = 262924, LevelText = 262925, EventsTodayText = 262926, DailiesTodayText = 262927;
static constexpr Color Brown{0.247f, 0.207f, 0.117f}, Red{1, 0, 0}, Black{0, 0, 0}, Faded{0.568f, 0.549f, 0.505f};

// Condition.

void QuestConditionShower::NameFields(Fields& f) {
    f("index", index);
    f("text", text);
    f("clearMark", clearMark);
}

void QuestConditionShower::Show(QuestConditionState state, const std::string& line) {
    Object().SetActive(true);
    const Color color = state == QuestConditionState::Unaccomplishable ? Faded : Black;
    index->SetColor(color);
    text->SetColor(color);
    text->SetText(line);
    clearMark->SetActive(state == QuestConditionState::Accomplished);
}

// Description.

void QuestUIView::NameFields(Fields& f) {
    f("nameTMesh", nameTMesh);
    f("levelLimitTMesh", levelLimitTMesh);
    f("countLimitTMesh", countLimitTMesh);
    f("describeTMesh", describeTMesh);
    f("descriveTextScroll", descriveTextScroll);
    f("conditionShowers", conditionShowers);
    f("rewards", rewards);
    f("autoButton", autoButton);
    f("giveUpButton", giveUpButton);
    f("talkButton", talkButton);
    f("clearButton", clearButton);
}

static bool IsStory(const QuestData& quest) { return quest.eQuestType() == MAIN || quest.eQuestType() == TUTORIAL; }

void QuestUIView::Show(const SingleQuestData& entry, const std::shared_ptr<DCharQuest>& progress, bool isLocked) {
    const QuestData& quest = *entry.questData;
    const eQuestType type = quest.eQuestType();
    nameTMesh->SetText(entry.name());
    ShowLimits(quest);
    describeTMesh->SetText(entry.description());
    descriveTextScroll->SetValue(0);
    ShowRewards(quest);

    const bool isClaimable = progress && type == DAILY && progress->StateType == eQuestState::FULFILL_CONDITION;
    const bool isOffered =
        !isLocked && (type == SUB || type == DAILY || type == EVENT) && OwnData().Level() >= entry.levelLimit;
    talkButton->SetActive(IsStory(quest));
    clearButton->SetActive(isClaimable);
    autoButton->SetActive(progress ? progress->m_bCanStart() : isOffered);
    giveUpButton->SetActive(progress && !IsStory(quest) && type != FIELD_OPEN && !isClaimable);

    if (progress) return ShowConditions(progress->GetQuestConditions());
    const auto state = IsStory(quest) ? QuestConditionState::Accomplished : QuestConditionState::Unaccepted;
    std::vector<ConditionInfo> conditions;
    for (const std::string& line : quest.GetQuestConditions(IsStory(quest))) conditions.push_back({state, line});
    ShowConditions(conditions);
}

void QuestUIView::ShowLimits(const QuestData& quest) {
    const bool isTooHigh = !IsStory(quest) && OwnData().Level() < quest.quest_limit_lv;
    levelLimitTMesh->SetText(IsStory(quest) ? cText::GetText(StoryText)
                                            : FilledText(LevelText, {{Place::LEVEL, quest.quest_limit_lv}}));
    levelLimitTMesh->SetColor(isTooHigh ? Red : Brown);

    const CharacterQuestInfo& held = OwnData().CharQuestInfo;
    const auto count = [this](int textId, int done, int most) {
        countLimitTMesh->SetText(FilledText(textId, {{Place::COUNT, done}, {Place::MAX_COUNT, most}}));
    };
    if (quest.eQuestType() == EVENT)
        count(EventsTodayText, held.eventQuestconsumedCount, held.consumableEventQuestCount);
    else if (quest.eQuestType() == DAILY)
        count(DailiesTodayText, held.dailyQuestConsumedCount, BasisType::DAILY_QUEST_MAX_GET_COUNT->GetInt());
    else countLimitTMesh->SetText("");
}

void QuestUIView::ShowConditions(const std::vector<ConditionInfo>& conditions) {
    for (size_t i = 0; i < conditionShowers.size(); i++) {
        if (i < conditions.size()) conditionShowers[i]->Show(conditions[i].state, conditions[i].text);
        else conditionShowers[i]->Hide();
    }
}

static void ShowRewardInformation(Ref<CommonSlot> slot) {
    const auto& gift = slot->m_Data_Gift;
    if (gift && gift->Kind() != E_GIFT_TYPE::NONE && gift->item_count > 0)
        SimpleDescribedUI::Instance()->Show(Constants::GetGiftName(*gift), slot->Object().Position(),
                                            SimpleDescribedUI::ShowingAnchor::UpperLeft, true);
}

void QuestUIView::ShowRewards(const QuestData& quest) {
    rewards->Show(quest.GetRewards());
    for (const Ref<CommonSlot>& slot : rewards->Slots())
        // a tap on a reward only shows its name
        slot->Init(slot->m_Data_Gift, CommonSlot::OnSlot(ShowRewardInformation));
}
