#include "engine/draw/PlainText.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/draw/Font.h"
#include "engine/draw/MeshRenderer.h"

COMPONENT(PlainText);

void PlainText::NameFields(Fields& f) {
    f("text", text);
    f("fontName", fontName);
    f("fontSize", fontSize);
    f("lineHeight", lineHeight);
    f("pivot", pivot);
    f("color", color);
}

void PlainText::OnEnable() {
    Font::OnTextureRebuilt().Add(this, &PlainText::FontRebuilt);
    Refresh();
}
void PlainText::OnDisable() { Font::OnTextureRebuilt().Remove(this, &PlainText::FontRebuilt); }
void PlainText::FontRebuilt(const Font& font) {
    if (font.name == fontName) Refresh();
}

namespace {

/// The rectangles of all characters.
struct Glyphs {
    std::vector<Vector3> corners;
    std::vector<Vector2> coordinates;
    std::vector<int> triangles;

    void Add(const Glyph& glyph, float x, float base, float scale) {
        const float left = x + static_cast<float>(glyph.bearing) * scale;
        const float right = left + static_cast<float>(glyph.width) * scale;
        const float low = base + static_cast<float>(glyph.minY) * scale;
        const float high = base + static_cast<float>(glyph.maxY) * scale;
        const int first = static_cast<int>(corners.size());
        corners.insert(corners.end(), {{left, low, 0}, {right, low, 0}, {right, high, 0}, {left, high, 0}});
        coordinates.insert(coordinates.end(), {glyph.lowerLeft, glyph.lowerRight, glyph.upperRight, glyph.upperLeft});
        for (const int corner : {0, 1, 2, 2, 3, 0}) triangles.push_back(first + corner);
    }
};

constexpr float LineOfFont = 1.25f; // a line's height as a share of the font's size
constexpr float Ascent = 0.8f;      // from a line's top to its base, as a share of its height

} // namespace

void PlainText::Refresh() {
    auto font = Resources::Load<Font>("Font/" + fontName);
    if (!font) font = Font::Default();
    if (!font) return;
    font->Request(text, fontSize);

    const std::vector<std::string> lines = Text::Split(text, "\n");
    const float scale = lineHeight / (static_cast<float>(fontSize) * LineOfFont);
    float top = lineHeight * static_cast<float>(lines.size()) * (1 - pivot.y);
    Glyphs glyphs;
    for (const std::string& line : lines) {
        const std::u32string characters = Text::Codes(line);
        float width = 0;
        for (const char32_t each : characters)
            if (const Glyph* glyph = font->Find(each, fontSize)) width += static_cast<float>(glyph->advance) * scale;
        float x = -width * pivot.x;
        for (const char32_t each : characters) {
            const Glyph* glyph = font->Find(each, fontSize);
            if (!glyph) continue;
            glyphs.Add(*glyph, x, top - lineHeight * Ascent, scale);
            x += static_cast<float>(glyph->advance) * scale;
        }
        top -= lineHeight;
    }

    if (!mesh) mesh = std::make_shared<Mesh>(Object().name);
    mesh->SetVertices(glyphs.corners);
    mesh->SetTextureCoordinates(glyphs.coordinates);
    mesh->SetColors(std::vector<Color>(glyphs.corners.size(), color));
    mesh->SetTriangles(glyphs.triangles);
    Ref<MeshRenderer> renderer = Object().Get<MeshRenderer>();
    if (!renderer) renderer = Object().Add<MeshRenderer>();
    renderer->mesh = mesh;
    renderer->SetSharedMaterial(font->material);
}
