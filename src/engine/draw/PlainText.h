#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <memory>
#include <string>

class Font;
class Mesh;

/// Shows a text as it is, with its line breaks but without markup.
class PlainText : public Component {
public:
    std::string text, fontName = "Default";
    int fontSize = 32;         // the size at which its characters are drawn
    float lineHeight = 1;      // in units of the text's object
    // the point of the text block that is at the object's position: (0, 0) is the lower left corner. Also aligns the
    // lines
    Vector2 pivot{0.5f, 0.5f};
    Color color;

    /// Applies changes of the members above.
    void Refresh();

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void FontRebuilt(const Font& font);
    std::shared_ptr<Mesh> mesh;
};
