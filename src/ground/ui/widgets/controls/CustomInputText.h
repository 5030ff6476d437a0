#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "engine/device/OnScreenKeyboard.h"

#include <optional>

class CustomTextMesh;
class Kit2dUIItem;

/// One line of input. A tap gives it the focus and opens the keyboard; a press elsewhere takes it away. In landscape
/// the whole interface rises while the keyboard would cover it.
class CustomInputText : public Component {
public:
    Ref<CustomTextMesh> inputLabel, emptyDisplayLabel;
    Ref<SceneObject> unSelectedStateGO, selectedStateGO, cursor;
    float fieldLength = 1; // a wider text shows its end
    int maxCharacterLength = 30;
    bool isMaxCharacterLengthToByte = false; // all but ASCII counts twice
    std::string emptyDisplayText;
    int languageTableID = -1; // of the placeholder, in place of that text
    bool isPasswordField = false;
    std::string passwordChar = "*";
    KeyboardType inputKeyboardType{};

    /// The player has changed the text.
    Signal<Ref<CustomInputText>> OnTextChange;
    /// Return was pressed. It closes the keyboard; the focus stays.
    Signal<> OnConfirm;

    const std::string& Text() const { return text; }
    void SetText(std::string_view newText); // cut to the budget
    bool IsFocus() const { return isSelected; }
    void SetFocus(bool focus = true);
    void SetAutoLineChange(bool isAuto); // from now on the label shows the whole text
    Ref<Kit2dUIItem> SelectionBtn() const { return selectionBtn; }
    void SetSelectionBtn(Ref<Kit2dUIItem> item);
    /// Shows what was changed in the fields above.
    void Change();
    /// The field's corners have moved by that much.
    void LayoutReshaped(Vector3 dMin, Vector3 dMax);

    /// For an owner that wants the focus to end with the keyboard: it starts this after giving the focus.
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
    std::optional<Vector3> orgUiRootPosition; // while this field holds the interface up
    Vector3 orgCustomInputPosition;
};
