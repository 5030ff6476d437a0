#pragma once
#include "engine/Signal.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"

#include <unordered_map>

struct ResourceKind;

/// One character at one font size. Its measures are in pixels, from the pen's position on the base line; y goes up.
struct Glyph {
    int size;                                             // the font size
    int advance;                                          // distance to the next character
    int width, height;                                    // of the visible part; 0 for a space
    int bearing;                                          // from the pen to the left edge of the visible part
    int minY, maxY;                                       // lower and upper edge of the visible part
    Vector2 lowerLeft, lowerRight, upperLeft, upperRight; // the glyph's corners in the texture
};

/// Draws characters into its texture when they are requested. They come from the system fonts that a .font file lists;
/// the default font provides the characters that these fonts lack.
class Font : public Mortal {
public:
    static const ResourceKind Kind; // Resources::Load<Font>("Font/NotoSans-Regular")
    static std::shared_ptr<Font> Default();
    static constexpr int Gap = 4; // empty texels between glyphs, so that neighbours don't bleed in at the edges

    std::string name;
    std::shared_ptr<::Material> material; // draws with this font's texture

    /// Puts the characters of a text into the texture. If `outline` has a width in pixels, their outlines are added as
    /// well: eight copies around the character, moved by this width.
    void Request(std::string_view text, int size, int outline = None);
    /// A character that was requested, or its outline; null if it has no picture. Letters and digits that no font has
    /// are boxes. The pointer is valid until the texture is rebuilt.
    const Glyph* Find(char32_t character, int size, int outline = None) const;
    static constexpr int None = -1;

    /// Fires when a font's texture was rebuilt. Then request all texts again, and use the new corners of their glyphs.
    static Signal<const Font&>& OnTextureRebuilt();

    ~Font();

private:
    struct Face;
    struct Placed {
        Glyph glyph;
        int x, y;
    };
    struct Shelf {
        int y, height, end;
    };
    Font(std::string name, std::vector<Face> faces);
    bool AddAll(const std::u32string& characters, int size, int outline); // false if the texture is full
    bool Add(char32_t character, int size, int outline);
    bool Place(Placed& placed);
    bool Grow();
    void SetCorners(Placed& placed) const;

    std::vector<Face> faces;
    std::unordered_map<uint64_t, Placed> glyphs; // by character, size and outline
    std::vector<Shelf> shelves;                  // rows of the texture
    std::shared_ptr<Texture> texture;
    int layouts = 0; // how often the texture has grown or was filled anew
    bool telling = false;
};
