#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

class Kit2dSprite;

/// Stars that twinkle behind a window, one to each cell of the screen.
class StarField : public Component {
public:
    Ref<Kit2dSprite> starTemplate;
    AnimationCurve starProbability; // from a random number to a star's brightness
    AnimationCurve starAnimation;   // one twinkle
    float starAnimationTime = 1;    // its seconds

    void OnStart() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    struct Star {
        Ref<Kit2dSprite> sprite;
        float alpha, offset;
    };
    std::vector<Star> stars;
    float elapsedTime = 0;
};
