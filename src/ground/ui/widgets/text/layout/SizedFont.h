#pragma once
#include "engine/Vector.h"

#include <optional>
#include <string_view>

class Font;
struct Glyph;

/// A glyph in font units: the pen on the base line, y upwards.
struct GlyphShape {
    float advance, bearing, width, minY, maxY;
    Vector2 lowerLeft, upperRight; // in the font's texture
};

/// A font at the size that a text measures with. Its glyphs are drawn finer than that, as a phone's screen has more
/// pixels than the layout.
class SizedFont {
public:
    SizedFont(Font& font, int fontSize, std::optional<float> outlineWidth = {});

    /// This may rebuild the font's texture, and with it every text.
    void Request(std::string_view characters) const;
    /// Nothing for a character that wasn't requested or that no font has.
    std::optional<GlyphShape> Find(char16_t character) const;
    /// The outline of one, if the font was made with a width for it.
    std::optional<GlyphShape> FindOutline(char16_t character) const;
    bool HasOutlines() const;
    /// How much empty room the texture has about each glyph, for its soft edge.
    float Margin() const;

private:
    std::optional<GlyphShape> InFontUnits(const Glyph* glyph) const;
    Font& font;
    int fontSize, fineness, outline;
};
