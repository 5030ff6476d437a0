#include "app/settings/ui/SettingControls.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "engine/SceneObject.h"
#include "game/hud/NotificationUI.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

COMPONENT(SettingSlider);
COMPONENT(SettingChoice);
COMPONENT(SettingButton);
COMPONENT(SettingLink);

// `Track` is the length of the slider's track, in world units
static constexpr float Track = 49.52f, Step = 0.2f, SampleSeconds = 0.05f;

void SettingSlider::NameFields(Fields& f) {
    f("m_decreaseBtn", m_decreaseBtn);
    f("m_increaseBtn", m_increaseBtn);
    f("m_handle", m_handle);
    f("m_progressBar", m_progressBar);
    f("m_progressTMash", m_progressTMash);
}

void SettingSlider::OnWake() {
    m_handle->OnDown.Add(this, [this] {
        isDown = true;
        nextSample = 0;
    });
    m_handle->OnRelease.Add(this, [this] {
        if (std::exchange(isDown, false) && m_onDone) m_onDone(percent);
    });
    m_increaseBtn->OnClick.Add(this, [this] { SetPercent(percent + Step); });
    m_decreaseBtn->OnClick.Add(this, [this] { SetPercent(percent - Step); });
}

void SettingSlider::Init(float initValue, std::function<void(float)> onChange, std::function<void(float)> onDone) {
    m_onChange = {};
    SetPercent(initValue);
    m_onChange = std::move(onChange);
    m_onDone = std::move(onDone);
}

void SettingSlider::SetPercent(float value) {
    percent = Clamp01(value);
    m_progressBar->SetValue(percent);
    const Vector3 place = m_handle->Object().LocalPosition();
    m_handle->Object().SetLocalPosition({percent * Track - Track / 2, place.y, place.z});
    m_progressTMash->SetText(Format("{0}%", static_cast<int>(std::nearbyint(percent * 100))));
    if (m_onChange) m_onChange(percent);
}

void SettingSlider::OnFrame() {
    if (!isDown || Clock::Time() < nextSample) return;
    nextSample = Clock::Time() + SampleSeconds;
    const SceneObject& parent = *m_handle->Object().Parent();
    const float x = (m_handle->TouchPos().x - parent.Position().x) / parent.WorldScale().x;
    SetPercent((x + Track / 2) / Track);
}

void SettingChoice::NameFields(Fields& f) {
    f("LowBtn", LowBtn);
    f("MiddleBtn", MiddleBtn);
    f("HighBtn", HighBtn);
}

void SettingChoice::Init(int chosen, std::function<void(int)> onClick) {
    for (int i = 0; i < 3; i++) Buttons()[static_cast<size_t>(i)]->Init(this, [onClick, i] { onClick(i); });
    Show(chosen);
}

void SettingChoice::Show(int chosen) {
    constexpr Color32 on{144, 138, 95}, off{116, 104, 81}; // outline colours of the captions
    for (int i = 0; i < 3; i++) {
        CommonButton& button = *Buttons()[static_cast<size_t>(i)];
        button.SetBackground(i == chosen ? "c_btn_11" : "c_btn_10");
        button.m_textName->SetOutlineColor(i == chosen ? on : off);
    }
}

void SettingButton::NameFields(Fields& f) { f("Switch", Switch); }

void SettingButton::Init(bool (*get)(), void (*set)(bool), int confirmation, void (*after)(bool)) {
    Switch->SetToggleState(get());
    Switch->OnToggle.Add(this, [=](const Ref<Kit2dUIToggleButton>& toggled) {
        const bool isOn = toggled->IsOn();
        if (confirmation)
            TellOfSetting(confirmation,
                          GameObjectUtils::ColorForm(isOn ? "ON" : "OFF", isOn ? HexColor::Green : HexColor::Red));
        set(isOn);
        UserGameSettings::SaveSettings();
        if (after) after(isOn);
    });
}

void SettingLink::NameFields(Fields& f) {
    f("Link", Link);
    f("Linked", Linked);
}

void SettingLink::Show(bool isLinked) {
    Link->SetActive(!isLinked);
    Linked->SetActive(isLinked);
}

void TellOfSetting(int textId, const std::string& value) {
    if (const auto notices = NotificationUI::OfField())
        notices->AddNotification({NotificationType::BASIC, 0, 2, Format(cText::GetText(textId), value)});
}
