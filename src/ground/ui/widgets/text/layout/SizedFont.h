#pragma once
#include "engine/Vector.h"

#include <optional>
#include <string_view>

class Font;

/// A glyph in font units: the pen on the base line, y upwards.
struct GlyphShape {
    float advance, bearing, width, minY, maxY;
    Vector2 lowerLeft, upperRight; // in the font's texture
};

/// A font at the size that a text measures with. Its glyphs are drawn finer than that, as a phone's screen has more
/// pixels than the layout.
class SizedFont {
public:
    SizedFont(Font& font, int fontSize) : font(font), fontSize(fontSize), fineness(fontSize <= 72 ? 2 : 1) {}

    /// This may rebuild the font's texture, and with it every text.
    void Request(std::string_view characters) const;
    /// Nothing for a character that wasn't requested or that no font has.
    std::optional<GlyphShape> Find(char16_t character) const;
    /// How much empty room the texture has about each glyph, for its soft edge.
    float Margin() const;

private:
    Font& font;
    int fontSize, fineness;
};
