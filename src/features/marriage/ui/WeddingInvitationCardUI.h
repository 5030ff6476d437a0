#pragma once
#include "engine/AnimationCurve.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;

/// An invitation card to a wedding. It sends nothing: the caller defines the action of "yes".
class WeddingInvitationCardUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnEnable() override { pe.Resume(); }
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void Grow(bool isAppearing);
    void PopOut(std::function<void()> then);

    Ref<SceneObject> card; // everything except the dark background
    Ref<CommonButton> yesButton, closeButton;
    Ref<CustomTextMesh> groomNameText, brideNameText, dayText;
    AnimationCurve showHidingCurve;
    float showHidingTime = 0.35f;
    std::function<void()> yesClickEventHandler;
    ProcessExecuter pe{this};
};
