#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/account/INightmareQuestService.h"

class CustomTextMesh;
class NightmareQuestView;

/// Shows a nightmare quest to accept or complete. The talk window fills it and handles its events.
class NightmareQuestDescUI : public OrvaneUIPopup {
public:
    enum class Event : int { OnClickBackBtn = 0, OnClickOk = 1, OnClickCancel = 2 };
    Signal<Event> UIEventHandler;

    void SetShowingQuest(const INightmareQuestService::Offer& quest);
    void SetOkButtonLabel(const std::string& label);

    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void OnClickOk() { UIEventHandler(Event::OnClickOk); }
    void OnClickCancel() { UIEventHandler(Event::OnClickCancel); }

    DateTime nextPeriodTime;
    Ref<NightmareQuestView> quest;
    Ref<CustomTextMesh> okButtonLabel;
};
