#pragma once
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

#include <memory>
#include <string>

class Fields;
class Font;
class Material;
class Shader;

NAMED_ENUM(TextAnchor, int,
    UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight,
)
/// The position of the text's object in the text block, as fractions of width and height from the upper left corner.
constexpr Vector2 ShareFromUpperLeft(TextAnchor anchor) {
    return {static_cast<int>(anchor) % 3 * 0.5f, static_cast<int>(anchor) / 3 * 0.5f};
}

NAMED_ENUM(TextAlignment, int, Left, Center, Right) // of the lines in the text block

NAMED_ENUM(TextWrapMode, int,
    ExpandFreely = 1, // breaks lines only where the text does
    ExpandHeight = 2, // wraps at the area's width
    FixedSize = 4,    // works like ExpandHeight
    TrimExcess = 8,   // one line, cut with "..."
    AutoScaling = 16, // wraps between words and shrinks permanently until it fits
)

/// The content and appearance of a text. Glyphs are measured in font units; the font's height is `fontSize` of them.
/// `charSize` converts them to scene units.
struct TextProperties {
    static constexpr int DefaultSize = 32;

    std::string text = "Hello World!";
    std::string fontName = "Arial.ttf";
    std::shared_ptr<Font> font;
    std::shared_ptr<Material> customFillMaterial;
    int fontSize = DefaultSize;
    float charSize = 0.1f;
    TextAnchor textAnchor = TextAnchor::UpperLeft;
    TextAlignment textAlignment = TextAlignment::Left;
    float lineSpacing = 1;           // as a multiple of the reference character's height
    float characterExtraSpacing = 0; // as a multiple of the reference character's width
    Color fontColorTop, fontColorBottom;
    bool enableShadow = false;
    Color shadowColor{0, 0, 0, 1};
    Vector3 shadowDistance{0, -1, 0};
    bool enableOutline = false;
    Color outlineColor{0, 0, 0, 1};
    float outLineWidth = 0.3f;
    bool highQualityOutline = false; // eight copies instead of four
    const Shader* textShader = nullptr;
    bool dontOverrideMaterials = false;
    bool useKerning = true; // otherwise each character takes up a cell of the font's size
    /// For labels. Lines break between words if possible, and are far enough apart in every language. Bold strokes
    /// scale with the size, and outlines are round. AutoScaling shrinks only as much as necessary, and only until the
    /// next text.
    bool prose = false;

    void NameFields(Fields& f);
};
