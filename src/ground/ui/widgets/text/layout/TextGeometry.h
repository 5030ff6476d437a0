#pragma once
#include "ground/ui/widgets/text/layout/WrappedText.h"

/// The vertex ranges of a text's mesh.
enum class TEXT_COMPONENT : int { Main, Shadow, Outline };

/// The quads of a laid-out text: its shadow copies, then its outline copies, then itself. A quad's corners run lower
/// right, lower left, upper left, upper right.
struct TextGeometry {
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    std::vector<Color> colors;
    std::vector<int> triangles;
    std::vector<bool> hasOwnColor; // by quad of the text itself: a tag has coloured it
    Rect inked; // about the characters, without shadow and outline

    /// `origin` is the upper left corner of the block.
    void Build(const TextProperties& text, const WrappedText& lines, const SizedFont& font, Vector3 origin);
    void Clear();

    /// The first vertex and the one after the last.
    std::pair<size_t, size_t> Range(TEXT_COMPONENT component) const;
    /// What a tag has coloured keeps its colour, but fades along.
    void Recolor(TEXT_COMPONENT component, Color top, Color bottom);

private:
    size_t outlineStart = 0, mainStart = 0;
};
