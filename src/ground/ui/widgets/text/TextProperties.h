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
/// Where in the block its object is, as shares of the width and the height from the upper left corner.
constexpr Vector2 ShareFromUpperLeft(TextAnchor anchor) {
    return {static_cast<int>(anchor) % 3 * 0.5f, static_cast<int>(anchor) / 3 * 0.5f};
}

NAMED_ENUM(TextAlignment, int, Left, Center, Right) // of the lines inside the block

NAMED_ENUM(TextWrapMode, int,
    ExpandFreely = 1, // breaks only where the text says
    ExpandHeight = 2, // wraps at the area's width
    FixedSize = 4,    // the same
    TrimExcess = 8,   // one line, cut with "..."
    AutoScaling = 16, // wraps by words and shrinks, for good, until it fits
)

/// What a text shows and how. Glyphs are measured in font units, of which `fontSize` make the font's height;
/// `charSize` scales them to scene units.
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
    float lineSpacing = 1;           // in heights of the reference character
    float characterExtraSpacing = 0; // in its widths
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
    bool useKerning = true; // else every character takes a cell of the font's size
    /// For labels: lines break between words where they can and stand clear of each other in every script, bold
    /// follows the size, outlines are round, and AutoScaling shrinks no more than it must, and only until the next
    /// text.
    bool prose = false;

    void NameFields(Fields& f);
};
