#include "ground/ui/widgets/controls/CustomInputText.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/Text.h"
#include "engine/draw/Camera.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

COMPONENT(CustomInputText);

void CustomInputText::NameFields(Fields& f) {
    f("selectionBtn", selectionBtn);
    f("inputLabel", inputLabel);
    f.Optional("emptyDisplayLabel", emptyDisplayLabel);
    f.Optional("unSelectedStateGO", unSelectedStateGO);
    f.Optional("selectedStateGO", selectedStateGO);
    f.Optional("cursor", cursor);
    InPixels(f, "fieldLength", fieldLength);
    f("maxCharacterLength", maxCharacterLength);
    f("isMaxCharacterLengthToByte", isMaxCharacterLengthToByte);
    f("emptyDisplayText", emptyDisplayText);
    f("languageTableID", languageTableID);
    f("isPasswordField", isPasswordField);
    f("passwordChar", passwordChar);
    f("inputKeyboardType", inputKeyboardType);
    f.Event("OnTextChange", OnTextChange);
}

void CustomInputText::OnEnable() {
    SetState();
    ShowDisplayText(text.empty() && !isSelected);
    if (const auto input = Kit2dUIManager::Instance()) input->OnAnyPress.Add(this, &CustomInputText::AnyPress);
    SetSelectionBtn(selectionBtn);
}

void CustomInputText::OnDisable() {
    Lift(0);
    Listen(false);
    isSelected = false;
    keyboard = nullptr; // a hidden field must not receive text or occupy the keyboard
    if (const auto input = Kit2dUIManager::Instance__NoCreate()) input->OnAnyPress.RemoveOwner(this);
    if (selectionBtn) selectionBtn->OnClick.RemoveOwner(this);
}

void CustomInputText::SetSelectionBtn(Ref<Kit2dUIItem> item) {
    if (selectionBtn) selectionBtn->OnClick.RemoveOwner(this);
    selectionBtn = item;
    if (item) item->OnClick.Add(this, &CustomInputText::InputSelected);
}

// Text.

void CustomInputText::SetText(std::string_view newText) {
    if (newText == text) return;
    text = newText;
    Build();
}

void CustomInputText::Change() { Build(); }

void CustomInputText::SetAutoLineChange(bool) { fieldLength = 9999; }

void CustomInputText::LayoutReshaped(Vector3 dMin, Vector3 dMax) {
    fieldLength += dMax.x - dMin.x;
    Build();
}

void CustomInputText::Build() {
    text = WithinBudget(text);
    if (keyboard && !keyboard->Holds(text)) keyboard->SetText(text);
    FormatTextForDisplay();
    ShowDisplayText(text.empty() && !listenForKeyboardText);
    if (isSelected) SetCursorPosition();
}

std::string CustomInputText::WithinBudget(std::string_view any) const {
    std::string kept;
    int used = 0;
    for (const char32_t c : Text::Codes(any)) {
        used += (c > 0xFFFF ? 2 : 1) * (isMaxCharacterLengthToByte && c > 127 ? 2 : 1);
        if (used > maxCharacterLength) break;
        kept += Text::FromCode(c);
    }
    return kept;
}

void CustomInputText::FormatTextForDisplay() {
    std::u32string shown = Text::Codes(text);
    if (isPasswordField) shown.assign(shown.size(), passwordChar.empty() ? U'*' : Text::Codes(passwordChar)[0]);
    for (std::u32string_view rest = shown;; rest.remove_prefix(1)) {
        std::string plain;
        for (const char32_t c : rest) plain += Text::FromCode(c);
        inputLabel->SetText(CustomTextMesh::StripSymbols(plain));
        if (inputLabel->GetTextMeshWidth() <= fieldLength || rest.empty()) return;
    }
}

void CustomInputText::ShowDisplayText(bool show) {
    if (show && languageTableID >= 0) emptyDisplayText = cText::GetText(languageTableID);
    if (emptyDisplayLabel) {
        if (show) emptyDisplayLabel->SetText(emptyDisplayText);
        emptyDisplayLabel->Object().SetActive(show);
    }
    inputLabel->Object().SetActive(!show);
}

// Focus.

void CustomInputText::SetFocus(bool focus) {
    if (focus != isSelected) focus ? InputSelected() : InputDeselected();
}

