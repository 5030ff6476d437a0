#pragma once
#include "game/director/BD_Effect.h"

#include <array>
#include <vector>

class CustomTextMesh;
class Kit2dSprite;

/// The banner over the field. There is one layout, and a recipe for each kind of alert. While an alert is shown,
/// BattleDisplay counts it as a camera effect.
class BD_OnScreenAlert : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;

    /// Shows the alert for 7 seconds (hot time: 2.5), or 1.7 with fastResponse; a dungeon floor's banner stays until
    /// Stop, at most 99 seconds. `action` isn't called for success banners in a tutorial. It isn't called either if a
    /// raid boss appears during a floor's banner, which only removes that banner.
    void Play(eScreenAlertType alertType, Action action = {}, bool fastResponse = false);
    void Stop(); // fades out a dungeon floor's banner
    eScreenAlertType Playing() const { return playing; }

    bool isVisible() const { return _visible; }
    void SetIsVisible(bool visible); // while false, alerts run invisibly

    enum Part { Text, Text2, TextBG, TextBG2, TextBG3a, TextBG3b, TextBG4, Window, Title, Desc, PartCount };
    struct Recipe;

private:
    Routine Show(eScreenAlertType alertType, bool fastResponse);
    Routine FadeOut();
    bool Setup(const Recipe& recipe); // false if parts of the layout are missing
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
