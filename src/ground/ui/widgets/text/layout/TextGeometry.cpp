/*
 * Turns laid out characters into textured quads for the shadow, the outline and the text itself,
 * stored in this order in shared arrays. Build adds each layer through CreateMeshData and notes
 * where the outline and the main text start; Range and Recolor depend on these positions. Every
 * quad has four vertices, the lower two first, and the triangles and the recolouring rely on that.
 * Colours set by tags are recorded for the main text only.
 */
#include "ground/ui/widgets/text/layout/TextGeometry.h"

#include "ground/ui/widgets/text/layout/SizedFont.h"

namespace {

// The four straight directions must come first, as the simple outline uses just these.
constexpr Vector3 Offsets[] = {{1, 0, 0}, {-1, 0, 0}, {0, 1, 0},   {0, -1, 0},
                               {1, 1, 0}, {-1, 1, 0}, {-1, -1, 0}, {1, -1, 0}};
constexpr float slantAmount = 0.25f;   // in scene units, at every size
constexpr float proseBoldness = 0.05f; // as a fraction of the font size; more would make small letters touch

// Horizontal shifts for the corners in the order lower right, lower left, upper left, upper right.
// Bold moves both sides outwards, italic moves the bottom left and the top right. With 0.25 for
// each, a bold italic character gets 0, -0.5, 0 and 0.5.
std::array<float, 4> Slant(const CharOutput& character, const TextProperties& text) {
    const float boldness = text.prose ? proseBoldness * text.fontSize * text.charSize : slantAmount;
    const float wider = character.bold ? boldness : 0, leaning = character.italic ? slantAmount : 0;
    return {wider - leaning, -wider - leaning, -wider + leaning, wider + leaning};
}

using GlyphLookup = std::optional<GlyphShape> (SizedFont::*)(char16_t) const;

/// Adds a quad for each visible character or its outline, and returns the bounding box.
Rect CreateMeshData(TextGeometry& mesh, const TextProperties& text, const WrappedText& lines, const SizedFont& font,
                    Vector3 origin, std::optional<Color> color = {}, GlyphLookup look = &SizedFont::Find) {
    const float cs = text.charSize, spacing = cs * text.characterExtraSpacing * lines.charWidth;
    // How far the base line lies below the top of the line, in font units. The pen's y stays at
    // the top of the line.
    const float referenceTop = lines.lineHeight * lines.baseLineMultiplier;
    // Starts inside out, so that the first visible glyph sets the box. If there is none, it stays
    // that way and the result is an empty Rect.
    Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    size_t line = 0;
    Vector2 pen{origin.x + cs * lines.LineIndent(text.textAlignment, 0), origin.y};
    for (const CharOutput& each : lines.wrappedCharacters) {
        if (each.character == '\n') {
            pen = {origin.x + cs * lines.LineIndent(text.textAlignment, ++line), pen.y - cs * lines.LineAdvance(text)};
            continue;
        }
        const auto glyph = (font.*look)(each.character);
        // A character without a glyph takes up no room either.
        if (!glyph) continue;
        const float scale = cs * each.size / text.fontSize, height = glyph->maxY - glyph->minY;
        Vector2 from{pen.x + scale * glyph->bearing, pen.y + cs * (glyph->minY - referenceTop)};
        Vector2 to = from + Vector2{glyph->width, height} * scale;
        // Comes before the test for spaces, which add no quad but still move the pen.
        pen.x += spacing + (text.useKerning ? scale * glyph->advance : cs * text.fontSize);
        if (each.character == ' ' || each.character == u'\u3000') continue;

        Vector2 uvFrom = glyph->lowerLeft, uvTo = glyph->upperRight;
        // The box is extended before the margin is added and so covers just the glyphs. The test
        // also prevents a division by zero below.
        if (glyph->width > 0 && height > 0) {
            low = {std::min(low.x, from.x), std::min(low.y, from.y)};
            high = {std::max(high.x, to.x), std::max(high.y, to.y)};
            // Includes the margin, as otherwise the glyph's soft edge would be cut off.
            const Vector2 margin{font.Margin(), font.Margin()};
            // Converts the margin to texture coordinates: if a glyph 10 units wide covers 0.02 of
            // the texture, a margin of 1 is 0.002.
            const Vector2 uvMargin{(uvTo.x - uvFrom.x) / glyph->width * margin.x,
                                   (uvTo.y - uvFrom.y) / height * margin.y};
            from = from - margin * scale;
            to = to + margin * scale;
            uvFrom = uvFrom - uvMargin;
            uvTo = uvTo + uvMargin;
        }
        const auto slant = Slant(each, text);
        // Texture coordinates and colours below must follow the same order of corners.
        mesh.vertices.insert(mesh.vertices.end(), {{to.x + slant[0], from.y, 0}, {from.x + slant[1], from.y, 0},
                                                   {from.x + slant[2], to.y, 0}, {to.x + slant[3], to.y, 0}});
        mesh.uv.insert(mesh.uv.end(), {{uvTo.x, uvFrom.y}, uvFrom, {uvFrom.x, uvTo.y}, uvTo});
        const Color top = color.value_or(each.top), bottom = color.value_or(each.bottom);
        mesh.colors.insert(mesh.colors.end(), {bottom, bottom, top, top});
        // Skipped for shadow and outline, which pass a colour, so entry 0 belongs to the first
        // quad of the main text.
        if (!color) mesh.hasOwnColor.push_back(each.hasOwnColor);
    }
    return low.x <= high.x ? Rect{low.x, low.y, high.x - low.x, high.y - low.y} : Rect{};
}

} // namespace

