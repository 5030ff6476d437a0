#include "game/quest/nightmare/NightmareQuestView.h"

#include "game/Window.h"
#include "game/quest/window/QuestUIView.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/text/RemainTimeText.h"

COMPONENT(NightmareQuestView);

static constexpr Color NightmareBrown{0.247f, 0.207f, 0.117f}, NightmareRed{0.8f, 0.1f, 0.05f};

void NightmareQuestView::NameFields(Fields& f) {
    f("questNameText", questNameText);
    f("levelLimitText", levelLimitText);
    f("questReward", questReward);
    f("remainTimeText", remainTimeText);
    f.Optional("questCondition", questCondition);
    f.Optional("questDescription", questDescription);
    f.Optional("remainCountText", remainCountText);
}

void NightmareQuestView::Show(const NPCNMQuestData& quest, DateTime nextPeriodTime) {
    const QuestData& row = *quest.questData;
    questNameText->SetText(cText::GetText(row.name_id, "TEXT_ERROR"));
    if (questDescription) questDescription->SetText(cText::GetText(row.quest_desc_id, "TEXT_ERROR"));
    if (remainCountText) {
        remainCountText->Object().SetActive(quest.MaxClearCount() > 0);
        remainCountText->SetText(Format("{0} / {1}", quest.clearCount, quest.MaxClearCount()));
    }

    const auto* running = dynamic_cast<const ProgressingNMQuestData*>(&quest);
    const auto lines =
        running ? row.GetQuestCondition(running->condition1, running->condition2) : row.GetQuestCondition(0, 0);
    const auto state =
        running && running->isCleared ? QuestConditionState::Accomplished : QuestConditionState::Unaccepted;
    for (size_t i = 0; i < questCondition.size(); i++) {
        if (i < lines.size()) questCondition[i]->Show(state, lines[i]);
        else questCondition[i]->Hide();
    }
    questReward->Show(row.GetRewards());

    levelLimitText->Object().SetActive(row.quest_limit_lv > 0);
    levelLimitText->SetText(FilledText(ValueTexts::FromLevel, {{"{level}", row.quest_limit_lv}}));
    levelLimitText->SetColor(OwnData().Level() < row.quest_limit_lv ? NightmareRed : NightmareBrown);
    remainTimeText->Until(quest.UsePeriodCount() ? nextPeriodTime : RemainTimeText::NextDay());
}
