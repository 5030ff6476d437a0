#pragma once

#include "game/monster/MonsterSpawn.h"

enum class eAiControlType : int { CLIENT, SERVER };
enum class eAiGradeType : int { NORMAL, BOSS, EPIC_BOSS };

/// Who decides its fights, and so whom it tells of its targets, casts and blows.
enum class eI_BroadCastType : int {
    NONE,
    CLIENT,   // the client of its target, which tells the room
    LOCAL,    // this client alone; it attacks on sight
    SERVER,   // it has no patrol of its own either
    TUTORIAL, // the prologue; it never attacks first
    HYBRID,   // the server, but it patrols and finds its target as CLIENT does
};
enum class eI_RespawnType : int { NONE, DEFAULT, WAIT_SIGNAL }; // never, after its row's time, at the server's word
/// When its death counts as a kill of ours.
enum class eI_AddKillCount : int { NONE, DEFAULT, TUTORIAL, USE_RANK, USE_PLAYER_MINE, LOCAL_REMOVESPAWN };
enum class eI_OnDeadAnimEnd : int { DEFAULT, DESTROY, LOCAL_DESTROY };
enum class eI_SpawnCameraEffect : int { NONE, DUNGEON_BOSS };
enum class eI_ScaleControlEffect : int { NONE, FIELD_RAID }; // it has its size at once, or grows
enum class eI_deadCameraEffect : int { NONE, DUNGEON_BOSS };
enum class eI_ChangeColor : int { NONE, DEFAULT, LOCK }; // grey never, while it rests, also while a stranger has it
enum class BossSounds : int { None, Field, Dungeon };

/// All that differs between the types of monster. Their rows are in the .cpp.
struct MonsterCreateDataValues {
    eAiControlType controlType{}; // at first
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

    /// The server sends the damage of its attacks unasked.
    bool ServerFights() const {
        return broadCastType == eI_BroadCastType::SERVER || broadCastType == eI_BroadCastType::HYBRID;
    }
};
