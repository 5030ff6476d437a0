#include "ground/ui/framework/helpers/AlphaValueScaler.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(AlphaValueScaler);

void AlphaValueScaler::NameFields(Fields& f) { f("value", value); }

void AlphaValueScaler::OnStart() {
    UpdateReferences();
    SetAlphaValue(value);
}

void AlphaValueScaler::UpdateReferences() {
    texts = Object().GetAllInChildren<CustomTextMesh>();
    slicedSprites = Object().GetAllInChildren<Kit2dSprite>();
}

void AlphaValueScaler::SetAlphaValue(float alpha) {
    for (const auto& text : texts)
        if (text) text->ForceAlpha(alpha);
    for (const auto& sprite : slicedSprites)
        if (sprite) sprite->SetColor({1, 1, 1, alpha});
}
