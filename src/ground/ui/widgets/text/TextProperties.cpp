/*
 * Connects the properties of a text with the names under which they are read as fields. `font` and
 * `textShader` have no name here, so code has to set them. A new property can't be set through
 * fields until it gets a line in this list.
 */
#include "ground/ui/widgets/text/TextProperties.h"

#include "engine/Fields.h"
#include "engine/draw/Material.h"

void TextProperties::NameFields(Fields& f) {
    f("text", text);
    f("fontName", fontName);
    f("customFillMaterial", customFillMaterial);
    f("fontSize", fontSize);
    f("charSize", charSize);
    f("textAnchor", textAnchor);
    f("textAlignment", textAlignment);
    f("lineSpacing", lineSpacing);
    f("characterExtraSpacing", characterExtraSpacing);
    f("fontColorTop", fontColorTop);
    f("fontColorBottom", fontColorBottom);
    f("enableShadow", enableShadow);
    f("shadowColor", shadowColor);
    f("shadowDistance", shadowDistance);
    f("enableOutline", enableOutline);
    f("outlineColor", outlineColor);
    f("outLineWidth", outLineWidth);
    f("highQualityOutline", highQualityOutline);
    f("dontOverrideMaterials", dontOverrideMaterials);
    f("useKerning", useKerning);
    f("prose", prose);
}
