#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

class Kit2dSprite;

/// Twinkling stars behind a window, one in each cell of a grid.
class StarField : public Component {
public:
    Ref<Kit2dSprite> starTemplate;
    AnimationCurve starProbability; // maps a random number to a star's brightness
    AnimationCurve starAnimation;   // brightness during one twinkle
    float starAnimationTime = 1;    // seconds per twinkle

    void OnStart() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void Fill();

    struct Star {
        Ref<Kit2dSprite> sprite;
        float alpha, offset;
    };
    std::vector<Star> stars;
    float elapsedTime = 0;
};
