#pragma once

#include "game/monster/MonsterSpawn.h"

enum class eAiControlType : int { CLIENT, SERVER };
enum class eAiGradeType : int { NORMAL, BOSS, EPIC_BOSS };

/// Who controls the monster's fights. That also decides who is told about its targets, casts and attacks.
enum class eI_BroadCastType : int {
    NONE,
    CLIENT,   // the client of the monster's target, which tells the other clients
    LOCAL,    // only this client; the monster attacks on sight
    SERVER,   // the server, which also controls its movement
    TUTORIAL, // only this client, for the prologue; the monster never attacks first
    HYBRID,   // the server, but the monster patrols and finds targets as with CLIENT
};
// When the monster respawns. NONE: never; DEFAULT: after the time in its row; WAIT_SIGNAL: when the server says so.
enum class eI_RespawnType : int { NONE, DEFAULT, WAIT_SIGNAL };
/// When the monster's death counts as the hero's kill.
enum class eI_AddKillCount : int { NONE, DEFAULT, TUTORIAL, USE_RANK, USE_PLAYER_MINE, LOCAL_REMOVESPAWN };
enum class eI_OnDeadAnimEnd : int { DEFAULT, DESTROY, LOCAL_DESTROY };
enum class eI_SpawnCameraEffect : int { NONE, DUNGEON_BOSS };
// How the monster appears. NONE: at full size; FIELD_RAID: it grows.
enum class eI_ScaleControlEffect : int { NONE, FIELD_RAID };
enum class eI_deadCameraEffect : int { NONE, DUNGEON_BOSS };
// When the monster is grey. NONE: never; DEFAULT: while it rests; LOCK: also while others fight it.
enum class eI_ChangeColor : int { NONE, DEFAULT, LOCK };
enum class BossSounds : int { None, Field, Dungeon };

/// All differences between the monster types. The .cpp has a row for each type.
struct MonsterCreateDataValues {
    eAiControlType controlType{}; // who controls the monster when it is created
    eAiGradeType gradeType{};
    eI_BroadCastType broadCastType{};
    eI_RespawnType respawnType{};
    eI_AddKillCount addKillCount{};
    eI_OnDeadAnimEnd onDeadAnimEnd{};
    eI_ChangeColor changeColor{};
    BossSounds bossSounds{};
    eI_ScaleControlEffect scaleControlEffect{};
    eI_SpawnCameraEffect spawnCameraEffect{};
    eI_deadCameraEffect deadCameraEffect{};

    static MonsterCreateDataValues Of(MonsterAIType type, bool isEpic);

    /// Whether the server sends the damage of the monster's attacks without a request.
    bool ServerFights() const {
        return broadCastType == eI_BroadCastType::SERVER || broadCastType == eI_BroadCastType::HYBRID;
    }
};
