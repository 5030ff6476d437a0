/*
 * Builds a complete text from the short "Label" form in a template. AddLabel reads the fields,
 * gives the mesh its look and then its area, and finally connects a layout component to that mesh.
 * The look has to come first, because SetArea calculates with the mesh's font and character size.
 */
#include "ground/ui/widgets/text/Label.h"

#include "engine/Pixels.h"
#include "engine/Template.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"

void Label::NameFields(Fields& f) {
    f("id", id);
    f("text", text);
    f("style", style);
    f("size", size);
    f("anchor", anchor);
    f("align", align);
    f("color", color);
    f("bottom", bottom);
    f("outline", outline);
    f("shadow", shadow);
    f("width", width);
    f("height", height);
    f("fit", fit);
    f("lineSpacing", lineSpacing);
}

namespace {

constexpr float outlineWidth = 2;     // in font units
constexpr float widestOutline = 3;    // for small labels, so that the outline is still a pixel wide
constexpr float smallestShare = 0.7f; // a label can shrink to this fraction of its size

void SetLook(TextProperties& look, const Label& label, const Json& json) {
    const bool styled = CommonTextStyle::HasStyle(label.style);
    const CommonTextStyle& style = CommonTextStyle::GetStyle(label.style);
    // A field takes effect if the template names it or if there is no style. The defaults in Label
    // therefore never replace the values of a style.
    const auto takes = [&](const char* key) { return json.Has(key) || !styled; };
    if (styled) style.ApplyTo(look);
    look.fontName = style.m_strFontName;
    look.text = label.text;
    look.prose = true;
    // Converts layout pixels to scene units per font unit. With a font size of 32, a label size of
    // 16 makes each font unit half a layout pixel. The style must already be applied, as it may
    // change fontSize.
    if (takes("size")) look.charSize = label.size / PixelsPerUnit / look.fontSize;
    if (takes("anchor")) {
        look.textAnchor = label.anchor;
        // The anchor's column gives 0, 0.5 or 1, which doubled is the number of Left, Center or
        // Right.
        look.textAlignment = static_cast<TextAlignment>(ShareFromUpperLeft(label.anchor).x * 2);
    }
    if (json.Has("align")) look.textAlignment = label.align;
    if (takes("lineSpacing")) look.lineSpacing = label.lineSpacing;
    if (takes("color")) look.fontColorTop = look.fontColorBottom = label.color;
    if (json.Has("bottom")) look.fontColorBottom = label.bottom;
    if (json.Has("outline")) {
        look.enableOutline = look.highQualityOutline = label.outline.a > 0;
        look.outlineColor = label.outline;
        // Aims at 1.2 layout pixels, converted to font units. At half a pixel per unit that is
        // 2.4; at a quarter it would be 4.8 and is limited to 3; at a whole pixel it is 1.2 and is
        // raised to 2.
        look.outLineWidth = std::clamp(1.2f / (look.charSize * PixelsPerUnit), outlineWidth, widestOutline);
    }
    if (json.Has("shadow")) {
        look.enableShadow = label.shadow.a > 0;
        look.shadowColor = label.shadow;
        look.shadowDistance = {0, -outlineWidth, 0};
    }
}

void SetArea(CustomTextMesh& mesh, const Label& label) {
    // Without a width, `fit` and `height` have no effect.
    if (label.width <= 0) return;
    if (label.fit == Label::Fit::shrink) {
        // For AutoScaling, the area is in tenths of a scene unit.
        const float oneLine = 1.5f * mesh.FontSize() * mesh.Size() * PixelsPerUnit;
        mesh.textArea = Vector2{label.width, label.height > 0 ? label.height : oneLine} * (10 / PixelsPerUnit);
        mesh.LowWaterMark = mesh.Size() * smallestShare;
        mesh.SetOverflowOptions(TextWrapMode::AutoScaling);
    } else {
        // These modes get the area in font units: at half a pixel per unit, a width of 300 becomes
        // 600.
        mesh.textArea = Vector2{label.width, label.height} / (PixelsPerUnit * mesh.Size());
        mesh.SetOverflowOptions(label.fit == Label::Fit::trim ? TextWrapMode::TrimExcess : TextWrapMode::ExpandHeight);
    }
}

void AddLabel(SceneObject& object, const Json& json, const std::string& where) {
    Label label;
    FromJson(label, json, where);
    const auto mesh = object.Add<CustomTextMesh>();
    SetLook(mesh->properties, label, json);
    SetArea(*mesh, label);

    const auto layout = object.Add<CommonTextLayout>();
    layout->g_TextMesh = mesh;
    layout->g_eStyle = label.style;
    layout->g_nLanguageID = label.id;
    layout->m_bAutoInit_LanguageID = label.id != 0;
}

const bool registered = (RegisterShortForm("Label", AddLabel), true);

} // namespace
