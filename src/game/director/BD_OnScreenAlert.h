#pragma once
#include "game/director/BD_Effect.h"

#include <array>
#include <vector>

class CustomTextMesh;
class Kit2dSprite;

/// The banner over the field: one layout, and a recipe for each kind of alert. While one runs it counts as a camera
/// display.
class BD_OnScreenAlert : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;

    /// It lasts 7 seconds, or 1.7 with fastResponse; a floor's banner stays until Stop. A raid boss's only stops a
    /// floor's banner, if one shows, and a tutorial has no banners of success: their callbacks aren't called.
    void Play(eScreenAlertType alertType, Action action = {}, bool fastResponse = false);
    void Stop(); // fades a floor's banner out
    eScreenAlertType Playing() const { return playing; }

    bool isVisible() const { return _visible; }
    void SetIsVisible(bool visible); // else alerts run unseen

    enum Part { Text, Text2, TextBG, TextBG2, TextBG3a, TextBG3b, TextBG4, Window, Title, Desc, PartCount };
    struct Recipe;

private:
    Routine Show(eScreenAlertType alertType, bool fastResponse);
    Routine FadeOut();
    bool Setup(const Recipe& recipe); // false without a whole layout
    void ResetValue() override;

    void Animate(Routine routine);
    void StopAnimations();
    Routine FadeRoutine(Part part, int count, bool endFade);
    Routine Fade(Part part, float to);
    Routine MoveRoutine(Part part, float centerWaitTime, Vector2 from, Vector2 to);
    void SetAlpha(Part part, float alpha);
    void Place(Part part, Vector2 at) const;
    float PastButton() const;
    Kit2dSprite& SpriteOf(Part part) const;
    CustomTextMesh& TextOf(Part part) const;

    Ref<SceneObject> alertMain;
    std::array<Ref<SceneObject>, PartCount> parts;
    std::array<float, PartCount> alphas{};
    std::vector<Routine> animations;
    eScreenAlertType playing = eScreenAlertType::NONE;
    bool counted = false, checkOverlap = false, _visible = true, subscribed = false, isLoading = false;
};
