#pragma once
#include "engine/Signal.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

class CustomTextMesh;
class Kit2dClippedSprite;

/// A window's gauge: a clipped sprite, a scaled object or a sliced sprite, the first of them that it has.
///     "CustomUIProgressBar": {"slicedSpriteBar": "Fill", "tMesh": "Percent"}
class CustomUIProgressBar : public Component {
public:
    Ref<Kit2dClippedSprite> clippedSpriteBar;
    Ref<SceneObject> scalableBar;
    Ref<Kit2dSlicedSprite> slicedSpriteBar; // as the template has it, it is full
    Ref<Kit2dTiledSprite> patternTile;      // between the sliced sprite's caps
    Ref<CustomTextMesh> tMesh;              // the percentage
    std::vector<float> m_fPointValue;       // from where on each marker shows
    std::vector<Ref<SceneObject>> m_btnPointList;
    std::vector<Ref<CustomTextMesh>> countTextList;
    bool isScalableBarReverse = false;
    Signal<> OnProgressComplete; // the value has become 1

    float Value() const { return percent; }
    void SetValue(float value); // from 0 to 1
    /// Glides there in `fSpeed` seconds of game time, in place of the running glide.
    void SetValueWithAnimation(float fTargetValue, float fSpeed);
    void SetPoint(); // shows the markers that the value has reached
    void Init();     // numbers the labels

    void NameFields(Fields& f) override;

private:
    void ShowSliced();
    Routine FadeAnimation(float fTargetValue, float fTime);
    float percent = 0;
    bool isProgressComplete = false;
    Vector2 emptySlicedSpriteDimensions, fullSlicedSpriteDimensions;
};

/// A bar with a second gauge that shows a value to come.
class SimulatableProgressBar : public MyUIProgressBar {
public:
    Ref<Kit2dSlicedSprite> simulateGaugeSprite;

    void SetValue(float newValue) override; // the second gauge falls back to it
    float SimulateValue() const { return simulateValue; }
    void SetSimulateValue(float newValue);
    void NameFields(Fields& f) override;

private:
    float simulateValue = 0;
};
