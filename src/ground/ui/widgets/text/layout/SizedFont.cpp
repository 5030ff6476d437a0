/*
 * Converts between font units and the finer pixels in which glyphs are drawn, so that callers deal
 * with font units alone.
 */
#include "ground/ui/widgets/text/layout/SizedFont.h"

#include "engine/draw/Font.h"

// Sizes up to 72 are drawn twice as fine: 32 becomes 64, and an outline of 2.4 becomes 5 after
// rounding. `fineness` must stay declared before `outline`, which is calculated from it.
SizedFont::SizedFont(Font& font, int fontSize, std::optional<float> outlineWidth)
    : font(font), fontSize(fontSize), fineness(fontSize <= 72 ? 2 : 1),
      outline(outlineWidth ? static_cast<int>(std::lround(*outlineWidth * fineness)) : Font::None) {}

void SizedFont::Request(std::string_view characters) const { font.Request(characters, fontSize * fineness, outline); }
bool SizedFont::HasOutlines() const { return outline != Font::None; }

std::optional<GlyphShape> SizedFont::Find(char16_t character) const {
    return InFontUnits(font.Find(character, fontSize * fineness));
}

std::optional<GlyphShape> SizedFont::FindOutline(char16_t character) const {
    return InFontUnits(font.Find(character, fontSize * fineness, outline));
}

std::optional<GlyphShape> SizedFont::InFontUnits(const Glyph* glyph) const {
    if (!glyph) return {};
    const float unit = 1.f / fineness;
    return GlyphShape{glyph->advance * unit, glyph->bearing * unit, glyph->width * unit, glyph->minY * unit,
                      glyph->maxY * unit,    glyph->lowerLeft,      glyph->upperRight};
}

// Half of the gap, so that the margins of two neighbouring glyphs don't overlap.
float SizedFont::Margin() const { return Font::Gap / 2.f / fineness; }
