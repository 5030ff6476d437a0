#pragma once
#include "ground/ui/widgets/text/layout/WrappedText.h"

/// The parts of a text's mesh.
enum class TEXT_COMPONENT : int { Main, Shadow, Outline };

/// The quads of a laid-out text: first the shadow copies, then the outline copies, then the text itself. The corners of
/// each quad are in this order: lower right, lower left, upper left, upper right.
struct TextGeometry {
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    std::vector<Color> colors;
    std::vector<int> triangles;
    std::vector<bool> hasOwnColor; // for each quad of the text itself: coloured by a tag
    Rect inked;                    // box around the characters, without shadow and outline

    /// `origin` is the upper left corner of the text block.
    void Build(const TextProperties& text, const WrappedText& lines, const SizedFont& font, Vector3 origin);
    void Clear();

    /// The first vertex and the one after the last.
    std::pair<size_t, size_t> Range(TEXT_COMPONENT component) const;
    /// Characters coloured by a tag keep their colour, but get the new transparency.
    void Recolor(TEXT_COMPONENT component, Color top, Color bottom);

private:
    size_t outlineStart = 0, mainStart = 0;
};