void CustomInputText::InputSelected() {
    isSelected = true;
    Listen(true);
    if (keyboard && keyboard->Active()) keyboard->Show(); // a new keyboard would interrupt an unfinished syllable
    else keyboard = OnScreenKeyboard::Open(text, inputKeyboardType, isPasswordField);
    SetState();
    Build();
    if (!orgUiRootPosition) orgCustomInputPosition = Object().Position();
}

void CustomInputText::InputDeselected() {
    isSelected = false;
    Listen(false);
    SetState();
    ShowDisplayText(text.empty());
    keyboard = nullptr;
}

void CustomInputText::AnyPress() {
    if (isSelected && Kit2dUIManager::Instance()->PressedUIItem() != selectionBtn) {
        if (keyboard) keyboard->Close();
        ListenForKeyboardTextUpdate(); // takes what was typed in this frame, including an unfinished syllable
        SetFocus(false);
    }
}

void CustomInputText::SetState() {
    if (unSelectedStateGO) unSelectedStateGO->SetActive(!isSelected);
    if (selectedStateGO) selectedStateGO->SetActive(isSelected);
    if (cursor) cursor->SetActive(isSelected && keyboard); // the cursor shows that the player can type
}

void CustomInputText::SetCursorPosition() {
    if (!cursor) return;
    Vector3 place = inputLabel->Object().LocalPosition();
    place.x += inputLabel->GetTextWidth() * (1 - ShareFromUpperLeft(inputLabel->Textanchor()).x);
    if (cursor->Get<CustomTextMesh>()) {
        const int lines = inputLabel->GetLineCount();
        place.y -= inputLabel->GetTextMeshHeight() / lines * (lines - 1);
    }
    cursor->SetLocalPosition({place.x, place.y, cursor->LocalPosition().z});
}

// Keyboard.

void CustomInputText::Listen(bool on) {
    if (std::exchange(listenForKeyboardText, on) == on) return;
    const auto input = on ? Kit2dUIManager::Instance() : Kit2dUIManager::Instance__NoCreate();
    if (input && on) input->OnInputUpdate.Add(this, &CustomInputText::ListenForKeyboardTextUpdate);
    else if (input) input->OnInputUpdate.RemoveOwner(this);
}

void CustomInputText::ListenForKeyboardTextUpdate() {
    if (!keyboard) return;
    if (!keyboard->Holds(text)) {
        const std::string before = text;
        SetText(keyboard->Text());
        if (text != before) OnTextChange(this);
    }
    if (!keyboard || keyboard->Active()) return;
    const bool isConfirmed = keyboard->Done();
    keyboard = nullptr;
    SetState();
    ShowDisplayText(text.empty());
    if (isConfirmed) OnConfirm();
}

Routine CustomInputText::PollKeyboard() {
    for (; keyboard && keyboard->Active(); co_yield nullptr) ListenForKeyboardTextUpdate();
    ListenForKeyboardTextUpdate();
    SetFocus(false);
}

float CustomInputText::GetCustomInputHeight() const {
    const auto box = selectionBtn ? selectionBtn->Object().Get<BoxCollider>() : nullptr;
    return box ? box->size.y : 50;
}

void CustomInputText::OnFixedStep() {
    const int covered = GetTouchKeyboardHeight(true);
    if (!isSelected || covered == 0 || !ScreenWrapper::UseLandscapeView()) return Lift(0);
    const auto camera = Kit2dUIManager::GetUICameraForControl(Object());
    const float height = GetCustomInputHeight();
    if (!camera || camera->WorldToScreen(Object().Position() - Vector3{0, height, 0}).y >= covered) return;
    const float keyboardTop = camera->ScreenToWorld({0, static_cast<float>(covered)}).y;
    Lift(height / 2 + keyboardTop - orgCustomInputPosition.y);
}

/// A field restores the position of the UI only if it has moved it, so that two fields don't interfere with each other.
void CustomInputText::Lift(float by) {
    if (by <= 0 && !orgUiRootPosition) return;
    const auto windows = OrvaneUIManager::Instance();
    const auto root = windows ? windows->uiRoot : nullptr;
    if (!root) return;
    if (!orgUiRootPosition) orgUiRootPosition = root->Position();
    root->SetPosition(*orgUiRootPosition + Vector3{0, std::max(by, 0.f), 0});
    if (by <= 0) orgUiRootPosition.reset();
}
