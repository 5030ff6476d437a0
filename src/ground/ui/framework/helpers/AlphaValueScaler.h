#pragma once
#include "engine/Component.h"

#include <vector>

class CustomTextMesh;
class Kit2dSprite;

/// Fades all texts and sprites below it together. Sprites lose their tint.
class AlphaValueScaler : public Component {
public:
    float Value() const { return value; }
    void SetValue(float alpha) { SetAlphaValue(value = alpha); }
    void SetAlphaValue(float alpha);
    void UpdateReferences(); // takes those that are active now

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    float value = 1;
    std::vector<Ref<CustomTextMesh>> texts;
    std::vector<Ref<Kit2dSprite>> slicedSprites;
};
