#include "engine/Clock.h"
#include "engine/Format.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/combat/hits/AttackDamageManager.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerMulti.h"
#include "game/field/fight/Fighters.h"
#include "game/hub/FieldPush.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/monster/display/RaidBossUI.h"
#include "game/skills/SkillTreeManager.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/Gains.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/WholeGold.h"
#include "user/pets/PetWeaponHelperExtensions.h"

using DamageList = std::shared_ptr<GSArray>;
using namespace Fighters;

namespace {

/// Tells which skill an attack's result is about: the meaning of its skill index.
struct SkillUse {
    explicit SkillUse(int skillIndex) {
        if (skillIndex >= 0 && skillIndex <= 2) {
            type = eAttackProtocolType::PETSKILL;
            petSlot = skillIndex;
        }
        if (skillIndex == 3) type = eAttackProtocolType::JOBSKILL;
        if (skillIndex == 4) type = eAttackProtocolType::CHARGESKILL;
    }
    eAttackProtocolType type = eAttackProtocolType::NORMAL;
    int petSlot = -1;
    bool IsSkill() const { return type == eAttackProtocolType::PETSKILL || type == eAttackProtocolType::JOBSKILL; }
};

void Replay(const PlayerCharacterInit& attacker, int skillID, SkillUse use, const GSObject& push) {
    ByteArray place(push.GetByteArray("4")->Bytes);
    const auto x = static_cast<float>(place.ReadInt()), y = static_cast<float>(place.ReadInt());
    attacker.multiManager->OnReceiveAttackPacket(skillID, x, y, place.ReadBool(), use.type, use.petSlot);
}

void ReplayWhereItStands(int cid, int skillID) {
    const auto caster = Character(cid);
    if (!caster || IsOwnCharacter(cid)) return;
    const Vector2 place = caster->characterState->playerPosition;
    caster->multiManager->OnReceiveAttackPacket(skillID, place.x * 100, place.y * -100,
                                                caster->characterState->facingDirection == 1,
                                                eAttackProtocolType::JOBSKILL, -1);
}

void AttackExeptionProcess(const GSObject& refusal, const ResultCode* code) {
    const auto own = OwnCharacter();
    if (!own) return;
    PlayerBaseAttack& attack = *own->playerAttack;
    if (code == ResultCode::NOT_MANA) {
        const int energy = refusal.GetInt("en");
        Debugs::LogError(Format("[ResultCode.NOT_MANA] Curr energy : {0}, new energy {1} ",
                                own->playerHealth->GetCurrentEnergy(), energy));
        attack.ServerCancelSkill(-1, energy);
    } else if (code == ResultCode::LEFT_SKILL_COOL_TIME) {
        const int64_t left = refusal.GetLong("1");
        const double usableAt = Clock::RealTime() + static_cast<float>(left) * 0.001f;
        if (const auto& current = attack.CurrentAttack())
            Debugs::LogError(Format("[ResultCode.LEFT_SKILL_COOL_TIME] Curr cd : {0}, new cd {1} ",
                                    current->nextUsableTime, usableAt));
        else Debugs::LogError(Format("[ResultCode.LEFT_SKILL_COOL_TIME] Unknown skill is on cooldown! cd : {0}", left));
        attack.ServerCancelSkill(left, -1);
    } else {
        Debugs::LogError(Format("Uncaught attack fail. {0}", int{code->Key}));
        attack.ServerCancelSkill(-1, -1);
    }
}

WeaponType WeaponOf(const Ref<PlayerCharacterInit>& attacker, int petID) {
    const WeaponType wielded = attacker ? attacker->CurrentCharacterData()->primaryWeaponType : WeaponType::None;
    if (petID == 0) return wielded;
    const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(petID);
    if (!pet) return WeaponType::None;
    return attacker && attacker->IsPlayer() ? PetWeaponHelperExtensions::GetCandidateWeaponType(*pet, wielded)
                                            : pet->m_eWeaponType();
}

// Other data in an attack's result.

void SpawnMonster(const GSObject& push) {
    const bool isPvp = GameSceneManager::Instance()->CurScene() == GameScene::PVP;
    const bool isField = GameSceneManager::Instance()->CurScene() == GameScene::Field;
    const int kind = push.GetByte("e");
    const bool isBoss = kind == 1 || kind == 2;
    if (!isBoss && !(kind == 3 && (isPvp || isField))) return;
    const SpawnType type = kind == 1   ? SpawnType::AI_EPIC_BOSS
                           : kind == 2 ? SpawnType::AI_RARE_BOSS
                           : isPvp     ? SpawnType::AI_PVP_SPAWN
                                       : SpawnType::AI_FIELD_SPAWN;
    const RecordReader read("spawn", push);
    const auto units = [&](const char* key, float unit) { return static_cast<float>(push.GetInt(key)) * unit; };
    const int id = push.GetInt("f"), key = push.GetInt("i"), hp = push.GetInt("h");
    const NetMonsterData values(hp, hp, units("t", 0.001f), NetMonsterData::ScaleOf(id, push.GetInt("s")),
                                read.Get<int>("p1"), read.Get<int>("p2"));
    MonsterSpawnManager::Instance()->StartSpawn(units("x", 0.01f), units("y", 0.01f), push.GetInt("m"), id, key, values,
                                                type);
    const auto display = BattleFieldUI::Instance()->raidBossUI;
    if (isBoss && display && Monster(key)) display->RaidStart(Monster(key));
}

void ShowRaidRanking(const GSArray& ranking) {
    constexpr float seconds = 5;
    if (const auto display = BattleFieldUI::Instance()->raidBossUI) display->OnReceiveServerRankData(ranking);
    for (const GSDataWrapper& each : ranking) {
        const GSObject& row = *each.GetGSObject();
        if (!IsOwnCharacter(row.GetInt("b")) || !row.ContainsKey("5") || !row.ContainsKey("6")) continue;
        if (const auto notifications = NotificationUI::OfField())
            notifications->AddNotification({NotificationType::FIELDRAID_RANKING_RESULT, row.GetByte("a"), seconds});
        InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    }
}

/// A heal contains the player's new HP, so applying it late would undo damage taken in the meantime.
bool IsHeal(int skillID) {
    const SkillData* skill = SkillDataManager::Instance()->GetData_SkillData(skillID);
    return skill && skill->IsTypeOrSkill({SkillType::HEAL, SkillType::PARTYHEAL, SkillType::AREAHEAL});
}

void LandSkill(int cid, int skillID, DamageList list, float delayedTime) {
    const AttackerPacketData caster{cid, 0, skillID, true, 0, FactionOf(cid), WeaponType::OHS};
    MultiGameManager::OnPlayerMonsterDamage({std::move(list), caster, delayedTime});
}

} // namespace

