#pragma once
#include "engine/Vector.h"

#include <optional>
#include <string_view>

class Font;
struct Glyph;

/// A glyph in font units. The origin is the pen position on the base line, with y upwards.
struct GlyphShape {
    float advance, bearing, width, minY, maxY;
    Vector2 lowerLeft, upperRight; // position in the font's texture
};

/// A font at the size with which a text is measured. Its glyphs are drawn at a higher resolution, because a phone's
/// screen has more pixels than the layout.
class SizedFont {
public:
    SizedFont(Font& font, int fontSize, std::optional<float> outlineWidth = {});

    /// May rebuild the font's texture, and then all texts.
    void Request(std::string_view characters) const;
    /// Returns nothing for a character that wasn't requested, or that no font has.
    std::optional<GlyphShape> Find(char16_t character) const;
    /// The outline of a character, if the font was created with an outline width.
    std::optional<GlyphShape> FindOutline(char16_t character) const;
    bool HasOutlines() const;
    /// The empty margin around each glyph in the texture, needed for its soft edge.
    float Margin() const;

private:
    std::optional<GlyphShape> InFontUnits(const Glyph* glyph) const;
    Font& font;
    int fontSize, fineness, outline;
};
