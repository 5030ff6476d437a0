#pragma once
#include "engine/Component.h"

#include <vector>

class CustomTextMesh;
class Kit2dSprite;

/// Sets the opacity of all texts and sprites below its object together. Sprites lose their tint.
class AlphaValueScaler : public Component {
public:
    float Value() const { return value; }
    void SetValue(float alpha) { SetAlphaValue(value = alpha); }
    void SetAlphaValue(float alpha);
    void UpdateReferences(); // uses the texts and sprites that are active now

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    float value = 1;
    std::vector<Ref<CustomTextMesh>> texts;
    std::vector<Ref<Kit2dSprite>> slicedSprites;
};
