// The server's data about a map's monsters when the hero enters, and the monsters' new targets when a player leaves.
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/Channel.h"
#include "game/hub/FightResults.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"

void MonsterSpawnManager::SetMonsterSyncData(const GSArray& monsters, eMonsterSyncDataType kind) {
    ForgetMonsterSyncData();
    if (kind == eMonsterSyncDataType::Pvp) SyncMonsters(monsters, kind);
    if (kind == eMonsterSyncDataType::Field) processSyncData = [=, this] { SyncMonsters(monsters, kind); };
}

void MonsterSpawnManager::SyncMonsters(const GSArray& monsters, eMonsterSyncDataType kind) {
    for (const GSDataWrapper& each : monsters) try {
            SyncMonster(*each.GetGSObject(), kind);
        } catch (...) { // log the error, and continue with the other monsters
            PlatformLog::CurrentException("the server's monsters");
        }
}

static std::optional<SpawnType> SpawnTypeOf(uint8_t code, eMonsterSyncDataType kind) {
    switch (code) {
    case 1: return SpawnType::AI_EPIC_BOSS;
    case 2: return SpawnType::AI_RARE_BOSS;
    case 3: return kind == eMonsterSyncDataType::Pvp ? SpawnType::AI_PVP_SPAWN : SpawnType::AI_FIELD_SPAWN;
    default: return std::nullopt;
    }
}

void MonsterSpawnManager::SyncMonster(const GSObject& record, eMonsterSyncDataType kind) {
    const auto optional = [&](const char* name) { return record.ContainsKey(name) ? record.GetInt(name) : 0; };
    const auto units = [&](const char* name) { return static_cast<float>(record.GetInt(name)) / 100; };
    const int key = record.GetInt("1"), cid = record.GetInt("2"), hp = record.GetInt("3");

    if (!GetMonsterAI(key) && hp >= 1 && record.ContainsKey("5")) {
        const auto spawnType = SpawnTypeOf(record.GetByte("e"), kind);
        if (!spawnType) return;
        const int monsterID = record.GetInt("5");
        const float scale = NetMonsterData::ScaleOf(monsterID, record.GetInt("7"));
        StartSpawn(units("x"), units("y"), record.GetInt("m"), monsterID, key,
                   {hp, record.GetInt("6"), 0.1f, scale, optional("p1"), optional("p2")}, *spawnType);
    }
    const auto monAI = GetMonsterAI(key);
    if (!monAI) return;

    const auto target = CharacterManager::Instance()->GetPlayerCharacterInit(cid);
    if (target && !target->IsPlayer()) monAI->SetNewAggro(eAiStateType::CHASE, cid, 0);
    monAI->monsterHealth->SetHP(hp);
    if (hp == 0) {
        const int milliseconds = std::max(1, record.GetInt("4")); // at least 1, as 0 would mean forever
        monAI->aggro.RemoveAggro(*monAI);
        monAI->SetAiStateType(eAiStateType::RESPAWNING);
        monAI->prefabDatas.SetCharActive(*monAI, false, 0);
        monAI->aiState->SetTotalStateTime(static_cast<float>(milliseconds) / 1000);
    } else if (record.ContainsKey("b")) {
        ByteArray buffs(record.GetByteArray("b")->Bytes);
        FightResults::ProcessBuffPacket(buffs, 0);
    }
}

void MonsterSpawnManager::SetMonsterSyncData(const ByteArray& positions, eMonsterSyncDataType kind) {
    ForgetMonsterSyncData();
    if (kind == eMonsterSyncDataType::Dungeon) StartRoutine(SyncPositions(ByteArray(positions.Bytes)));
}

Routine MonsterSpawnManager::SyncPositions(ByteArray positions) {
    while (isLoadingMonster || OwnChannel().isWaitingMapLoad) co_yield nullptr;
    while (positions.BytesAvailable() >= 8) {
        const auto monAI = GetMonsterAI(positions.ReadInt());
        const float x = positions.ReadShort() / 100.f, y = positions.ReadShort() / 100.f;
        if (!monAI) continue;
        monAI->monsterMovement->SetToPosition(x, y);
        monAI->serverAIDatas.Init({x, y});
    }
}

void MonsterSpawnManager::SetMonsterAggro(const GSArray& targets) {
    for (const GSDataWrapper& each : targets) {
        ByteArray entry(each.GetByteArray()->Bytes);
        if (entry.BytesAvailable() < 9) continue;
        if (AttackPacketType(entry.ReadByte() & 0xF0) != AttackPacketType::Aggro) continue;
        const auto monAI = GetMonsterAI(entry.ReadInt());
        const int cid = entry.ReadInt();
        if (monAI && CharacterManager::Instance()->GetPlayerCharacterInit(cid))
            monAI->SetNewAggro(eAiStateType::CHASE, cid, 0);
    }
}
