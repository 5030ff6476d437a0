/*
 * Turns a text with markup into a coloured mesh and keeps its size, inline buttons and surrounding
 * layout in step with it. Most setters only set isDirty; a rebuild then goes through RefreshMesh,
 * which lays out, measures, builds, uploads, creates the buttons and informs the layouts, each
 * step using results of earlier ones. Colour changes skip this and rewrite only the mesh's
 * colours. A text is enlisted either with its group or with FontContainer.
 */
#include "ground/ui/widgets/text/CustomTextMesh.h"

#include "engine/Clock.h"
#include "engine/Text.h"
#include "engine/draw/Font.h"
#include "engine/draw/MeshRenderer.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/framework/layout/RectListeners.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/text/CustomTextMeshGroup.h"
#include "ground/ui/widgets/text/layout/SizedFont.h"

COMPONENT(CustomTextMesh);
COMPONENT(CustomTextMeshOutLine);

static PerRun<int> rebuilds;
int CustomTextMesh::RebuildCount() { return *rebuilds; }

char16_t CustomTextMesh::CharSymbol() {
    constexpr std::u16string_view charSymbolList = u"한A人人人ไVSFG";
    // The list has ten characters, one for each index that the clamp allows.
    return charSymbolList[std::clamp(UserGameSettings::LanguageSetting(), 0, 9)];
}

// Lifecycle.

void CustomTextMesh::NameFields(Fields& f) {
    properties.NameFields(f);
    f("overflowOptions", overflowOptions);
    f("textArea", textArea);
    f("DeActivePairTokenization", DeActivePairTokenization);
    f("LowWaterMark", LowWaterMark);
    f.Optional("Group", Group);
}

void CustomTextMesh::OnWake() {
    if (Group) Group->Add(this);
    else FontContainer::EnlistItem(listItemNode);
    const auto layout = Object().Get<CommonTextLayout>();
    // The text is already set here, so that it can be measured before the layout's OnStart runs.
    if (layout && layout->m_bAutoInit_LanguageID && layout->g_nLanguageID != 0) SetInitialText(layout->g_nLanguageID);
    // Upload needs the font for its material.
    if (!properties.font) properties.font = FontContainer::GetFont(properties.fontName);
    Upload(); // the renderer of a copy still has the original's mesh
    isDirty = true;
}

void CustomTextMesh::OnEnable() {
    if (!Group) return FontContainer::EnlistListner(listenerNode);
    Group->Add(this);
    if (isDirty) RefreshMesh({});
}

void CustomTextMesh::OnDisable() {
    if (Group) Group->Remove(this);
    FontContainer::DelistListner(listenerNode);
}

void CustomTextMesh::OnDestroy() {
    if (Group) Group->Remove(this);
    FontContainer::DelistItem(listItemNode);
    StopRoutine(fadeRoutine);
    ClearCommonButtons();
    if (const auto renderer = Object().Get<MeshRenderer>()) renderer->mesh = nullptr;
}

void CustomTextMesh::SetCTMGroup(Ref<CustomTextMeshGroup> group) {
    // FontContainer and the group must not both look after the same text, so it leaves the
    // container's lists before it joins.
    FontContainer::DelistItem(listItemNode);
    if (!group) return;
    FontContainer::DelistListner(listenerNode);
    if (Group) Group->Remove(this);
    Group = group;
    group->Add(this);
}

Ref<MeshRenderer> CustomTextMesh::TextRenderer() {
    const auto renderer = Object().Get<MeshRenderer>();
    return renderer ? renderer : Object().Add<MeshRenderer>();
}

// Properties.

void CustomTextMesh::SetText(std::string_view text) {
    // Set even if the text stays the same, since an explicit text must also win over a later
    // SetInitialText.
    textWasSet = true;
    if (text == properties.text) return;
    properties.text = text;
    // AutoScaling has overwritten the size for the previous text. Without this, a short text after
    // a long one would stay small.
    if (shrunkFrom > 0) SetSize(shrunkFrom);
    isDirty = true;
}

void CustomTextMesh::SetInitialText(int languageId) {
    if (textWasSet) return;
    SetText(cText::GetText(languageId));
    // SetText has just set the flag. It is cleared again so that another initial text can still
    // replace this one.
    textWasSet = false;
}

void CustomTextMesh::SetOverflowOptions(TextWrapMode mode) {
    if (mode != overflowOptions) Set(overflowOptions, mode);
}

void CustomTextMesh::SetFontType(std::shared_ptr<Font> font) {
    if (!font || font == properties.font) return;
    properties.font = std::move(font);
    ForceRebuild();
}

void CustomTextMesh::SetTextShader(const Shader* shader) {
    properties.textShader = shader;
    // The rebuild comes first because Upload gives the renderer the current font's material, which
    // is the one to change below.
    ForceRebuild();
    if (const auto& material = TextRenderer()->SharedMaterial()) material->shader = shader;
}

// Colours.

