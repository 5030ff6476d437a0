#include "game/quest/nightmare/NightmareQuestDescUI.h"

#include "game/Window.h"
#include "game/quest/nightmare/NightmareQuestView.h"

COMPONENT(NightmareQuestDescUI);

void NightmareQuestDescUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("quest", quest);
    f("okButtonLabel", okButtonLabel);
    f.Action("OnClickOk", &NightmareQuestDescUI::OnClickOk);
    f.Action("OnClickCancel", &NightmareQuestDescUI::OnClickCancel);
}

void NightmareQuestDescUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    nextPeriodTime = request.GetValue<INightmareQuestService*>("NIGHTMARE_SERVICE")->GetNextPeriodTime();
    if (const auto given = request.Get<INightmareQuestService::Offer>("USER_NM_QUEST_DATA")) SetShowingQuest(given);
}

void NightmareQuestDescUI::SetShowingQuest(const INightmareQuestService::Offer& shown) {
    quest->Show(*shown, nextPeriodTime);
}

void NightmareQuestDescUI::SetOkButtonLabel(const std::string& label) { okButtonLabel->SetText(label); }

bool NightmareQuestDescUI::OnClickBackBtn() {
    UIEventHandler(Event::OnClickBackBtn);
    return false;
}
