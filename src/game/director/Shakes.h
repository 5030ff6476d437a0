#pragma once
#include "engine/AnimationCurve.h"
#include "game/director/BD_Effect.h"

class MovePosToAnchor;
enum class Faction : int;
enum class WeaponType : int;

/// How the camera shakes when these factions attack with these weapons.
struct BD_Shake_Data {
    struct Shake {
        DirectorTypes::AnimCurveType curveType;
        Vector2 strength, offset; // in world units; the offset is that of a character facing right
        float durationTime;
    };
    std::vector<Faction> faction;
    std::vector<WeaponType> weaponType; // ignored for monsters
    Shake weak, strong;

    static std::vector<BD_Shake_Data> Table();
};

/// Shakes the main camera, unless another effect is moving it.
class BD_Shake : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Play(eShakeType shakeType, AnimCurveType curveType, Vector2 strength, Vector2 offset, int facingDir,
              float durationTime, Action action = {});
    void Play(float durationTime);
    void Play(WeaponType weaponType, bool isSkill, int facingDir); // for the player's own attacks
    void Play(bool isVisible, int facingDir);                      // for a monster's attacks
    /// A less important shake can only replace the current one if it is stronger and that one is nearly over.
    bool CheckShakeIsAvailable(Vector2 newStrength, eShakeType nextShakeType) const;

private:
    void Play(eShakeType shakeType, const BD_Shake_Data::Shake& shake, int facingDir);
    void ResetValue() override;
    eShakeType curShakeType = eShakeType::NONE;
    Vector2 curStrength;
};

/// Moves an anchored part of the UI back and forth. It is always the part that was passed to Play first.
class BD_ShakeOffset : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    Vector2 shakingStrength{4, -4}; // pixels
    float shakingFrequency = 30;
    void Play(Ref<SceneObject> obj, float durationTime, Action action = {});

private:
    void Swing(float value) const;
    void ResetValue() override { Swing(0); }
    Ref<MovePosToAnchor> anchor;
    Vector3 originalOffset;
};

/// Makes the whole UI pulsate.
class BD_ShakeUI : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    float shakingStrength = 0.05f, shakingFrequency = 50;
    void Play(float durationTime, Action action = {});

private:
    void Swing(float value) const;
    void ResetValue() override { Swing(0); }
};

/// Shakes any object around its position.
class BD_ShakeObj : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    // the shaking becomes weaker towards the end
    void Play(Ref<SceneObject> target, AnimCurveType curveType, float durationTime, Action action = {});
    void Play(Ref<SceneObject> target, float strength, AnimationCurve curve, float durationTime, Action action = {});

private:
    void Shake(Ref<SceneObject> target, Steps steps, Action action);
    void Jolt(float amplitude) const;
    void ResetValue() override;
    Ref<SceneObject> targetTrans;
    Vector3 targetDefaultPos;
};