// The copies that form the outline and shadow are behind the text and overlap. To keep a fading text from getting
// darker, each copy is more transparent than the text itself. A whole outline counts as about four copies.
static std::vector<Color> ColorsToDraw(const TextGeometry& geometry) {
    // Works on a copy, so that geometry.colors keeps the real alpha and repeated calls don't
    // darken or fade the result further.
    std::vector<Color> drawn = geometry.colors;
    const auto count = [&](TEXT_COMPONENT each) { return geometry.Range(each).second - geometry.Range(each).first; };
    const bool hasWholeOutlines = count(TEXT_COMPONENT::Outline) == count(TEXT_COMPONENT::Main);
    for (size_t i = 0; i < geometry.Range(TEXT_COMPONENT::Main).first; i++) {
        float& alpha = drawn[i].a;
        // An alpha of 0.5 becomes 0.125 for a single copy, and about 0.41 for a whole outline: 1 -
        // 0.875^4. Values of 0 and 1 stay as they are.
        alpha *= alpha * alpha;
        if (hasWholeOutlines) alpha = 1 - std::pow(1 - alpha, 4.f);
    }
    return drawn;
}

void CustomTextMesh::SetColor(Color top, Color bottom) {
    properties.fontColorTop = top;
    properties.fontColorBottom = bottom;
    Recolor(TEXT_COMPONENT::Main, top, bottom);
}
void CustomTextMesh::SetShadowColor(Color color) {
    properties.shadowColor = color;
    Recolor(TEXT_COMPONENT::Shadow, color, color);
}
void CustomTextMesh::SetOutlineColor(Color color) {
    properties.outlineColor = color;
    Recolor(TEXT_COMPONENT::Outline, color, color);
}

void CustomTextMesh::Recolor(TEXT_COMPONENT component, Color top, Color bottom) {
    // If the mesh is dirty, the next rebuild takes the new colours from the properties.
    if (isDirty || geometry.colors.empty()) return;
    geometry.Recolor(component, top, bottom);
    textMesh->SetColors(ColorsToDraw(geometry));
}

void CustomTextMesh::ForceAlpha(float alpha) {
    if (geometry.colors.empty()) return;
    // Changes only the built geometry and not the properties, and gives the text, outline and
    // shadow the same alpha. ColorsToDraw then adjusts the copies.
    for (Color& color : geometry.colors) color.a = std::clamp(alpha, 0.f, 1.f);
    textMesh->SetColors(ColorsToDraw(geometry));
}

void CustomTextMesh::DOFade(float endAlpha, float time) {
    // Two fades at once would overwrite each other's alpha every frame.
    StopRoutine(fadeRoutine);
    if (geometry.colors.empty() || !Object().ActiveInScene()) return;
    fadeRoutine = Fade(endAlpha, time);
    StartRoutine(fadeRoutine);
}

Routine CustomTextMesh::Fade(float endAlpha, float time) {
    const float startAlpha = geometry.colors.front().a;
    // With a time of 0 the loop is skipped, which also avoids dividing by 0, and the end alpha
    // applies at once.
    for (float elapsed = 0; elapsed < time; elapsed += Clock::DeltaTime()) {
        ForceAlpha(std::lerp(startAlpha, endAlpha, elapsed / time));
        co_yield nullptr;
    }
    ForceAlpha(endAlpha);
}

// Measurements.

float CustomTextMesh::GetTextMeshWidth() {
    RebuildIfDirty();
    return m_fAddSize_Width;
}

float CustomTextMesh::GetTextMeshHeight() {
    RebuildIfDirty();
    return m_fAddSize_Height;
}

int CustomTextMesh::GetLineCount() {
    RebuildIfDirty();
    return wrappedText.m_nCurrLine();
}

std::string CustomTextMesh::ShownText() {
    RebuildIfDirty();
    return wrappedText.PlainText();
}

Bounds CustomTextMesh::DrawnBounds() {
    RebuildIfDirty();
    const Rect box = geometry.inked;
    Vector3 low = Object().Matrix().Point({box.x, box.y, 0}), high = low;
    // All four corners count, since a rotation changes which of them are outermost. A box of 4 by
    // 2 with its lower left corner at the origin, turned by 45 degrees, reaches from x = -1.41
    // (upper left corner) to 2.83 (lower right corner).
    for (const Vector3 corner : {Vector3{box.Right(), box.y}, {box.x, box.Top()}, {box.Right(), box.Top()}}) {
        const Vector3 point = Object().Matrix().Point(corner);
        low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    }
    return Bounds::Between(low, high);
}

// Rebuilding.

void CustomTextMesh::RebuildIfDirty() {
    if (isDirty) ForceRebuild();
}

void CustomTextMesh::ForceRebuild() {
    // Cleared before the work, so that a measurement requested during the rebuild, for example by
    // a layout, doesn't start another one. A change made meanwhile marks the mesh as dirty again.
    isDirty = false;
    RefreshMesh({});
}

void CustomTextMesh::ForceRebuildWithSize(float size) {
    isDirty = false;
    RefreshMesh(size);
}

float CustomTextMesh::PreCalculateSize() {
    // isDirty stays set, because the mesh still shows the old layout. If it isn't dirty, charSize
    // already holds the result of the last layout.
    if (isDirty) LayOut({});
    return properties.charSize;
}

