#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "engine/device/OnScreenKeyboard.h"

#include <optional>

class CustomTextMesh;
class Kit2dUIItem;

/// A text field with one line. A tap sets the focus and opens the keyboard; a press anywhere else removes the focus. In
/// landscape, the whole UI moves up if the keyboard would cover the field.
class CustomInputText : public Component {
public:
    Ref<CustomTextMesh> inputLabel, emptyDisplayLabel;
    Ref<SceneObject> unSelectedStateGO, selectedStateGO, cursor;
    float fieldLength = 1; // if the text is longer, its end is shown
    int maxCharacterLength = 30;
    bool isMaxCharacterLengthToByte = false; // characters outside ASCII count twice
    std::string emptyDisplayText;
    int languageTableID = -1; // text id of the placeholder, instead of emptyDisplayText
    bool isPasswordField = false;
    std::string passwordChar = "*";
    KeyboardType inputKeyboardType{};

    /// Raised when the player has changed the text.
    Signal<Ref<CustomInputText>> OnTextChange;
    /// Raised when Return is pressed. That closes the keyboard, but keeps the focus.
    Signal<> OnConfirm;

    const std::string& Text() const { return text; }
    void SetText(std::string_view newText); // shortened to the maximum length
    bool IsFocus() const { return isSelected; }
    void SetFocus(bool focus = true);
    void SetAutoLineChange(bool isAuto); // the label then always shows the whole text
    Ref<Kit2dUIItem> SelectionBtn() const { return selectionBtn; }
    void SetSelectionBtn(Ref<Kit2dUIItem> item);
    /// Applies changes of the fields above.
    void Change();
    /// Call this when the field was resized, with the distances that its lower left and upper right corners have moved.
    void LayoutReshaped(Vector3 dMin, Vector3 dMax);

    /// Removes the focus when the keyboard closes. An owner that wants this starts the routine after setting the focus.
    Routine PollKeyboard();

    float GetCustomInputHeight() const;
    static int GetTouchKeyboardHeight(bool /*includeInput*/) { return OnScreenKeyboard::Height(); }

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFixedStep() override;

private:
    void Build();
    std::string WithinBudget(std::string_view any) const;
    void FormatTextForDisplay();
    void ShowDisplayText(bool show);
    void SetState();
    void SetCursorPosition();
    void InputSelected();
    void InputDeselected();
    void Listen(bool on);
    void ListenForKeyboardTextUpdate();
    void AnyPress();
    void Lift(float by);

    Ref<Kit2dUIItem> selectionBtn;
    std::string text;
    bool isSelected = false, listenForKeyboardText = false;
    std::shared_ptr<OnScreenKeyboard> keyboard;
    std::optional<Vector3> orgUiRootPosition; // set while this field has moved the UI up
    Vector3 orgCustomInputPosition;
};
