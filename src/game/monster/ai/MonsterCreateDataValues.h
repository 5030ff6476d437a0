#pragma once

#include "game/monster/MonsterSpawn.h"

enum class eAiControlType : int { CLIENT, SERVER };
enum class eAiGradeType : int { NORMAL, BOSS, EPIC_BOSS };

/// Who controls its fights. That also decides who is told about its targets, casts and attacks.
enum class eI_BroadCastType : int {
    NONE,
    CLIENT,   // its target's client, which tells the other clients
    LOCAL,    // only this client; attacks on sight
    SERVER,   // the server, also its movement
    TUTORIAL, // for the prologue; never attacks first
    HYBRID,   // the server, but it patrols and finds targets like CLIENT
};
enum class eI_RespawnType : int { NONE, DEFAULT, WAIT_SIGNAL }; // never; after its row's time; when the server says so
/// When its death counts as the hero's kill.
enum class eI_AddKillCount : int { NONE, DEFAULT, TUTORIAL, USE_RANK, USE_PLAYER_MINE, LOCAL_REMOVESPAWN };
enum class eI_OnDeadAnimEnd : int { DEFAULT, DESTROY, LOCAL_DESTROY };
enum class eI_SpawnCameraEffect : int { NONE, DUNGEON_BOSS };
enum class eI_ScaleControlEffect : int { NONE, FIELD_RAID }; // spawns at full size, or grows
enum class eI_deadCameraEffect : int { NONE, DUNGEON_BOSS };
enum class eI_ChangeColor : int { NONE, DEFAULT, LOCK }; // grey never; while resting; also while others fight it
enum class BossSounds : int { None, Field, Dungeon };

/// All differences between the monster types. The .cpp has a row for each type.
struct MonsterCreateDataValues {
    eAiControlType controlType{}; // initial value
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

    /// Whether the server sends the damage of its attacks without being asked.
    bool ServerFights() const {
        return broadCastType == eI_BroadCastType::SERVER || broadCastType == eI_BroadCastType::HYBRID;
    }
};
