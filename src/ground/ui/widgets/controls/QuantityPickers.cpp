#include "ground/ui/widgets/controls/QuantityPickers.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Lerp.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(Stepper);
COMPONENT(NumberPadUI);
COMPONENT(CountStauts);

// If `least` is greater than `most`, values below `least` give `least`, and all others give `most`.
static int Within(int64_t value, int least, int most) {
    return value < least ? least : value > most ? most : static_cast<int>(value);
}

void Stepper::NameFields(Fields& f) {
    f("plusButton", plusButton);
    f("minusButton", minusButton);
    f("maxButton", maxButton);
    f("countText", countText);
    f("accelerationCurve", accelerationCurve);
    f("maxAccelerationTime", maxAccelerationTime);
    f("accelerationAmount", accelerationAmount);
}

void Stepper::OnWake() {
    RefreshStep();
    plusButton->OnDown.Add(this, [this] { Add(1); });
    minusButton->OnDown.Add(this, [this] { Add(-1); });
    maxButton->OnClick.Add(this, [this] { OnClickMax(); });
}

void Stepper::OnFrame() {
    if (!plusButton->IsPressed() && !minusButton->IsPressed()) {
        pressedTime = 0;
        return;
    }
    pressedTime += Clock::DeltaTime();
    const float speed = accelerationCurve.Evaluate(pressedTime / maxAccelerationTime);
    const int step = static_cast<int>(speed * accelerationAmount);
    Add(plusButton->IsPressed() ? step : -step);
}

void Stepper::Add(int64_t step) { SetCount(Within(count + step, -1, std::numeric_limits<int>::max())); }

void Stepper::SetCount(int value) {
    if (value == count) return;
    count = Within(value, 0, maxCount);
    RefreshStep();
    OnValueChanged(count);
}

void Stepper::SetMaxCount(int value) {
    maxCount = std::max(value, 0);
    RefreshStep();
}

void Stepper::RefreshStep() { countText->SetText(Format("{0}/{1}", count, maxCount)); }

static void EnableKey(Kit2dUIItem& key, bool on) {
    if (!on) key.Release(); // otherwise a held button would keep repeating
    key.SetEnabled(on);
}
void Stepper::SetEnablePlusButton(bool isEnable) { EnableKey(*plusButton, isEnable); }
void Stepper::SetEnableMinusButton(bool isEnable) { EnableKey(*minusButton, isEnable); }

void NumberPadUI::NameFields(Fields& f) {
    f("numberText", numberText);
    f("numberButtons", numberButtons);
    f("maxButton", maxButton);
    f("backButton", backButton);
    f("okButton", okButton);
    f("closeButton", closeButton);
}

void NumberPadUI::Init(Handler handler) {
    uiEventHandler = std::move(handler);
    if (std::exchange(listens, true)) return;
    for (int digit = 0; digit < std::ssize(numberButtons); ++digit) {
        numberButtons[digit]->Object().GetInChildren<CustomTextMesh>(true)->SetText(std::to_string(digit));
        numberButtons[digit]->OnClick.Add(this, [this, digit] { OnClickNum(digit); });
    }
    maxButton->OnClick.Add(this, [this] { OnClickMax(); });
    backButton->OnClick.Add(this, [this] { OnClickBack(); });
    okButton->OnClick.Add(this, [this] { OnClickOk(); });
    closeButton->OnClick.Add(this, [this] { OnClickClose(); });
    BackKeyCloses::AddTo(Object(), [this] { OnClickClose(); });
}

void NumberPadUI::Show(int first, int least, int most) {
    minValue = least;
    maxValue = most;
    isShowing = true;
    SetValue(first);
    isUntouched = true;
}

void NumberPadUI::SetValue(int64_t newValue) {
    value = newValue;
    isUntouched = false;
    numberText->SetText(Format("{0:n0}", value));
}

void NumberPadUI::SetActiveCloseButton(bool on) { closeButton->Object().SetActive(on); }

void NumberPadUI::OnClickOk() {
    SetValue(Within(value, minValue, maxValue));
    if (const Handler tell = uiEventHandler) tell(Event::Ok, static_cast<int>(value));
}

void NumberPadUI::OnClickClose() {
    if (const Handler tell = uiEventHandler) tell(Event::Cancel, {});
}

void CountStauts::NameFields(Fields& f) {
    f.Optional("minusButton", minusButton);
    f.Optional("plusButton", plusButton);
    f.Optional("sliderButton", sliderButton);
    f.Optional("progressBar", progressBar);
    f.Optional("minPos", minPos);
    f.Optional("maxPos", maxPos);
    f("changeAmountAtClick", changeAmountAtClick);
}

void CountStauts::OnStart() {
    if (minusButton) minusButton->OnClick.Add(this, [this] { SetCount(int64_t{count} - changeAmountAtClick); });
    if (plusButton) plusButton->OnClick.Add(this, [this] { SetCount(int64_t{count} + changeAmountAtClick); });
    if (!sliderButton) return;
    sliderButton->OnDown.Add(this, [this] { isHoldButton = true; });
    sliderButton->OnRelease.Add(this, [this] { isHoldButton = false; });
}

void CountStauts::OnFrame() {
    if (!isHoldButton || !HasSlider()) return;
    const float left = minPos->Position().x, length = maxPos->Position().x - left;
    if (length == 0) return;
    const double ratio = Clamp01((sliderButton->TouchPos().x - left) / length);
    SetCount(MinValue + static_cast<int64_t>(ratio * (int64_t{MaxValue} - MinValue)));
}

void CountStauts::SetCount(int64_t value) {
    count = Within(value, MinValue, MaxValue);
    if (const auto tell = OnValueChanged) tell(count);
    const float ratio = MaxValue == MinValue ? 1 : (double(count) - MinValue) / (double(MaxValue) - MinValue);
    if (HasSlider()) {
        Vector3 knob = sliderButton->Object().Position();
        knob.x = std::lerp(minPos->Position().x, maxPos->Position().x, ratio);
        sliderButton->Object().SetPosition(knob);
    }
    if (progressBar) progressBar->SetValue(ratio);
}

void CountStauts::Set(int maxCount, int minCount, int value) {
    MaxValue = maxCount;
    MinValue = minCount;
    SetCount(value);
    EnableKeys(true);
}

void CountStauts::Reset() {
    MaxValue = MinValue = count = 0;
    isHoldButton = false;
    if (progressBar) progressBar->SetValue(0);
    EnableKeys(false);
    if (HasSlider()) sliderButton->Object().SetPosition(minPos->Position() - Vector3{0, 0, 0.1f});
}

void CountStauts::EnableKeys(bool on) {
    for (const auto& key : {minusButton, plusButton, sliderButton})
        if (key) key->Object().Get<BoxCollider>()->SetEnabled(on);
}
