#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

#include <functional>

/// Gives an effect in a window a lifetime, a movement, a scale animation and fades. Each must be switched on. Delays
/// are in real time, animations in game time.
class OrvaneUIEffect : public Component {
public:
    using Action = std::function<void()>;
    bool isAutoPlay = false;
    void Play(); // starts all parts that are switched on

    bool isLifeTime = false;
    float lifeTime = 0;
    Action OnLiftTimeAction; // called before the object is destroyed
    void SetLifeTime();

    bool curAnim = false;
    float curAnimActiveTime = 1;
    Vector3 curAnimStartPos, curAnimDestPos;
    AnimationCurve curAnimX, curAnimY, curAnimZ; // progress along the path, for each axis
    Action OnCurAnimAction;
    void SetCurveAnimation();

    bool scaleAnim = false, isScaleAnimLoop = false; // with isScaleAnimLoop, the scale changes and returns, repeatedly
    float scaleAnimActiveTime = 1, scaleSpeed = 1;
    AnimationCurve scaleAnimX, scaleAnimY, scaleAnimZ; // multiplied by scaleSpeed and added to the scale
    void SetScaleAnimation();

    bool fadeIn = false, fadeOut = false; // fadeOut is complete when the lifetime ends
    float fadeInActiveTime = 0, fadeOutActiveTime = 0;
    Action OnFadeInAction, OnFadeOutAction;
    void SetFadeIn();
    void SetFadeOut();
    void SetSpriteAlpha(float alpha);

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void Run(Routine routine);
    Routine Live();
    Routine Travel();
    Routine Pulse();
    Routine Fade(bool in);
    float fadeCurrentTime = 0; // elapsed time of the current fade
};
