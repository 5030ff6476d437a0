// Messages between clients about the monsters that they control, and the server's messages about its own.
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "game/field/fight/Fighters.h"
#include "game/gathering/GatheringManager.h"
#include "game/hub/FieldPush.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/CatchAndLog.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"

using Fighters::Monster;

static const GameScene* CurrentScene() { return GameSceneManager::Instance()->CurScene(); }

// Sending.

static std::shared_ptr<GSObject> About(int monsterKey, std::optional<int> second = {}) {
    const auto payload = std::make_shared<GSObject>();
    payload->PutInt("1", monsterKey);
    if (second) payload->PutInt("2", *second);
    return payload;
}

void MonsterRelays::SendAttackPlayerDamage(const MonsterAI& monAI, Ref<PlayerCharacterInit> victim, int skillID) {
    if (!victim || !victim->IsPlayer() || OwnChannel().isWaitingResponse) return;
    const auto payload = About(monAI.monsterKey(), skillID);
    payload->PutByteArray("4", std::make_shared<ByteArray>());
    payload->PutInt("6", victim->CurrentCharacterData()->CID);
    Protocol::REQUEST_ATTACK_FIELD_PLAYER->Send(payload);
}

void MonsterRelays::Request_BroadCast_AI_Target(const MonsterAI& monAI) {
    Protocol::REQUEST_BROADCAST_AI_TARGET->Send(About(monAI.monsterKey()));
}

void MonsterRelays::Request_BroadCast_Normal_Target(const MonsterAI& monAI, Ref<PlayerCharacterInit> target) {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (CurrentScene() != GameScene::Field || !map || !target || !target->IsPlayer()) return;
    Protocol::REQUEST_BROADCAST_NORMAL_TARGET->Send(About(monAI.monsterKey(), map->MapIndex));
}

void MonsterRelays::Send_BroadCast_AI_GiveUp(const MonsterAI& monAI) {
    if (monAI.aggro.isPlayerMine()) Protocol::REQUEST_BROADCAST_AI_GIVEUP->Send(About(monAI.monsterKey()));
}

void MonsterRelays::Send_Cast_Monster_Skill(int monsterKey, bool aggroIsPlayerMine, const MonsterSkillGameData& skill) {
    if (aggroIsPlayerMine && skill.castingStateTime > 0)
        Protocol::REQUEST_CAST_MONSTER_SKILL->Send(About(monsterKey, skill.id));
}

// Monsters controlled by clients.

static void TakeDamageList(int monsterKey, int skillID, const std::shared_ptr<GSArray>& list, float delayedTime) {
    const AttackerPacketData attacker{
        .id = monsterKey, .skillID = skillID, .isSKill = skillID != 0, .attackIndex = 1, .faction = Faction::Monster};
    FightResults::OnMonsterDamagePacketReceieved(monsterKey, skillID, {list, attacker, delayedTime});
}

FIELD_PUSH(REQUEST_ATTACK_FIELD_PLAYER, OnRequest_AttackFieldPlayer) {
    TakeDamageList(push->GetInt("1"), push->GetInt("2"), push->GetGSArray("3"),
                   NetworkManager::GetProtocolDelayedTime(push));
}

FIELD_PUSH(REQUEST_BROADCAST_NORMAL_TARGET, OnRequest_BroadCast_Normal_Target) {
    if (const auto monAI = Monster(push->GetInt("1"))) monAI->SetNewAggro(eAiStateType::CHASE, push->GetInt("2"), 0);
}

FIELD_PUSH(REQUEST_BROADCAST_AI_GIVEUP, OnRequest_BroadCast_AI_GiveUp) {
    if (const auto monAI = Monster(push->GetInt("1"))) monAI->OnRecvGiveUpData();
}

FIELD_PUSH(REQUEST_CAST_MONSTER_SKILL, OnRequest_Cast_Monster_Skill) {
    const int cid = push->ContainsKey("8") ? push->GetInt("8") : 0;
    const auto monAI = Monster(push->GetInt("1"));
    if (monAI) monAI->SetNewAggro(eAiStateType::CASTING, cid, push->GetInt("2"));
}

// Monsters controlled by the server.

