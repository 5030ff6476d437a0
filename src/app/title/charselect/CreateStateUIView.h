#pragma once
#include "engine/Observable.h"
#include "engine/SceneObject.h"
#include "engine/Tween.h"
#include "ground/core/ValueSets.h"

class CommonButton;
class CommonTextLayout;
class CreateStateViewData;
class CustomInputText;
class CustomUIProgressBar;
class ExJobBtnGroupView;
class GenderBtnGroupView;
class JobBtnGroupView;
class Kit2dSprite;
class MyUIToggle;

/// The panel with details of the selected job: description, ratings and main skill.
class JobDetailView : public Component {
public:
    void Init(Subscriptions& dis);
    void Hide();
    void NameFields(Fields& f) override;

private:
    void OnChoiceChanged();
    void Refresh(const CreateStateViewData& data);
    void Animate(const CreateStateViewData& data);
    void ResetBars();

    Ref<SceneObject> rootObject;
    Ref<CommonTextLayout> jobNameTxt, JobDescTxt, exJobTitleTxt, exJobNameTxt, skillNameTxt, skillDescTxt;
    Ref<CustomUIProgressBar> atkProgress, defProgress, healthProgress;
    Ref<CommonButton> skillBtn;
    Ref<Kit2dSprite> skillImg, maskImg;
    Tween seq;
    JobBaseType curJobType{};
};

/// The state in which the player chooses a job and a name for a new character.
class CreateStateUIView : public Component {
public:
    Ref<CommonButton> nextBtn;
    Ref<CustomInputText> inputTxt;
    Ref<SceneObject> charModelTrans;
    bool IsNamingStep = false;

    void Init(Subscriptions& dis);
    void Show();
    void Hide();
    /// Moves the choices out of view and shows the panel for the name, or the other way round.
    void SetAciveNamingPopup(bool value, bool isInstant);
    void NameFields(Fields& f) override;

private:
    void OnAfterToggle();
    void OnClickRandNameBtn();
    void SlideChoices(float shown);

    Ref<SceneObject> nicknameInputPopupRoot, leftSide, rightSide;
    Ref<CommonButton> closeNamingPopupBtn, randNameBtn;
    Ref<MyUIToggle> toggle; // is on while the choices are visible
    Ref<GenderBtnGroupView> genderBtnGroupView;
    Ref<JobBtnGroupView> jobBtnGroupView;
    Ref<ExJobBtnGroupView> exJobBtnGroupView;
    Ref<JobDetailView> jobDetailView;
};
