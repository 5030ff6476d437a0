#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <array>
#include <functional>
#include <string>

class CommonButton;
class CustomTextMesh;
class Kit2dUIItem;
class Kit2dUIToggleButton;
class MyUIProgressBar;

/// A value from 0 to 1 that a finger drags along a track, or two buttons change by a fifth.
class SettingSlider : public Component {
public:
    /// `onChange` gets every new value, `onDone` the last one of a drag.
    void Init(float initValue, std::function<void(float)> onChange, std::function<void(float)> onDone);
    float Percent() const { return percent; }
    void SetPercent(float value);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    Ref<Kit2dUIItem> m_decreaseBtn, m_increaseBtn, m_handle;
    Ref<MyUIProgressBar> m_progressBar;
    Ref<CustomTextMesh> m_progressTMash;
    std::function<void(float)> m_onChange, m_onDone;
    float percent = 1;
    double nextSample = 0; // game time
    bool isDown = false;
};

/// An option that is on or off.
class SettingButton : public Component {
public:
    /// Stores each change. With a text's id the field tells of it; `after` comes last.
    void Init(bool (*get)(), void (*set)(bool), int confirmation = 0, void (*after)(bool) = nullptr);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIToggleButton> Switch;
};

/// An outside account: it can be linked, or it is.
class SettingLink : public Component {
public:
    Ref<CommonButton> Link;
    void Show(bool isLinked);
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> Linked;
};

/// Three buttons in a row, one of which is chosen.
class SettingChoice : public Component {
public:
    void Init(int chosen, std::function<void(int)> onClick); // with the button's index
    void Show(int chosen);
    void NameFields(Fields& f) override;

private:
    Ref<CommonButton> LowBtn, MiddleBtn, HighBtn;
    std::array<Ref<CommonButton>, 3> Buttons() const { return {LowBtn, MiddleBtn, HighBtn}; }
};

/// What the window tells over the field after a change.
void TellOfSetting(int textId, const std::string& value);