static void Spawn(int monsterKey, ByteArray& record) {
    if (CurrentScene() != GameScene::Field && CurrentScene() != GameScene::PVP) return;
    int values[9];
    for (int& value : values) value = record.ReadInt();
    const auto [x, y, wait, monsterID, row, passive1, passive2, hp, scale] = values;
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const MOBARRANGE* place = MobArrangeManager::Instance()->GetData_MOBARRANGE(row);
    // the message is about a monster on the previous map
    if (map && place && place->MapIndex() != map->MapIndex) return;
    MonsterSpawnManager::Instance()->StartSpawn(
        static_cast<float>(x) * 0.01f, static_cast<float>(y) * 0.01f, row, monsterID, monsterKey,
        {hp, hp, static_cast<float>(wait) * 0.001f, NetMonsterData::ScaleOf(monsterID, scale), passive1, passive2},
        CurrentScene() == GameScene::Field ? SpawnType::AI_FIELD_SPAWN : SpawnType::AI_PVP_SPAWN);
}

void MonsterRelays::OnMonsterSendAIData(const GSObject& data, float delayedTime) {
    int key = 0, skillID = 0;
    if (data.ContainsKey("0") && data.ContainsKey("3")) {
        key = data.GetInt("0");
        if (const auto monAI = key != 0 ? Monster(key) : nullptr) monAI->aggro.AddAggro(*monAI, data.GetInt("3"));
    }
    if (data.ContainsKey("1")) {
        ByteArray record(data.GetByteArray("1")->Bytes);
        const int code = record.ReadByte();
        const ServerAI_State cur{code % 10}, prev{code / 10};
        key = record.ReadInt();
        if (cur == ServerAI_State::SPAWN_WAIT) return Spawn(key, record);
        const auto monAI = Monster(key);
        if (!monAI) return;
        skillID = monAI->RecvMonsterSendData(cur, prev, record);
    } else if (data.ContainsKey("4")) skillID = data.GetShort("4");
    else return;
    if (data.ContainsKey("2")) TakeDamageList(key, skillID, data.GetGSArray("2"), delayedTime);
}

static void ShowNumber(const ACharacterHealth& over, eDmgTxt_DmgType type, int amount) {
    const Vector3 start = over.Object().Position() + Vector3{0, over.HitArea().height + 0.5f, 0};
    EffectManager::Instance()->CreateDmgTxt(type, Faction::None, over.faction(), &over.Object(), start, amount,
                                            EffectManager::m_fDefaultFontSize);
}

static void ApplyHealthRecord(ByteArray record) {
    enum Kind : uint8_t { HealMonster = 'A', HealCharacter = 'B', HurtCharacter = 'P', HurtMonster = 'Q' };
    const uint8_t kind = record.ReadByte();
    const int id = record.ReadInt(), hp = record.ReadInt(), amount = record.ReadInt();

    Ref<ACharacterHealth> health;
    if (kind == HealMonster || kind == HurtMonster) {
        const auto monAI = Monster(id);
        if (monAI && (kind == HealMonster || monAI->AiStateType() != eAiStateType::DEAD)) health = monAI->monsterHealth;
    } else if (kind == HealCharacter || kind == HurtCharacter) {
        if (const auto character = Fighters::Character(id)) health = character->playerHealth;
    }
    if (!health) return;
    health->SetHP(hp);
    if (kind == HealCharacter) EffectManager::Instance()->CreateHealText(id, amount);
    else ShowNumber(*health, kind == HealMonster ? eDmgTxt_DmgType::HEAL : eDmgTxt_DmgType::ATK, amount);
}

FIELD_PUSH(RESULT_MONSTER_SENDDATA, OnResult_MonsterSendData) {
    const auto forEach = [&](const char* key, auto apply) {
        if (!push->ContainsKey(key)) return;
        for (const GSDataWrapper& each : *push->GetGSArray(key))
            CatchAndLog("the server's monster data", [&] { apply(each); });
    };
    forEach("1", [&](const GSDataWrapper& each) { hub.OnMonsterSendAIData(*each.GetGSObject(), 0); });
    forEach("2", [](const GSDataWrapper& each) { ApplyHealthRecord(ByteArray(each.GetByteArray()->Bytes)); });
    if (push->ContainsKey("3")) GatheringManager::Instance()->SetMapGathering(*push->GetGSArray("3"));
}
