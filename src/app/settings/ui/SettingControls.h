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

/// A slider for a value from 0 to 1, with two buttons that change it by 0.2.
class SettingSlider : public Component {
public:
    /// `onChange` is called for every new value, `onDone` only for the last one of a drag.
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

/// A switch for an option.
class SettingButton : public Component {
public:
    /// Each change is saved. If `confirmation` is the id of a text, it is shown over the field. `after` is called last.
    void Init(bool (*get)(), void (*set)(bool), int confirmation = 0, void (*after)(bool) = nullptr);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIToggleButton> Switch;
};

/// A third-party account, which is linked or can be linked.
class SettingLink : public Component {
public:
    Ref<CommonButton> Link;
    void Show(bool isLinked);
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> Linked;
};

/// Three buttons, one of which is selected.
class SettingChoice : public Component {
public:
    void Init(int chosen, std::function<void(int)> onClick); // passes the button's index
    void Show(int chosen);
    void NameFields(Fields& f) override;

private:
    Ref<CommonButton> LowBtn, MiddleBtn, HighBtn;
    std::array<Ref<CommonButton>, 3> Buttons() const { return {LowBtn, MiddleBtn, HighBtn}; }
};

/// Shows a message over the field after an option was changed.
void TellOfSetting(int textId, const std::string& value);
