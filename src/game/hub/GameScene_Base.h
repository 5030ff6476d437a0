#pragma once
#include "ground/ui/scenes/SceneRoot.h"

class ByteArray;
class DamageProcessor;
class OrvaneOnline_StageBatcher;
class OrvaneUIControl;
struct CheckHitData;
struct MAPEVENT;
struct UIControlType;
struct UsablePotionCountUI;

/// What each of the game's scenes carries. They override what goes differently in them: potions, portals, the damage of
/// hits, and the attack messages, which all leave through here. So whoever asks needs to know none of them.
class GameScene_Base : public SceneRoot {
public:
    static Ref<GameScene_Base> Current(); // absent while one makes way for the next
    GameScene_Base();

    std::shared_ptr<DamageProcessor> damageProcessor;
    Ref<SceneObject> RootUI, RootScene, BaseScene;

    void OnWake() override;

    virtual void ApplyDamage(CheckHitData& data);
    virtual void SendChargeDot(int attackIndex, Vector3 position, int attackDirection);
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
    virtual UsablePotionCountUI PotionDisplay() const; // empty where they aren't limited
    virtual bool CanPlayerSocialMotion() const { return true; }

    // The ways on.

    virtual void Leave() {}                            // a dungeon or the wedding hall: the player has agreed
    virtual void LeaveThrough(const MAPEVENT& portal); // by default to the map behind it
    virtual bool MoveOn() { return false; }            // auto play's; false: there is something to fight, or no way
    virtual void ExitPlayingMapEvent();                // who leads out of a dungeon has spoken

    // Its stage.

    virtual void OnHouseBuilt(Ref<OrvaneOnline_StageBatcher> stageBatcher) {} // now what is in it
    virtual int TowerFloor() const { return 0; }                              // that its digits show; 0 without any
    virtual bool IsCropDungeon() const { return false; }
    virtual bool IsStageAwaited() const { return false; } // it is there, but the server hasn't let it begin
    virtual bool IsStageOver() const { return false; }    // hits that land now are late
    virtual void OnBossFinaleEnd() {}

    // The fights of players.

    virtual int OthersHPRate() const { return 1000; } // thousandths
    virtual void UserUserKill(int killerID, int victimID) {}
    virtual void UserMonsterKill(int killerID, const std::string& monsterName) {}

    // The monsters of the prologue, whose fights no server knows.

    virtual float GetMonsterSpawnPos(int monster_Key) const { return 0; }
    virtual bool MonsterDoDamage(int monID, int mobid, int skillID) { return false; } // this isn't the prologue
    virtual bool OnMonsterDie() { return false; }                                     // the same

    /// The open window of a type; opens one if there is none.
    Ref<OrvaneUIControl> CreateUI(const UIControlType* type);
};
