#pragma once
#include "engine/AnimationCurve.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomInputText;
class CustomTextMesh;
class IMarryService;
class IUserInfoService;

/// Lets the player write a last message to the partner, and ask for a divorce or force it.
class MarryDivorcePopupUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void NameFields(Fields& f) override;

private:
    bool MayBeSent(const std::string& message) const; // if not, tells the player why
    void Divorce();
    void ForceDivorce();

    Ref<CustomInputText> divorceInputText;
    Ref<CommonButton> divorceButton, forcedDivorceButton;
    IMarryService* marryService = nullptr;
    IUserInfoService* userInfoService = nullptr;
};

/// Tells the player that the marriage has ended, either by agreement or with the partner's message.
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