void TextGeometry::Build(const TextProperties& text, const WrappedText& lines, const SizedFont& font, Vector3 origin) {
    Clear();
    // The font's ready-made outlines fit only the usual size: a larger character keeps the same outline width.
    const auto hasUsualSize = [&](const CharOutput& each) { return each.size == text.fontSize; };
    const bool hasWholeOutlines = font.HasOutlines() && std::ranges::all_of(lines.wrappedCharacters, hasUsualSize);
    // Copies at the corners of a square would leave notches in slanted strokes, so for prose they are placed on a
    // circle.
    const auto reach = [&](Vector3 offset) { return offset * text.outLineWidth / (text.prose ? offset.Length() : 1); };
    // Shifts are in font units and are scaled here, so shadow distance and outline width grow with
    // the text.
    const auto add = [&](Vector3 shift, Color color, GlyphLookup look = &SizedFont::Find) {
        CreateMeshData(*this, text, lines, font, origin + shift * text.charSize, color, look);
    };
    const auto addOutline = [&](Vector3 shift, Color color) {
        // A ready-made outline needs one quad per character instead of four or eight shifted
        // copies.
        if (hasWholeOutlines) return add(shift, color, &SizedFont::FindOutline);
        // For prose with a width of 2, a diagonal copy moves by about 1.41 each way instead of 2.
        for (const Vector3 offset : std::span(Offsets, text.highQualityOutline ? 8 : 4))
            add(shift + reach(offset), color);
    };
    // The shadow of an outlined text includes the outline, as otherwise it would be thinner than
    // the text that casts it.
    if (text.enableShadow)
        text.enableOutline ? addOutline(text.shadowDistance, text.shadowColor)
                           : add(text.shadowDistance, text.shadowColor);
    // Without a shadow this is 0, which makes the shadow's range empty.
    outlineStart = vertices.size();
    if (text.enableOutline) addOutline({}, text.outlineColor);
    mainStart = vertices.size();
    // Only the main text counts for `inked`, not its shadow or outline.
    inked = CreateMeshData(*this, text, lines, font, origin);

    // Splits each quad into two triangles along one diagonal: the second quad gives 4, 5, 6 and 4,
    // 6, 7.
    for (int first = 0; first < std::ssize(vertices); first += 4)
        triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void TextGeometry::Clear() {
    vertices.clear();
    uv.clear();
    colors.clear();
    triangles.clear();
    hasOwnColor.clear();
    inked = {};
    outlineStart = mainStart = 0;
}

std::pair<size_t, size_t> TextGeometry::Range(TEXT_COMPONENT component) const {
    if (component == TEXT_COMPONENT::Shadow) return {0, outlineStart};
    if (component == TEXT_COMPONENT::Outline) return {outlineStart, mainStart};
    return {mainStart, vertices.size()};
}

// Changes colours without a new layout. Each range starts at a multiple of four, so the remainder
// tells lower from upper corners.
void TextGeometry::Recolor(TEXT_COMPONENT component, Color top, Color bottom) {
    const auto [first, end] = Range(component);
    for (size_t i = first; i < end; i++) {
        const Color wanted = i % 4 < 2 ? bottom : top;
        // Counts quads from the start of the main text: if that is vertex 8, vertex 13 belongs to
        // entry 1.
        const bool keepsColor = component == TEXT_COMPONENT::Main && hasOwnColor[(i - first) / 4];
        // Characters coloured by a tag keep their colour but take over the new alpha, so they fade
        // together with the rest.
        if (keepsColor) colors[i].a = wanted.a;
        else colors[i] = wanted;
    }
}