void CustomTextMesh::RefreshMesh(std::optional<float> calculatedSize) {
    ++*rebuilds;
    if (const auto font = LayOut(calculatedSize)) {
        // Sets m_StartOffset, which Build needs to place the characters.
        Measure();
        geometry.Build(properties, wrappedText, *font, m_StartOffset);
    } else {
        wrappedText.Cleanup();
        geometry.Clear();
        m_fAddSize_Width = 0;
    }
    // Counts a full line advance for the last line too, unlike the height in Measure. With a line
    // height of 20, an advance of 24 and 3 lines, this is 72 times the size, and Measure gets 20 +
    // 2 * 24 = 68 for two extra lines.
    m_fAddSize_Height = properties.charSize * wrappedText.LineAdvance(properties) * wrappedText.m_nCurrLine();
    Upload();
    CreateCommonButtons();
    TellLayouts();
}

/// Returns the font that was used, or nothing if there is nothing to draw.
std::optional<SizedFont> CustomTextMesh::LayOut(std::optional<float> calculatedSize) {
    if (!properties.font) properties.font = FontContainer::GetFont(properties.fontName);
    const bool shows = properties.fontSize > 0 && properties.charSize > 0 && !properties.text.empty();
    const bool hasWholeOutlines = properties.prose && properties.enableOutline && properties.highQualityOutline;
    const SizedFont font(*properties.font, properties.fontSize,
                         hasWholeOutlines ? std::optional(properties.outLineWidth) : std::nullopt);
    // First, and for all characters together: requesting glyphs can cause a rebuild of all texts, including this one.
    if (shows) font.Request(properties.text + Text::FromCode(CharSymbol()) + " .");
    // Has to follow the request: if that rebuilds this text, it creates buttons, which would
    // otherwise remain beside the new ones. An emptied text loses its buttons here too.
    ClearCommonButtons();
    if (!shows) return {};

    if (shrunkFrom > 0) properties.charSize = shrunkFrom; // the text area may have become larger
    const TextRegion region{overflowOptions,           textArea.x,   textArea.y,
                            !DeActivePairTokenization, LowWaterMark, calculatedSize};
    const float size = wrappedText.PrepareText(properties, font, CharSymbol(), region);
    if (overflowOptions == TextWrapMode::AutoScaling) {
        // Remembers the size from before the first shrinking. If a size of 1 is reduced to 0.6,
        // shrunkFrom is 1 and the next layout tries 1 again. Texts without prose start from the
        // reduced size instead.
        if (properties.prose && size < properties.charSize && shrunkFrom == 0) shrunkFrom = properties.charSize;
        properties.charSize = size;
    }
    return font;
}

void CustomTextMesh::Measure() {
    const WrappedText& lines = wrappedText;
    const float size = properties.charSize, spacing = properties.characterExtraSpacing * lines.charWidth;
    // Extra spacing lies only between characters, so 5 characters have 4 gaps. With a size of 0.1,
    // a length of 100 and a spacing of 2, the width is 0.1 * (100 + 8) = 10.8.
    m_fAddSize_Width = size * (lines.maxLineLength + (lines.maxLineCharacterCount - 1) * spacing);
    m_fcurWidth = size * (lines.fCurrLineWidth + (lines.maxLineCharacterCountList.back() - 1) * spacing);
    const float height = size * (lines.lineHeight + lines.LineAdvance(properties) * lines.extraLineCount);
    const Vector2 share = ShareFromUpperLeft(properties.textAnchor);
    // Moves the block so that its anchor lies at the object's origin. A block of 10 by 4 with a
    // share of 0.5 in both directions starts at (-5, 2).
    m_StartOffset = {-m_fAddSize_Width * share.x, height * share.y, 0};
}

void CustomTextMesh::Upload() {
    if (!textMesh) textMesh = std::make_shared<Mesh>(Object().name);
    textMesh->SetVertices(geometry.vertices);
    textMesh->SetTextureCoordinates(geometry.uv);
    // An empty geometry is uploaded as well, which removes the previous text from the screen.
    textMesh->SetColors(ColorsToDraw(geometry));
    textMesh->SetTriangles(geometry.triangles);
    const auto renderer = TextRenderer();
    renderer->mesh = textMesh;
    renderer->SetSharedMaterial(properties.font->material);
}

void CustomTextMesh::TellLayouts() {
    const auto bounds = Object().Get<MyUIBounds>();
    const auto parent = Object().Parent();
    if (const auto line = bounds && bounds->useCustomTextMeshBound && parent ? parent->Get<MyUILayout>() : nullptr) {
        const bool down = line->lineDir == MyUILayout::Direction::Down;
        // The bounds store lengths relative to the layout's direction, so width and height swap
        // places for a vertical line. They must be set before Refresh, which arranges the children
        // by them.
        bounds->alignDirLength = down ? m_fAddSize_Height : m_fAddSize_Width;
        bounds->perDirLength = down ? m_fAddSize_Width : m_fAddSize_Height;
        line->Refresh();
    }
    if (const auto length = Object().Get<RTGetTextMeshLength>()) length->OnTextChanged();
}
