#include "features/marriage/ui/WeddingInvitationCardUI.h"

#include "engine/Fields.h"
#include "features/marriage/ceremony/Steps.h"
#include "features/marriage/ui/AppearingProcess.h"
#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/widgets/controls/CommonButton.h"

COMPONENT(WeddingInvitationCardUI);

void WeddingInvitationCardUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("card", card);
    f("yesButton", yesButton);
    f("closeButton", closeButton);
    f("groomNameText", groomNameText);
    f("brideNameText", brideNameText);
    f("dayText", dayText);
    f("showHidingCurve", showHidingCurve);
    f("showHidingTime", showHidingTime);
}

void WeddingInvitationCardUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    const auto& request = RequestAs<CreateData>(data);
    yesClickEventHandler = request.Get<std::function<void()>>("yesClick");
    groomNameText->SetText(CustomTextMesh::StripSymbols(request.Get<std::string>("groomName")));
    brideNameText->SetText(CustomTextMesh::StripSymbols(request.Get<std::string>("brideName")));
    dayText->SetText(TimeWords::Date(DateTime::Now()));
    yesButton->Init(this, [this] { PopOut(yesClickEventHandler); });
    closeButton->Init(this, [this] { PopOut({}); });
    Grow(true);
    pe.StartProcess(true);
}

void WeddingInvitationCardUI::Grow(bool isAppearing) {
    pe.AddProcess(std::make_shared<AppearingProcess>(card, showHidingCurve, showHidingTime, isAppearing));
}

void WeddingInvitationCardUI::PopOut(std::function<void()> then) {
    if (pe.IsRunning()) return;
    Grow(false);
    pe.AddProcess(Now([this, then] { // both in one step, since closing stops the remaining steps
        Close();
        if (then) then();
    }));
    pe.StartProcess(true);
}

bool WeddingInvitationCardUI::OnClickBackBtn() {
    PopOut({});
    return false;
}
