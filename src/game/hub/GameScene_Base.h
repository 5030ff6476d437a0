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

/// The base of the game's scenes. They override what they do differently: potions, portals, damage, and attack
/// messages, which are all sent through here. Code that calls these functions doesn't need to know the scene.
class GameScene_Base : public SceneRoot {
public:
    static Ref<GameScene_Base> Current(); // null during a change of scenes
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

    /// The hero's position in hundredths, followed by the direction, as used in attack messages.
    virtual std::shared_ptr<ByteArray> GetClientInfo(float posx, float posy, bool isFacingRight);
    /// The hero's position after an attack: whole hundredths, as floats, with y downwards.
    virtual std::shared_ptr<ByteArray> GetFinalPosInfo(Vector2 finalPosition);

    virtual int GetPotionLimit() { return 2147483647; }
    virtual bool AllowPotionRecharge() { return true; }
    virtual UsablePotionCountUI PotionDisplay() const; // an empty object if potions aren't limited
    virtual bool CanPlayerSocialMotion() const { return true; }

    // Leaving the scene.

    // leaves a dungeon or wedding hall; the player has already agreed
    virtual void Leave() {}
    virtual void LeaveThrough(const MAPEVENT& portal); // by default, enters the map behind the portal
    // lets auto play continue to the next part; false if there is something to fight, or no way to continue
    virtual bool MoveOn() { return false; }
    virtual void ExitPlayingMapEvent(); // called after the NPC who leads out of a dungeon has spoken

    // The stage.

    virtual void OnHouseBuilt(Ref<OrvaneOnline_StageBatcher> stageBatcher) {} // call once the house itself is built
    // the number shown on the stage; 0 if this isn't the tower
    virtual int TowerFloor() const { return 0; }
    virtual bool IsCropDungeon() const { return false; }
    // whether the stage is loaded, but the server hasn't started it yet
    virtual bool IsStageAwaited() const { return false; }
    virtual bool IsStageOver() const { return false; } // if true, hits are ignored
    virtual void OnBossFinaleEnd() {}

    // Player versus player.

    virtual int OthersHPRate() const { return 1000; } // factor for the HP of other players, in thousandths
    virtual void UserUserKill(int killerID, int victimID) {}
    virtual void UserMonsterKill(int killerID, const std::string& monsterName) {}

    // Monsters in the prologue, where the client runs the fights.

    virtual float GetMonsterSpawnPos(int monster_Key) const { return 0; }
    // returns false if this scene leaves the damage to the server, as all scenes except the prologue do
    virtual bool MonsterDoDamage(int monID, int mobid, int skillID) { return false; }
    // returns false in all scenes except the prologue, which handles the death itself
    virtual bool OnMonsterDie() { return false; }

    /// Returns the open window of that type, or opens one.
    Ref<OrvaneUIControl> CreateUI(const UIControlType* type);
};
