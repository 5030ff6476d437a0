/*
 * Gathers the screen-wide effects behind one singleton. Most effects are small nested structs with
 * a public member each, so callers reach them through the instance, as in bd_OnScreenAlert.Play.
 * Combat events come in through the Handle methods instead.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

class MonsterAI;
// An enum declared ahead needs its underlying type, and it must be the same as in the full
// definition.
enum class WeaponType : int;
struct AttackerPacketData;
struct VictimPacketData;

/// Directs the effects that take the whole screen.
class BattleDisplay : public SingletonGameObject<BattleDisplay> {
public:
    // Values count up from 0, so WARNING is 1 and HOTTIME is 14. A name put in the middle would
    // shift those after it.
    enum class eScreenAlertType : int {
        NONE, WARNING, DUNGEON_ENTER, DUNGEON_SUCCESS, DUNGEON_FAIL, RAID_BOSS, FEVER_TIME, BOSS_SKILL_USE,
        BOSS_SKILL_CANCEL_SUCCESS, DUNGEON_ENTER_TYPE0, DUNGEON_ENTER_TYPE1, DUNGEON_ENTER_TYPE2, DUNGEON_BOSS,
        EPIC_BOSS, HOTTIME,
    };
    struct BD_OnScreenAlert {
        eScreenAlertType playing = eScreenAlertType::NONE;
        float delayTime = 0; // before the next one
        void Play(eScreenAlertType alertType, std::function<void()> action = {}, bool fastResponse = false) {
            PENDING("screen alerts", static_cast<void>(playing = alertType));
        }
        // Clears the type but leaves delayTime as it was.
        void Reset() { playing = eScreenAlertType::NONE; }
    };
    BD_OnScreenAlert bd_OnScreenAlert;

    // RED is 0; the others have fixed numbers, so their order here doesn't matter.
    enum class eScreenPointerType : int { RED, QUEST_POINTER = 545, QUEST_ICON = 546, RAID_POINTER = 547, RAID_ICON = 548 };
    enum class ePointerAnimation : int { NONE, BLINK, TWEEN_SCALE };
    struct BD_OffScreenPointer {
        void Play(eScreenPointerType spriteType, ePointerAnimation animType, Ref<SceneObject> target, Vector3 offset,
                  std::function<bool()> destroyOn, bool putOnInputUI, bool updateRot, float posMargin) {
            PENDING("pointers at the screen's edge");
        }
    } bd_OffScreenPointer;
    void StartDungeonBossAppearDisplay(Ref<MonsterAI> boss, std::function<void()> callback) {
        PENDING("a boss's entrance", callback());
    }
    void StartDungeonBossDeathDisplay(int attackerID, int victimID, float durationTime) { PENDING("a boss's end"); }
    // The overload is chosen by the arguments: two for a monster's skill, three with a WeaponType
    // first for a weapon attack.
    void HandleOnAttack(bool isVisible, int facingDir) { PENDING("shaking for a monster's skill"); }

    // Fade and flash share this type but are separate objects, so each is played and reset by
    // itself.
    struct Overlay {
        void Play(float seconds, float fromAlpha, float toAlpha, float depth) { PENDING("fades and flashes"); }
        void Reset() {}
    } bd_Fade, bd_Flash;
    struct Shake {
        void Play(Ref<SceneObject> target, float seconds) { PENDING("shaking"); }
    } bd_Shake;

    struct BD_VibratorService {
        void Play(const std::vector<float>& pattern) { PENDING("vibration"); }
    } bd_VibratorService;
    struct MainCameraData {
        static void ActivateBlurFX(bool on) { PENDING("the camera's blur"); }
    };
    // The member below has the same name as the struct above. Before "::" the name means the
    // struct with its static method; after "." or "->" it means this member. Renaming one of them
    // leaves the other's callers as they are.
    struct CameraData {
        void ActivateBlurFX(bool on) { PENDING("the camera's blur"); }
    } MainCameraData;
    struct BD_ChangeMapColor {
        void Reset() { PENDING("tinting the map"); }
    } bd_ChangeMapColor;
    void HandlePlayerSkillStart(float skillAnimationLength) { PENDING("directing skills"); }
    void HandleOnAttack(WeaponType weaponType, bool isSkill, int facingDir) { PENDING("shaking with an attack"); }
    // Defined in the source file because it reads the packets, which are only declared here.
    void HandleOnHit(const AttackerPacketData& attacker, const VictimPacketData& victim);
};
