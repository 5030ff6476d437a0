#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <memory>
#include <string>

class Font;
class Mesh;

/// Shows a text as it stands, lines and all, without any markup.
class PlainText : public Component {
public:
    std::string text, fontName = "Default";
    int fontSize = 32;         // that its characters are drawn with
    float lineHeight = 1;      // in units of its object
    Vector2 pivot{0.5f, 0.5f}; // where in the block its object is, from the lower left corner; lines align alike
    Color color;

    /// Shows what was changed above.
    void Refresh();

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void FontRebuilt(const Font& font);
    std::shared_ptr<Mesh> mesh;
};
