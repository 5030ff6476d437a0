#include "features/marriage/ui/WeddingInvitationCardUI.h"

#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "features/marriage/ceremony/Steps.h"
#include "game/Window.h"
#include "ground/ui/widgets/controls/CommonButton.h"

COMPONENT(WeddingInvitationCardUI);

static constexpr int DayText = 263648;

namespace {

/// Grows something in by a curve, or shrinks it away by the same one.
class AppearingProcess : public Process {
public:
    AppearingProcess(Ref<SceneObject> shown, AnimationCurve curve, float appearingTime, bool isAppearing)
        : shown(shown), curve(std::move(curve)), appearingTime(appearingTime), isAppearing(isAppearing) {}
    void StartTask() override { Pose(); }
    void Update(float dt) override {
        elapsedTime += dt;
        Pose();
        if (elapsedTime > appearingTime) SetState(ProcessState::Finish);
    }
    void StopTask() override {}

private:
    void Pose() {
        const float t = Clamp01(elapsedTime / appearingTime), s = curve.Evaluate(isAppearing ? t : 1 - t);
        shown->SetLocalScale({s, s, s});
    }
    Ref<SceneObject> shown;
    AnimationCurve curve;
    float appearingTime, elapsedTime = 0;
    bool isAppearing;
};

} // namespace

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
    const DateTime today = DateTime::Now();
    dayText->SetText(TextLocalizerExtensions::GetReplacer(cText::GetText(DayText))
                         .AddValue(ReplacingValueType::YEAR, today.Year())
                         .AddValue(ReplacingValueType::MONTH, today.Month())
                         .AddValue(ReplacingValueType::DAY, today.Day())
                         .Replace());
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
    pe.AddProcess(Now([this, then] { // in one go: the steps end with the card
        Close();
        if (then) then();
    }));
    pe.StartProcess(true);
}

bool WeddingInvitationCardUI::OnClickBackBtn() {
    PopOut({});
    return false;
}
