#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerFever.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/field/fight/Fighters.h"
#include "game/hub/FightResults.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/body/MonsterAttack.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "ground/core/CatchAndLog.h"
#include "ground/data/tables/items/OptionType.h"
#include "user/character/BuffTimeData.h"
#include "user/character/OwnData.h"

namespace {

/// An entry of a damage list, with its first byte already read.
struct DamageData {
    explicit DamageData(const ByteArray& entry) : Bytes(entry.Bytes), DataType(Bytes.ReadByte()) {}
    ByteArray Bytes;
    const uint8_t DataType;

    AttackPacketType Type() const { return static_cast<AttackPacketType>(DataType & 0xF0); }
    AttackPacketType TargetFaction() const { return static_cast<AttackPacketType>(DataType & 0x0F); }
    bool IsAtMonster() const { return TargetFaction() == AttackPacketType::Monster; }
    bool IsAtPlayer() const { return TargetFaction() == AttackPacketType::Player; }
};

void ShowAbove(ACharacterHealth& target, eDmgTxt_DmgType type, Faction attacker, Faction side, int amount) {
    const Vector3 start = CommonUtil::GetDmgTxtStartPos(&target.Object(), target.HitArea().height + 0.5f);
    EffectManager::Instance()->CreateDmgTxt(type, attacker, side, &target.Object(), start, amount,
                                            EffectManager::m_fDefaultFontSize);
}

void HitCharacter(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    const auto character = Fighters::Character(victim.id);
    if (!character) return;
    const auto type = CommonUtil::GetDmgTxtType(victim.faction, victim.damageAmount, victim.isCrit, victim.isBlocked);
    ShowAbove(*character->playerHealth, type, attacker.faction, victim.faction, victim.damageAmount);
    if (const auto bar = BattleFieldUI::Instance()->monsterHealthUI)
        if (victim.faction == Faction::OtherPlayer && attacker.isPlayerMine())
            bar->TurnOnHpBarPlayer(eHPBarType::PLAYER, character->playerHealth);
    character->playerHealth->Hit(attacker, victim);
    if (const auto scene = GameScene_Base::Current(); scene && victim.isDead)
        scene->UserUserKill(attacker.id, victim.id);
}

void HitMonster(AttackerPacketData attacker, const VictimPacketData& victim) {
    const auto monster = Fighters::Monster(victim.id);
    if (!monster) return;
    const auto ticks = CommonUtil::GetTickSkillInfo(attacker, victim);
    const Rect area = monster->monsterHealth->HitArea();
    const Vector3 start = CommonUtil::GetDmgTxtStartPos(&monster->Object(), area, attacker);
    const auto type = CommonUtil::GetDmgTxtType(victim.faction, ticks.tickDamage, victim.isCrit, victim.isBlocked);
    const float size =
        attacker.HaveAdvantageTo(victim) ? EffectManager::m_fMaxDamageFontSize : EffectManager::m_fMinDamageFontSize;
    attacker.SetHitInfo(ticks.hitTick, ticks.hitCount);
    for (int i = 0; i < ticks.hitCount; i++)
        EffectManager::Instance()->CreateDmgTxt(
            type, attacker.faction, victim.faction, &monster->Object(), start, ticks.DamageOf(i), size,
            [attacker, victim] { BattleDisplay::Instance()->HandleOnHit(attacker, victim); },
            static_cast<float>(i) * ticks.hitTick);

    const std::string name = monster->monsterHealth->characterName;
    monster->OnHit(attacker, victim);
    if (const auto scene = GameScene_Base::Current(); scene && victim.isDead) scene->UserMonsterKill(attacker.id, name);
}

bool Damage(DamageData& entry, const AttackerPacketData& attacker) {
    const int id = entry.Bytes.ReadInt(), amount = entry.Bytes.ReadInt();
    const eDamageCondition condition{entry.Bytes.ReadShort()};
    const Faction side = entry.IsAtPlayer() ? Fighters::FactionOf(id) : Faction::Player;
    if (entry.IsAtMonster()) HitMonster(attacker, {id, amount, Faction::Monster, condition});
    else HitCharacter(attacker, {id, amount, side, condition});
    return amount > 0;
}

void Heal(DamageData& entry, const AttackerPacketData& attacker, const BuffGameData* effect) {
    const int id = entry.Bytes.ReadInt(), hp = entry.Bytes.ReadInt(), amount = entry.Bytes.ReadInt();
    Ref<ACharacterHealth> target;
    if (entry.IsAtMonster()) {
        if (const auto monster = Fighters::Monster(id)) target = monster->monsterHealth;
    } else if (const auto character = Fighters::Character(id)) {
        target = character->playerHealth;
    }
    if (!target) return;
    target->SetHP(hp);
    if (effect) target->charBuffManager->AddBuffEffect(std::make_shared<BuffTimeData>(effect, effect->duration));
    const Faction side = entry.IsAtMonster() ? Faction::Monster : Fighters::FactionOf(id);
    ShowAbove(*target, eDmgTxt_DmgType::HEAL, attacker.faction, side, amount);
}

void Fever(ByteArray& bytes) {
    const bool begins = bytes.ReadByte() == 1;
    const int gauge = bytes.ReadShort();
    bytes.ReadShort();
    const auto character = Fighters::Character(bytes.ReadInt());
    if (!character) return;
    character->playerFever->SetFeverGauge(gauge);
    if (begins) character->playerFever->TurnOnFeverMode(true);
}

void BreakShield(ByteArray& bytes) {
    if (const auto character = Fighters::Character(bytes.ReadInt()))
        character->CurrentCharacterData()->RemoveBuff(ACharacterBuff::GetBuffPositionGroup(OptionType::SHIELD));
}

void Aggro(ByteArray& bytes, const AttackerPacketData& attacker) {
    const auto monster = Fighters::Monster(bytes.ReadInt());
    const int cid = bytes.ReadInt();
    if (!monster || !Fighters::Character(cid)) return;
    if (IsOwnCharacter(cid)) monster->SetNewAggro(eAiStateType::CHASE, cid, 0);
    else monster->SetNewAggro(eAiStateType::ATTACK, cid, attacker.skillID);
}

void RestoreMana(ByteArray& bytes) {
    const auto character = Fighters::Character(bytes.ReadInt());
    const int energy = bytes.ReadInt();
    if (character) character->playerHealth->SetEnergy(energy);
}

/// Applies an entry. Returns true for a hit that did damage, even if the target isn't on this client's map.
bool DamagePacketProcess(DamageData& entry, const AttackerPacketData& attacker, float delayedTime) {
    const bool isAimed = entry.IsAtMonster() || entry.IsAtPlayer();
    switch (entry.Type()) {
    case AttackPacketType::Damage: return Damage(entry, attacker);
    case AttackPacketType::Buff:
        if (isAimed) FightResults::ProcessBuffPacket(entry.Bytes, delayedTime);
        break;
    case AttackPacketType::ASP: Heal(entry, attacker, nullptr); break;
    case AttackPacketType::Heal:
        if (isAimed) Heal(entry, attacker, CommonUtil::GetShownBuff(attacker.skillID));
        break;
    case AttackPacketType::Fever: Fever(entry.Bytes); break;
    case AttackPacketType::Shield: BreakShield(entry.Bytes); break;
    case AttackPacketType::Aggro: Aggro(entry.Bytes, attacker); break;
    case AttackPacketType::RestoreMana:
        if (entry.IsAtPlayer()) RestoreMana(entry.Bytes);
        break;
    default: break;
    }
    return false;
}

bool IsBuff(const GSDataWrapper& entry) {
    if (!entry.Is<std::shared_ptr<ByteArray>>() || entry.GetByteArray()->Bytes.empty()) return false;
    return DamageData(*entry.GetByteArray()).Type() == AttackPacketType::Buff;
}

} // namespace

