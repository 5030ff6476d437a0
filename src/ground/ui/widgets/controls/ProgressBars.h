#pragma once
#include "engine/Signal.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

class CustomTextMesh;
class Kit2dClippedSprite;

/// A progress bar for windows. It uses the first of these that is set: a clipped sprite, a scaled object, or a sliced
/// sprite.
///     "CustomUIProgressBar": {"slicedSpriteBar": "Fill", "tMesh": "Percent"}
class CustomUIProgressBar : public Component {
public:
    Ref<Kit2dClippedSprite> clippedSpriteBar;
    Ref<SceneObject> scalableBar;
    Ref<Kit2dSlicedSprite> slicedSpriteBar; // full size in the template
    Ref<Kit2dTiledSprite> patternTile;      // between the ends of the sliced sprite
    Ref<CustomTextMesh> tMesh;              // shows the percentage
    std::vector<float> m_fPointValue;       // the value from which each marker is visible
    std::vector<Ref<SceneObject>> m_btnPointList;
    std::vector<Ref<CustomTextMesh>> countTextList;
    bool isScalableBarReverse = false;
    Signal<> OnProgressComplete; // raised when the value reaches 1

    float Value() const { return percent; }
    void SetValue(float value); // 0 to 1
    /// Moves the bar to this value in `fSpeed` seconds of game time. Replaces an earlier animation.
    void SetValueWithAnimation(float fTargetValue, float fSpeed);
    void SetPoint(); // shows the markers up to the current value
    void Init();     // numbers the labels

    void NameFields(Fields& f) override;

private:
    void ShowSliced();
    Routine FadeAnimation(float fTargetValue, float fTime);
    float percent = 0;
    bool isProgressComplete = false;
    Vector2 emptySlicedSpriteDimensions, fullSlicedSpriteDimensions;
};

/// A progress bar with a second bar that shows a future value.
class SimulatableProgressBar : public MyUIProgressBar {
public:
    Ref<Kit2dSlicedSprite> simulateGaugeSprite;

    void SetValue(float newValue) override; // also resets the second bar to this value
    float SimulateValue() const { return simulateValue; }
    void SetSimulateValue(float newValue);
    void NameFields(Fields& f) override;

private:
    float simulateValue = 0;
};
