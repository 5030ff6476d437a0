#pragma once
#include "engine/AnimationCurve.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomInputText;
class CustomTextMesh;
class IMarryService;
class IUserInfoService;

/// Where a last word to the partner is written, and a divorce asked for or forced.
class MarryDivorcePopupUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void NameFields(Fields& f) override;

private:
    bool MayBeSent(const std::string& message) const; // if not, it says why
    void Divorce();
    void ForceDivorce();

    Ref<CustomInputText> divorceInputText;
    Ref<CommonButton> divorceButton, forcedDivorceButton;
    IMarryService* marryService = nullptr;
    IUserInfoService* userInfoService = nullptr;
};

/// Tells that the marriage is over: because both wanted it, or with the other's message.
class MarryDivorceResultUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnEnable() override { pe.Resume(); }
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void PopOut();
    Ref<SceneObject> card, agreedRoot, assertRoot;
    Ref<CommonButton> closeButton;
    Ref<CustomTextMesh> messageText;
    AnimationCurve showHidingCurve;
    float showHidingTime = 0.35f;
    ProcessExecuter pe{this};
};
