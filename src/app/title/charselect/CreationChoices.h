#pragma once
#include "engine/Observable.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/Tween.h"
#include "ground/core/ValueSets.h"

class CommonButton;
class CommonTextLayout;
class Kit2dSprite;

// The three groups of buttons for the job and gender of a new character. Showing a group resets its choice.

/// A button of a group. Its mask darkens it while another one is selected.
class ChoiceButton : public Component {
public:
    Ref<CommonButton> button;
    Ref<Kit2dSprite> bg, img, mask;
    Ref<CommonTextLayout> caption;
    Vector3 basePos;

    void Clear(); // makes the button invisible
    void Highlight(float seconds, float maskSeconds) { FadeTo(1, seconds, 0, maskSeconds); }
    void Dim(float seconds) { FadeTo(0.7f, seconds, 1, seconds); }
    void NameFields(Fields& f) override;
    void OnWake() override { basePos = Object().LocalPosition(); }

private:
    void FadeTo(float alpha, float seconds, float maskAlpha, float maskSeconds);
    Tween fading;
};

class JobBtnGroupView : public Component {
public:
    inline static PerRun<ReactiveProperty<int>> selectedIndex; // -1: none
    static JobBaseType selectedJobBaseType();

    void Init(Subscriptions& dis);
    void Show();
    void NameFields(Fields& f) override;

private:
    std::vector<Ref<ChoiceButton>> buttons;
    Tween showing;
};

class ExJobBtnGroupView : public Component {
public:
    static constexpr int JustShown = -2, None = -1;
    inline static PerRun<ReactiveProperty<int>> selectedIndex;
    static JobBaseType selectedJobBaseType(); // ALL if none is selected
    static JobBaseType ShownJob();            // the extra job if selected, otherwise the base job
    static JobBaseType ExtraJobOf(JobBaseType baseJob, int index);

    void Init(Subscriptions& dis);
    void Show();
    void NameFields(Fields& f) override;

private:
    std::vector<Ref<ChoiceButton>> buttons;
    Ref<Kit2dSprite> titleImg;
    Ref<CommonTextLayout> titleTxt;
    Tween showing;
};

class GenderBtnGroupView : public Component {
public:
    inline static PerRun<ReactiveProperty<GenderType>> selectedGenderType;
    static bool PlayerChooses(); // false: the gender depends on the job

    void Init(Subscriptions& dis);
    void Show(GenderType gender);
    void NameFields(Fields& f) override;

private:
    void Choose(GenderType gender);
    Ref<CommonButton> maleBtn, femaleBtn;
    Ref<Kit2dSprite> maleOn, maleOff, femaleOn, femaleOff;
    Tween seq;
};
