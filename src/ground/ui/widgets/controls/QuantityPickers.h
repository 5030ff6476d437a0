#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Signal.h"

#include <any>

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dUIItem;

/// Plus, minus and max buttons around "count/maximum" (Kit/Stepper). While a button is held, it repeats faster and
/// faster.
class Stepper : public Component {
public:
    Signal<int> OnValueChanged;

    int Count() const { return count; }
    void SetCount(int value);
    int MaxCount() const { return maxCount; }
    void SetMaxCount(int value); // doesn't change the count
    void SetEnablePlusButton(bool isEnable);
    void SetEnableMinusButton(bool isEnable);
    void OnClickMax() { SetCount(maxCount); }

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    void RefreshStep();
    void Add(int64_t step);

    Ref<Kit2dUIItem> plusButton, minusButton, maxButton;
    Ref<CustomTextMesh> countText;
    int count = 0, maxCount = 0;
    AnimationCurve accelerationCurve = AnimationCurve::EaseInOut();
    float maxAccelerationTime = 3, accelerationAmount = 10, pressedTime = 0;
};

/// A number pad with ten digits (Kit/NumberPad). The owner must hide it.
class NumberPadUI : public Component {
public:
    enum class Event : int { Ok = 0, Cancel = 1 }; // Ok has the number as an int
    using Handler = std::function<void(Event, const std::any&)>;

    void Init(Handler handler);
    void Show(int value, int minValue, int maxValue);
    bool IsShowing() const { return isShowing; }
    void SetActiveCloseButton(bool on);
    void OnClickNum(int num) { SetValue(std::min<int64_t>((isUntouched ? 0 : value * 10) + num, maxValue)); }
    void OnClickMax() { SetValue(maxValue); }
    void OnClickBack() { SetValue(value / 10); }
    void OnClickOk();
    void OnClickClose();

    void NameFields(Fields& f) override;

private:
    void SetValue(int64_t newValue);

    Ref<CustomTextMesh> numberText;
    std::vector<Ref<Kit2dUIItem>> numberButtons; // indexed by digit
    Ref<Kit2dUIItem> maxButton, backButton, okButton, closeButton;
    int64_t value = 0;
    int minValue = 0, maxValue = 0;
    Handler uiEventHandler;
    bool isShowing = false, listens = false;
    bool isUntouched = false; // the first digit replaces the initial number
};

/// A count with plus and minus buttons, a knob to drag, and a bar (Kit/CountSlider). All of these parts are optional.
class CountStauts : public Component {
public:
    int MaxValue = 0, MinValue = 0;
    std::function<void(int)> OnValueChanged; // called by every SetCount, even if nothing changes

    int Count() const { return count; }
    void SetCount(int64_t value);
    void Set(int maxCount, int minCount, int value);
    void Reset(); // sets everything to 0 and disables it, without calling OnValueChanged

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    bool HasSlider() const { return sliderButton && minPos && maxPos; }
    void EnableKeys(bool on);

    Ref<Kit2dUIItem> minusButton, plusButton, sliderButton;
    Ref<CustomUIProgressBar> progressBar;
    Ref<SceneObject> minPos, maxPos;
    int changeAmountAtClick = 1, count = 0;
    bool isHoldButton = false;
};
