#pragma once
#include "devtools/bench/FieldsPanel.h"
#include "engine/SceneObject.h"
#include "engine/draw/PlainText.h"

/// Measures the text beside it, character by character, and frames the room that it needs. On demand the text keeps its
/// size and stays upright whatever its parent does.
class TestText : public Component, public PanelListener {
public:
    std::string text;
    float textSize = 1;
    Vector2 restrictedArea; // that room
    bool fitToArea = false, forceScale = false;
    Ref<PlainText> tMesh;
    std::shared_ptr<Font> dynamicFont;
    Bounds textBounds;
    float curLineWidth = 0, curLineCount = 0;
    bool contentUpdate = false;

    float CharWidth() const { return static_cast<float>(tMesh->fontSize) * CharacterSize(); }
    void SetCharWidth(float value) { tMesh->lineHeight = value * LineHeight() / 10; }
    float LineHeight() const { return 1.25f; } // of a PlainText, in heights of its characters

    void Setup();
    void ResetScale();
    void UpdateText();
    void WrapText();
    /// Whether the panel shows the text's own fields.
    void ToggleTextMesh(bool on);
    void Toggle();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override { ToggleTextMesh(true); }
    void OnDestroy() override { ToggleTextMesh(true); }

    void OnFieldsChanged() override { UpdateText(); }

private:
    float CharacterSize() const; // tenths of a unit for one of the font's pixels
    void DrawArea();
};
