#include "ground/ui/widgets/text/layout/SizedFont.h"

#include "engine/draw/Font.h"

void SizedFont::Request(std::string_view characters) const { font.Request(characters, fontSize * fineness); }

std::optional<GlyphShape> SizedFont::Find(char16_t character) const {
    const Glyph* glyph = font.Find(character, fontSize * fineness);
    if (!glyph) return {};
    const float unit = 1.f / fineness;
    return GlyphShape{glyph->advance * unit, glyph->bearing * unit, glyph->width * unit, glyph->minY * unit,
                      glyph->maxY * unit,    glyph->lowerLeft,      glyph->upperRight};
}

float SizedFont::Margin() const { return Font::Gap / 2.f / fineness; }
