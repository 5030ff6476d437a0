#pragma once
#include "ground/data/texts/FontContainer.h"
#include "ground/ui/widgets/text/layout/TextGeometry.h"

class CommonButton;
class CustomTextMeshGroup;
class Mesh;
class MeshRenderer;

/// The text of every window and label, with markup (layout/Markup.h). A change only marks it: the mesh is rebuilt once
/// after the frame's updates, or when a measure is asked for. Templates make one with "Label" (Label.h).
class CustomTextMesh : public Component, public IUpdatableFont {
public:
    TextProperties properties; // call Changed() after writing here
    Vector2 textArea;          // in font units: the width to wrap at, and the height that AutoScaling fits
    bool DeActivePairTokenization = false;
    float LowWaterMark = 0.065f;    // the smallest size that AutoScaling shrinks to
    Ref<CustomTextMeshGroup> Group; // at run time: SetCTMGroup

    const std::string& Text() const { return properties.text; }
    void SetText(std::string_view text);
    /// Escapes a player's text, so that it shows as it was typed.
    static std::string StripSymbols(std::string_view text) { return Markup::StripSymbols(text); }
    /// Shows the text of an id, unless SetText has given it another by now.
    void SetInitialText(int languageId);

    int FontSize() const { return properties.fontSize; }
    void SetFontSize(int size) { Set(properties.fontSize, std::max(1, size)); }
    float Size() const { return properties.charSize; } // scene units for one font unit
    void SetSize(float size) {
        Set(properties.charSize, size);
        shrunkFrom = 0;
    }
    void SetSizeWithoutDirty(float size) { properties.charSize = size; }
    TextAnchor Textanchor() const { return properties.textAnchor; }
    void SetTextanchor(TextAnchor anchor) { Set(properties.textAnchor, anchor); }
    TextAlignment Textalignment() const { return properties.textAlignment; }
    void SetTextalignment(TextAlignment alignment) { Set(properties.textAlignment, alignment); }
    float LineSpacing() const { return properties.lineSpacing; }
    void SetLineSpacing(float spacing) { Set(properties.lineSpacing, spacing); }
    void SetCharacterSpacing(float spacing) { Set(properties.characterExtraSpacing, spacing); }
    void SetEnableShadow(bool on) { Set(properties.enableShadow, on); }
    void SetShadowDistance(Vector3 distance) { Set(properties.shadowDistance, distance); }
    void SetEnableOutline(bool on) { Set(properties.enableOutline, on); }
    void SetOutLineWidth(float width) { Set(properties.outLineWidth, width); }
    void SetHighQualityOutline(bool on) { Set(properties.highQualityOutline, on); }
    void SetCustomFillMaterial(std::shared_ptr<Material> material) { Set(properties.customFillMaterial, material); }
    void SetTextShader(const Shader* shader); // of the material that the font's texts share
    TextWrapMode OverflowOptions() const { return overflowOptions; }
    void SetOverflowOptions(TextWrapMode mode);
    void SetCTMGroup(Ref<CustomTextMeshGroup> group);

    // Colours change in place, without a rebuild.
    Color FontColorTop() const { return properties.fontColorTop; }
    Color FontColorBottom() const { return properties.fontColorBottom; }
    void SetFontColorTop(Color color) { SetColor(color, FontColorBottom()); }
    void SetFontColorBottom(Color color) { SetColor(FontColorTop(), color); }
    void SetColor(Color top, Color bottom);
    void SetColor(Color color) { SetColor(color, color); }
    void SetShadowColor(Color color);
    void SetOutlineColor(Color color);
    void ForceAlpha(float alpha); // until the next rebuild
    void DOFade(float endAlpha, float time);

    // Measures in its own space; they rebuild a changed text first.
    float GetTextMeshWidth();
    float GetTextWidth() { return GetTextMeshWidth(); }
    float GetTextMeshHeight();
    float GetColliderHeight() { return GetTextMeshHeight(); }
    int GetLineCount();
    /// The characters that show, without markup, with a line feed wherever a line breaks.
    std::string ShownText();
    /// The box about the characters that show, in the world; without any it has no size.
    Bounds DrawnBounds();

    // Of the last rebuild.
    const WrappedText& WarppedText() const { return wrappedText; }
    const TextGeometry& Geometry() const { return geometry; }
    int GetVertexCount() const { return static_cast<int>(geometry.vertices.size()); }
    Vector3 m_StartOffset; // the block's upper left corner
    float m_fcurWidth = 0; // of the last line
    float m_fAddSize_Width = 0, m_fAddSize_Height = 0;

    // The buttons over [t] and [p] spans. They live until the next rebuild.
    std::vector<Ref<CommonButton>> GetCommonButtons(std::string_view strKey) const; // by the span's text without blanks
    Ref<CommonButton> GetCommonButton(int nIndex) const;
    void MatchCommonButton(int nIndex, Ref<SceneObject> trTarget) const; // moves the target onto that button
    void SetSprite(int nIndex, Ref<Component> sprite) const { MatchCommonButton(nIndex, &sprite->Object()); }
    void Init() { ClearCommonButtons(); }

    void Changed() { isDirty = true; }
    bool IsDirty() const override { return isDirty; }
    void ForceRebuild() override;
    void ForceRebuildWithSize(float size); // AutoScaling takes that size as it is
    float PreCalculateSize();              // the size that AutoScaling shrinks to, without building the mesh
    void SetFontType(std::shared_ptr<Font> font) override;
    std::shared_ptr<Font> GetFontType() const override { return properties.font; }
    Ref<MeshRenderer> TextRenderer();

    /// The character whose height is that of a line in the current language.
    static char16_t CharSymbol();
    /// Of all texts in this run.
    static int RebuildCount();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    struct InlineButton {
        std::string key;
        Ref<CommonButton> button;
    };
    template <class T>
    void Set(T& property, const T& value) {
        property = value;
        isDirty = true;
    }
    void RebuildIfDirty();
    void RefreshMesh(std::optional<float> calculatedSize);
    std::optional<SizedFont> LayOut(std::optional<float> calculatedSize);
    void Measure();
    void Upload();
    void TellLayouts();
    void Recolor(TEXT_COMPONENT component, Color top, Color bottom);
    Routine Fade(float endAlpha, float time);
    void CreateCommonButtons();
    void ClearCommonButtons();

    TextWrapMode overflowOptions = TextWrapMode::ExpandFreely;
    bool isDirty = true, textWasSet = false;
    float shrunkFrom = 0; // a label's size, which its next text has again
    WrappedText wrappedText;
    TextGeometry geometry;
    std::shared_ptr<Mesh> textMesh;
    std::vector<InlineButton> m_CommonButtonList;
    FontListNode listItemNode{this}, listenerNode{this};
    Routine fadeRoutine;
};

class CustomTextMeshOutLine : public CustomTextMesh {};
