#pragma once
#include "ground/data/texts/FontContainer.h"
#include "ground/ui/widgets/text/layout/TextGeometry.h"

class CommonButton;
class CustomTextMeshGroup;
class Mesh;
class MeshRenderer;

/// Displays all texts in windows and labels, with markup (layout/Markup.h). Changes only mark the mesh as dirty. It is
/// rebuilt once after the frame's updates, or when a measurement is requested. Templates create it with "Label"
/// (Label.h).
class CustomTextMesh : public Component, public IUpdatableFont {
public:
    TextProperties properties; // call Changed() after changing it
    Vector2 textArea;          // in font units: width for wrapping, and height for AutoScaling
    bool DeActivePairTokenization = false;
    float LowWaterMark = 0.065f;    // the smallest size that AutoScaling uses
    Ref<CustomTextMeshGroup> Group; // to change it at run time, use SetCTMGroup

    const std::string& Text() const { return properties.text; }
    void SetText(std::string_view text);
    /// Escapes a text written by a player, so that it is shown exactly as typed.
    static std::string StripSymbols(std::string_view text) { return Markup::StripSymbols(text); }
    /// Shows the text with this id, unless SetText was called before.
    void SetInitialText(int languageId);

    int FontSize() const { return properties.fontSize; }
    void SetFontSize(int size) { Set(properties.fontSize, std::max(1, size)); }
    float Size() const { return properties.charSize; } // scene units per font unit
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
    void SetTextShader(const Shader* shader); // affects all texts with this font, as they share the material
    TextWrapMode OverflowOptions() const { return overflowOptions; }
    void SetOverflowOptions(TextWrapMode mode);
    void SetCTMGroup(Ref<CustomTextMeshGroup> group);

    // Changing colours doesn't need a rebuild.
    Color FontColorTop() const { return properties.fontColorTop; }
    Color FontColorBottom() const { return properties.fontColorBottom; }
    void SetFontColorTop(Color color) { SetColor(color, FontColorBottom()); }
    void SetFontColorBottom(Color color) { SetColor(FontColorTop(), color); }
    void SetColor(Color top, Color bottom);
    void SetColor(Color color) { SetColor(color, color); }
    void SetShadowColor(Color color);
    void SetOutlineColor(Color color);
    void ForceAlpha(float alpha); // undone by the next rebuild
    void DOFade(float endAlpha, float time);

    // Measurements in local space. If the text has changed, they rebuild it first.
    float GetTextMeshWidth();
    float GetTextWidth() { return GetTextMeshWidth(); }
    float GetTextMeshHeight();
    float GetColliderHeight() { return GetTextMeshHeight(); }
    int GetLineCount();
    /// The visible characters without markup, with a line feed at each line break.
    std::string ShownText();
    /// The box around the visible characters in world space. Its size is 0 if there are none.
    Bounds DrawnBounds();

    // Results of the last rebuild.
    const WrappedText& WarppedText() const { return wrappedText; }
    const TextGeometry& Geometry() const { return geometry; }
    int GetVertexCount() const { return static_cast<int>(geometry.vertices.size()); }
    Vector3 m_StartOffset; // upper left corner of the text block
    float m_fcurWidth = 0; // width of the last line
    float m_fAddSize_Width = 0, m_fAddSize_Height = 0;

    /// `strKey` is the button's text without spaces.
    std::vector<Ref<CommonButton>> GetCommonButtons(std::string_view strKey) const;
    Ref<CommonButton> GetCommonButton(int nIndex) const;
    void MatchCommonButton(int nIndex, Ref<SceneObject> trTarget) const; // moves the target to this button
    void SetSprite(int nIndex, Ref<Component> sprite) const { MatchCommonButton(nIndex, &sprite->Object()); }
    void Init() { ClearCommonButtons(); }

    void Changed() { isDirty = true; }
    bool IsDirty() const override { return isDirty; }
    void ForceRebuild() override;
    void ForceRebuildWithSize(float size); // makes AutoScaling use exactly this size
    float PreCalculateSize();              // the size that AutoScaling would use; doesn't build the mesh
    void SetFontType(std::shared_ptr<Font> font) override;
    std::shared_ptr<Font> GetFontType() const override { return properties.font; }
    Ref<MeshRenderer> TextRenderer();

    /// The character whose height determines the line height in the current language.
    static char16_t CharSymbol();
    /// The number of rebuilds of all texts in this run.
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
    float shrunkFrom = 0; // original size of a label, used again for its next text
    WrappedText wrappedText;
    TextGeometry geometry;
    std::shared_ptr<Mesh> textMesh;
    std::vector<InlineButton> m_CommonButtonList;
    FontListNode listItemNode{this}, listenerNode{this};
    Routine fadeRoutine;
};

class CustomTextMeshOutLine : public CustomTextMesh {};
