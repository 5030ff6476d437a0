#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

#include <functional>

/// Gives an effect of a window a lifetime, a path, a pulse and fades. Each runs only if its switch is on. The waits
/// are real seconds, the motions game time.
class OrvaneUIEffect : public Component {
public:
    using Action = std::function<void()>;
    bool isAutoPlay = false;
    void Play(); // all of them

    bool isLifeTime = false;
    float lifeTime = 0;
    Action OnLiftTimeAction; // before the object is destroyed
    void SetLifeTime();

    bool curAnim = false;
    float curAnimActiveTime = 1;
    Vector3 curAnimStartPos, curAnimDestPos;
    AnimationCurve curAnimX, curAnimY, curAnimZ; // the part of the way
    Action OnCurAnimAction;
    void SetCurveAnimation();

    bool scaleAnim = false, isScaleAnimLoop = false; // a loop swings out and back
    float scaleAnimActiveTime = 1, scaleSpeed = 1;
    AnimationCurve scaleAnimX, scaleAnimY, scaleAnimZ; // times the speed, added to the scale
    void SetScaleAnimation();

    bool fadeIn = false, fadeOut = false; // the second ends with the lifetime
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
    float fadeCurrentTime = 0; // of both fades
};
