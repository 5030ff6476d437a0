#pragma once
#include "ground/ui/scenes/SceneRoot.h"

class ByteArray;
class DamageProcessor;
class OrvaneUIControl;
struct CheckHitData;
struct UIControlType;

/// What each of the game's scenes carries. They override what goes differently in them: potions, the damage of hits,
/// and the attack messages, which all leave through here.
class GameScene_Base : public SceneRoot {
public:
    static Ref<GameScene_Base> Current(); // absent while one makes way for the next
    GameScene_Base();

    std::shared_ptr<DamageProcessor> damageProcessor;
    Ref<SceneObject> RootUI, RootScene, BaseScene;

    void OnWake() override;

    virtual void ApplyDamage(CheckHitData& data);
    virtual void SendChargeDot(int attackIndex, int attackDirection);
    virtual void SendChargeStart();
    virtual void SendChargeStop();
    virtual void SendNonDamage(int playerCID, int attackingDirection, int atkType, int atkID, int skillID) {}
    virtual void SendCastSkillAttack(int skillID, int petNum, Vector3 position, int facingDirection,
                                     Vector2 finalPosition);
    virtual void SendJobCastSkillAttack(int skillID, int nNum, Vector3 position, int facingDirection,
                                        Vector2 finalPosition);
    virtual void SendChargeCastSkillAttack(int skillID, Vector3 position, int facingDirection, Vector2 finalPosition);

    /// Where the player stands and looks, as attack messages carry it: whole hundredths, then the direction.
    virtual std::shared_ptr<ByteArray> GetClientInfo(float posx, float posy, bool isFacingRight);
    /// Where an attack takes the player: whole hundredths as floats, y downwards.
    virtual std::shared_ptr<ByteArray> GetFinalPosInfo(Vector2 finalPosition);

    virtual int GetPotionLimit() { return 2147483647; }
    virtual bool AllowPotionRecharge() { return true; }

    /// The open window of a type; opens one if there is none.
    Ref<OrvaneUIControl> CreateUI(const UIControlType* type);
};