void FightResults::OnPlayerMonsterDamage(const DamagePacketData& result) {
    if (!result.dmgArr) return;
    const AttackerPacketData& attacker = result.attackerPacketData;
    std::vector<GSDataWrapper> entries(result.dmgArr->begin(), result.dmgArr->end());
    std::ranges::stable_partition(entries, std::not_fn(IsBuff)); // buffs last, or a hit would end the sleep it causes
    int hits = 0;
    for (const GSDataWrapper& each : entries)
        CatchAndLog("the result of an attack", [&] {
            DamageData entry(*each.GetByteArray());
            hits += DamagePacketProcess(entry, attacker, result.delayedTime);
        });

    const auto own = OwnCharacter();
    if (hits == 0 || !attacker.isPlayerMine() || !own) return;
    BattleDisplay::Instance()->HandleOnAttack(attacker.weaponType, attacker.isSKill,
                                              own->characterState->facingDirection);
    if (!attacker.isSKill) own->playerHealth->GetFuryPointByAttack(hits);
}

void FightResults::OnMonsterDamagePacketReceieved(int monsterKey, int skillID, const DamagePacketData& result) {
    const auto monster = Fighters::Monster(monsterKey);
    const auto queue = monster ? monster->monsterAttack->attackDamageManager : nullptr;
    queue ? queue->OnReceiveDamage(skillID, 1, OnPlayerMonsterDamage, result) : OnPlayerMonsterDamage(result);
}