FIELD_RESULT(REQUEST_ATTACK_FIELD_MONSTER, OnRequest_AttackFieldMonster) {
    if (!isSuccess) return AttackExeptionProcess(*push, code);
    const int petID = push->GetShort("1"), skillID = push->GetShort("2"), cid = push->GetInt("5");
    const int attackIndex = push->GetByte("6");
    const DamageList list = push->GetGSArray("3");
    const SkillUse use(push->GetInt("7"));
    const auto scene = GameScene_Base::Current();
    if (scene && scene->IsStageOver()) return;

    // an error in this additional data must not prevent damage and deaths
    constexpr char extras[] = "the result of an attack";
    const auto attacker = Character(cid);
    const bool isOwn = attacker && IsOwnCharacter(cid);
    if (isOwn) attacker->playerAttack->hitSuccessed = list->Size() > 0;
    else if (attacker) CatchAndLog(extras, [&] { Replay(*attacker, skillID, use, *push); });
    CatchAndLog(extras, [&] {
        if (push->ContainsKey("f") && push->GetInt("mmi") == hub.channelInfo.roomID) SpawnMonster(*push);
        if (push->ContainsKey("br")) ShowRaidRanking(*push->GetGSArray("br"));
        hub.ProcessCharLevelUpPacket(push, 0, cid, true, true);
    });

    const WeaponType weapon = WeaponOf(attacker, petID);
    const DamagePacketData result{list, {cid, petID, skillID, use.IsSkill(), attackIndex, FactionOf(cid), weapon},
                                  NetworkManager::GetProtocolDelayedTime(push)};
    if (!isOwn || IsHeal(skillID)) return hub.OnPlayerMonsterDamage(result);
    attacker->playerAttack->attackDamageManager->OnReceiveDamage(
        skillID, use.type == eAttackProtocolType::NORMAL ? 1 : attackIndex, hub.OnPlayerMonsterDamage, result);
}

