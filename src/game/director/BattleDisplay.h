#pragma once
#include "engine/Signal.h"
#include "game/director/BD_OnScreenAlert.h"
#include "game/director/CameraData.h"
#include "game/director/CameraEffects.h"
#include "game/director/Highlights.h"
#include "game/director/Pointers.h"
#include "game/director/Shakes.h"
#include "game/director/TimeEffects.h"
#include "ground/core/Singleton.h"

class MonsterAI;
struct AttackerPacketData;
struct VictimPacketData;

/// Runs the full-screen effects. Report what happened, or play an effect directly:
///     BattleDisplay::Instance()->bd_OnScreenAlert.Play(BattleDisplay::eScreenAlertType::WARNING);
/// A map change doesn't reset them: the code that starts an effect must make sure that it ends.
class BattleDisplay : public SingletonGameObject<BattleDisplay>, public DirectorTypes {
    using Kind = eBD_EffectType;

public:
    BD_OnScreenAlert bd_OnScreenAlert{*this, Kind::ONSCREEN_ALERT};
    BD_CameraTransform bd_CameraTransform{*this, Kind::CAMERA_TRANSFORM};
    BD_CameraZoom bd_CameraZoom{*this, Kind::CAMERA_ZOOM};
    BD_CameraMove bd_CameraMove{*this, Kind::CAMERA_MOVE};
    BD_CameraRotate bd_CameraRotate{*this, Kind::CAMERA_ROTATE};
    BD_ChangeMapColor bd_ChangeMapColor{*this, Kind::CHANGE_MAP_COLOR};
    BD_FadeEffect bd_FadeEffect{*this, Kind::FADE, {0, 0, 0, 0}};
    BD_FlashEffect bd_FlashEffect{*this, Kind::FLASH, {1, 1, 1, 0}};
    BD_Shake bd_Shake{*this, Kind::SHAKE};
    BD_ShakeOffset bd_ShakeOffset_Stats{*this, Kind::SHAKE_OFFSET};
    BD_ShakeUI bd_ShakeUI{*this, Kind::SHAKE_UI};
    BD_ShakeObj bd_ShakeObj{*this, Kind::SHAKE_OBJ};
    BD_BlackBG bd_BlackBG{*this, Kind::BALCK_BG};
    BD_ControlTimeScale bd_ControlTimeScale{*this, Kind::CONTROL_TIME_SCALE};
    BD_ImagePopUp bd_ImagePopUp{*this, Kind::IMAGE_POPUP};
    BD_OnScreenPointer bd_OnScreenPointer{*this, Kind::ONSCREEN_POINTER};
    BD_OffScreenPointer bd_OffScreenPointer{*this, Kind::OFFSCREEN_POINTER};
    BD_Highlight3D bd_highlight3D{*this, Kind::HIGHLIGHT_3D};
    BD_Highlight2D bd_highlight2D{*this, Kind::HIGHLIGHT_2D};
    BD_VibratorService bd_VibratorService{*this, Kind::VIBRATOR_SERVICE};
    std::vector<BD_Shake_Data> bd_Shake_Data = BD_Shake_Data::Table();

    /// Resets the cameras and all effects except the highlights, the offset shake and the vibration.
    void Reset();

    // Fights.
    void HandleOnAttack(WeaponType weaponType, bool isSkill, int facingDir); // for the player's own attacks
    void HandleOnAttack(bool isVisible, int facingDir);                      // for a monster's attacks
    void HandlePlayerSkillStart(float skillAnimationLength);
    void ZoomOnHit(float dt); // zooms in suddenly, then back within dt

    // Hits (game/field/fight/HitSparks.cpp).
    void HandleOnHit(const AttackerPacketData& attacker, const VictimPacketData& victim);
    struct HitPlace {
        Vector3 hitPos, hitRot;
    };
    static HitPlace Get_HitEffect_Transform(const AttackerPacketData& attacker, const VictimPacketData& victim);

    // Dungeons (game/monster/display/DungeonDisplays.cpp).
    void StartDungeonBossAppearDisplay(Ref<MonsterAI> bossAI, Action action);
    void StartDungeonBossDeathDisplay(int attackerID, int victimID, float durationTime);
    /// Waits until a boss's death scene has finished. Characters can't move until FinishLocalDungeonClearDisplay().
    void StartLocalDungeonClearDisplay(float durationTime, Action action);
    void FinishLocalDungeonClearDisplay();

    /// The number of effects that other code should wait for: alerts, and a boss's death scene.
    int isDoingCameraEffect() const { return m_isDoingCameraEffect; }
    void SetIsDoingCameraEffect(int value);
    Signal<> onEffectEnd; // raised when isDoingCameraEffect is set to 0

    // Members used by the effects.
    MainCameraData mainCam;
    UICameraData uiCam;
    Ref<Kit2dCamera> mainUICamera() const { return uiCam.camera; }
    const OrvaneCameraData& CameraOf(eOrvaneCameraType type) const;
    static int LayerOf(eOrvaneCameraType type);
    static const AnimationCurve linearCurve, exponentialCurve, logarithmicCurve, triangularCurve,
        invertedTriangularCurve, gaussianCurve, invertedGaussianCurve, positiveSkew, negativeSkew;
    static float GetAnimCurveByType(AnimCurveType type, float value, float frequency = 50);
    /// Creates a tint in front of that camera. The caller owns it.
    Ref<ScreenFilter> GetCommonFilter(eOrvaneCameraType camType, float zAxis, Color c, bool isBundle);

    void OnWake() override;

private:
    void onEndAssetBundles();
    Routine BossAppears(Ref<MonsterAI> boss, Action action);
    Routine CloseUp(Ref<MonsterAI> boss);
    Routine BossDies(Vector3 attacker, Vector3 victim, Vector3 own, float durationTime);

    struct Appear_CameraEffect {
        float zoomInOutValue, stepTime;
    };
    static constexpr Appear_CameraEffect appearCameraEffect{1.7f, 3};
    struct LocalDungeonClearZoom {
        float time;
        Action action;
    };
    std::optional<LocalDungeonClearZoom> localDungeonZoom; // waiting for a boss's death scene to finish
    Ref<SceneObject> commonFilter;
    int m_isDoingCameraEffect = 0;
    int zoomStep = -1; // 0: zooming in, 1: zooming back
};
