#pragma once
#include "game/director/BD_Effect.h"

#include <string>
#include <vector>

class Kit2dSpriteFromTexture;
class ScreenFilter;

/// An effect with a filter in front of each camera.
class BD_Filters : public BD_Effect {
public:
    static constexpr float mainDefaultZAxis = -5, uiDefaultZAxis = -690;
    BD_Filters(BattleDisplay& director, eBD_EffectType effectType, Color tint)
        : BD_Effect(director, effectType), tint(tint) {}
    void Init() override;
    void ChangeBundle(); // makes the filters anew, from the downloaded template
    Ref<ScreenFilter> FilterOf(eOrvaneCameraType type) const;

protected:
    void ResetValue() override;
    void Make(Ref<ScreenFilter>& filter, eOrvaneCameraType type, float zAxis);
    Ref<ScreenFilter> mainSprite, uiSprite;
    const Color tint;

private:
    std::vector<Ref<ScreenFilter>> filters;
    bool changeBundle = false;
};

/// A fade or a flash: the picture takes the tint as strongly as the curve says, and is clear again afterwards.
class BD_Tint : public BD_Filters {
public:
    using BD_Filters::BD_Filters;
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, Action action = {});
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, float zAxis,
              Action action = {});
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, float minAlpha,
              float maxAlpha, Action action = {});
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, float minAlpha,
              float maxAlpha, float zAxis, Action action = {});
};
using BD_FadeEffect = BD_Tint;
using BD_FlashEffect = BD_Tint;

/// A black plate behind the characters, for a span of game time.
class BD_BlackBG : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;
    void Play(float durationTime, Action action = {});

private:
    void ResetValue() override;
    Ref<SceneObject> blackBG;
};

/// Tints the map for a span of game time.
class BD_ChangeMapColor : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Play(float durationTime, Color targetColor, Action action = {});

private:
    void ResetValue() override;
};

/// Shows a picture of the cut-in bundles as strongly as the curve says.
class BD_ImagePopUp : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;
    void Play(std::string textureName, AnimCurveType curveType, float durationTime, Action action = {});

private:
    void Show(const std::string& textureName) const;
    void ResetValue() override;
    Ref<Kit2dSpriteFromTexture> bd_texture;
};