FIELD_RESULT(REQUEST_CAST_SKILL_ATTACK, OnResult_SkillCast) {
    if (!isSuccess) return AttackExeptionProcess(*push, code);
    const int cid = push->GetInt("3");
    if (const auto caster = Character(cid); caster && !IsOwnCharacter(cid))
        Replay(*caster, push->GetInt("1"), SkillUse(push->GetInt("5")), *push);
}

FIELD_RESULT(REQUEST_START_CHARGE, OnReceiveChargeStart) {
    if (const auto character = isSuccess ? Character(push->GetInt("1")) : OwnCharacter())
        character->playerAttack->StartCharge(isSuccess);
}

FIELD_RESULT(REQUEST_STOP_CHARGE, OnReceiveChargeStop) {
    if (const auto character = isSuccess ? Character(push->GetInt("1")) : OwnCharacter())
        character->playerAttack->StopCharge(isSuccess);
    if (!isSuccess || !push->ContainsKey("2")) return;
    for (const GSDataWrapper& buffs : *push->GetGSArray("2"))
        hub.ProcessBuffPacket(*buffs.GetByteArray(), NetworkManager::GetProtocolDelayedTime(push));
}

FIELD_PUSH(REQUEST_ELLY_SKILL, OnResultEllySkill) {
    const int cid = push->GetInt("1"), skillID = push->GetInt("2"), gold = push->GetInt("4");
    const DamageList list = push->GetGSArray("3");
    if (IsOwnCharacter(cid)) SetWholeGold(gold);
    LandSkill(cid, skillID, list, NetworkManager::GetProtocolDelayedTime(push));
    ReplayWhereItStands(cid, skillID);
}

// Auras.

FIELD_PUSH(RESULT_AURA_SKILL, OnResultAuraSkill) {
    const int cid = push->GetInt("1"), skillID = push->GetInt("2");
    const AuraPacketData aura{push->GetBool("4"), cid, skillID, NetworkManager::GetProtocolDelayedTime(push),
                              RecordReader("aura", *push).Or<DamageList>("3", {})};
    if (push->ContainsKey("5")) hub.ProcessAuraOff({false, cid, push->GetInt("5")});
    aura.m_IsAuraOn ? hub.ProcessAuraOn(aura) : hub.ProcessAuraOff(aura);
    if (const auto own = OwnCharacter(); own && IsOwnCharacter(cid)) own->playerBuff->IsAuraRequesting = false;
    ReplayWhereItStands(cid, skillID);
}

void FightResults::ProcessAuraOn(const AuraPacketData& aura) {
    LandSkill(aura.m_nUserCid, aura.m_nSkill_Id, aura.m_gsDmgArray, aura.m_fDelayedTime);
    if (const auto bearer = Character(aura.m_nUserCid)) bearer->playerBuff->AuraOn(aura.m_nSkill_Id, false);
}

void FightResults::ProcessAuraOff(const AuraPacketData& aura) {
    if (const auto bearer = Character(aura.m_nUserCid)) bearer->playerBuff->AuraOff(aura.m_nSkill_Id);
}

// Data from the reply to a join.

void FightResults::OnReceiveAuraPacketData(const Record& reply) {
    std::shared_ptr<AuraPacketData> aura;
    if (reply->ContainsKey("a1"))
        aura = std::make_shared<AuraPacketData>(
            AuraPacketData{true, FindOwnData()->CID, reply->GetInt("a1"), 0,
                           RecordReader("aura", *reply).Or<DamageList>("ar", {})});
    Skills().SaveAuraPacketData(aura);
    if (const auto own = OwnCharacter()) own->playerBuff->SetData();
}

void FightResults::OnReceiveSkillCoolTimeData(const GSObject& character) {
    Skills().CooltimeList = RecordReader("cool times", character).Get<std::vector<int>>("sc");
    if (const auto own = OwnCharacter()) own->playerAttack->InitCoolTime();
}
