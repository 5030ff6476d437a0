#include "game/quest/nightmare/NightmareQuestListUI.h"

#include "game/Window.h"
#include "game/quest/nightmare/NightmareQuestView.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/widgets/text/RemainTimeText.h"

COMPONENT(NightmareQuestListUI);
COMPONENT(NightmareQuestListUISlot);

static constexpr int SeasonHelpText = 269460;

void NightmareQuestListUISlot::NameFields(Fields& f) {
    f("questNameText", questNameText);
    f("clearCountText", clearCountText);
    f("selectionMask", selectionMask);
    f.Action("Touch", &NightmareQuestListUISlot::Touch);
}

void NightmareQuestListUISlot::Init(const INightmareQuestService::Offer& quest, std::function<void()> touched) {
    onClick = std::move(touched);
    questNameText->SetText(cText::GetText(quest->questData->name_id, "TEXT_ERROR"));
    clearCountText->SetText(quest->MaxClearCount() ? Format("({0}/{1})", quest->clearCount, quest->MaxClearCount())
                                                   : "");
}

void NightmareQuestListUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    list.NameFields(f, "questList");
    f("descView", descView);
    f("morpSeedText", morpSeedText);
    f("okButtonLabel", okButtonLabel);
    f("seasonRemainTimeText", seasonRemainTimeText);
    f.Action("OnClickOk", &NightmareQuestListUI::OnClickOk);
    f.Action("OnClickCancel", &NightmareQuestListUI::OnClickCancel);
    f.Action("OnClickClose", &NightmareQuestListUI::OnClickClose);
    f.Action("OnClickInfo", &NightmareQuestListUI::OnClickInfo);
}

void NightmareQuestListUI::SetData(DateTime periodEnd, int morpSeedCount, const std::vector<Offer>& quests) {
    nextPeriodTime = periodEnd;
    userNMQuestDataList = quests;
    list.Fill(quests, [this](NightmareQuestListUISlot& row, const Offer& quest) {
        row.Init(quest, Bound(this, [this, quest] { OnClickQuest(quest); }));
    });
    list.scrollArea->SetValue(0);
    morpSeedText->SetText(Format("{0:n0}", morpSeedCount));
    seasonRemainTimeText->Until(periodEnd);
    Mark();
}

void NightmareQuestListUI::SelectQuest(const Offer& quest) {
    curShowingQuest = quest;
    descView->Object().SetActive(true);
    descView->Show(*quest, nextPeriodTime);
    Mark();
}

void NightmareQuestListUI::DeselectQuest() {
    curShowingQuest = nullptr;
    descView->Object().SetActive(false);
    Mark();
}

void NightmareQuestListUI::Mark() {
    for (size_t i = 0; i < userNMQuestDataList.size(); i++)
        list.rows[i]->Select(curShowingQuest && userNMQuestDataList[i]->questID == curShowingQuest->questID);
}

void NightmareQuestListUI::OnClickQuest(const Offer& quest) {
    const bool isShown = curShowingQuest && curShowingQuest->questID == quest->questID;
    if (isShown) UIEventHandler(Event::ReqDeselect, nullptr);
    else UIEventHandler(Event::ReqSelect, quest);
}

void NightmareQuestListUI::SetOkButtonLabel(const std::string& label) { okButtonLabel->SetText(label); }

void NightmareQuestListUI::OnClickInfo() { OrvaneUIManager::YesPopup(SeasonHelpText); }

bool NightmareQuestListUI::OnClickBackBtn() {
    UIEventHandler(Event::OnClickBackBtn, nullptr);
    return false;
}
