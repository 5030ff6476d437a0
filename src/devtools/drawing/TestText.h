#pragma once
#include "devtools/bench/FieldsPanel.h"
#include "engine/SceneObject.h"
#include "engine/draw/PlainText.h"

/// Measures the text of the same object, character by character, and draws a frame around its area. With `forceScale`,
/// the text keeps its size and stays upright, whatever its parent does.
class TestText : public Component, public PanelListener {
public:
    std::string text;
    float textSize = 1;
    Vector2 restrictedArea; // size of the text
    bool fitToArea = false, forceScale = false;
    Ref<PlainText> tMesh;
    std::shared_ptr<Font> dynamicFont;
    Bounds textBounds;
    float curLineWidth = 0, curLineCount = 0;
    bool contentUpdate = false;

    float CharWidth() const { return static_cast<float>(tMesh->fontSize) * CharacterSize(); }
    void SetCharWidth(float value) { tMesh->lineHeight = value * LineHeight() / 10; }
    float LineHeight() const { return 1.25f; } // of a PlainText, as a multiple of the character height

    void Setup();
    void ResetScale();
    void UpdateText();
    void WrapText();
    /// Shows or hides the text's own fields in the panel.
    void ToggleTextMesh(bool on);
    void Toggle();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override { ToggleTextMesh(true); }
    void OnDestroy() override { ToggleTextMesh(true); }

    void OnFieldsChanged() override { UpdateText(); }

private:
    float CharacterSize() const; // tenths of a unit per pixel of the font
    void DrawArea();
};
