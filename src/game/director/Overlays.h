#pragma once
#include "game/director/BD_Effect.h"

#include <string>
#include <vector>

class Kit2dSpriteFromTexture;
class ScreenFilter;

/// An effect with a colour filter in front of each camera.
class BD_Filters : public BD_Effect {
public:
    static constexpr float mainDefaultZAxis = -5, uiDefaultZAxis = -690;
    BD_Filters(BattleDisplay& director, eBD_EffectType effectType, Color tint)
        : BD_Effect(director, effectType), tint(tint) {}
    void Init() override;
    void ChangeBundle(); // recreates the filters from the downloaded template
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

/// A fade or a flash: the curve sets how strong the tint is. Afterwards the screen is clear again.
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

/// Shows a black background behind the characters, for a duration in game time.
class BD_BlackBG : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;
    void Play(float durationTime, Action action = {});

private:
    void ResetValue() override;
    Ref<SceneObject> blackBG;
};

/// Tints the map, for a duration in game time.
class BD_ChangeMapColor : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Play(float durationTime, Color targetColor, Action action = {});

private:
    void ResetValue() override;
};

/// Shows a picture from the cut-in bundles; the curve sets its opacity.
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
