#include "game/character/combat/buffs/StatusEffect.h"

#include "engine/Format.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/BuffTimeData.h"

using enum E_STATUS_EFFECT_TYPE;

struct StatusEffect::Kind {
    OptionType option;
    unsigned baseOptions; // bit flags
    E_HEALTH_STATUS baseHealthStatus = E_HEALTH_STATUS::None;
};

namespace {

constexpr unsigned Bits(auto... options) { return ((1u << static_cast<int>(options)) | ...); }
constexpr unsigned helpless = Bits(AttackPrevent, AbilityUsagePrevent, MovementPrevent);

constexpr StatusEffect::Kind NoneStatusEffect{OptionType::NONE, 0};
constexpr StatusEffect::Kind kinds[] = {
    {OptionType::MOVE_SPD_UP, Bits(MoveSpeedUp)},
    {OptionType::STUN, helpless, E_HEALTH_STATUS::Stun},
    {OptionType::SLEEP, helpless | Bits(HitCancled), E_HEALTH_STATUS::Sleep},
    {OptionType::MOVE_NON, Bits(MovementPrevent), E_HEALTH_STATUS::Freeze},
    {OptionType::SILENCE, Bits(AbilityUsagePrevent)},
    {OptionType::SHIELD, Bits(Shield)},
};

constexpr struct Counter {
    E_STATUS_EFFECT_TYPE option;
    int CharacterStateContainer::*count;
    const char *name, *optionName;
} counters[] = {
    {AttackPrevent, &CharacterStateContainer::attackCounter, "AttackCounter", "AttackPrevent"},
    {AbilityUsagePrevent, &CharacterStateContainer::skillCounter, "SkillCounter", "AbilityUsagePrevent"},
    {MovementPrevent, &CharacterStateContainer::moveCounter, "MoveCounter", "MovementPrevent"},
};

} // namespace

StatusEffect::StatusEffect(const BuffGameData& buff)
    : buff(&buff), kind(std::ranges::find(kinds, buff.eBuffOptionType, &Kind::option)) {
    if (kind == std::end(kinds)) kind = &NoneStatusEffect;
}

bool StatusEffect::ContainsOption(E_STATUS_EFFECT_TYPE option) const { return kind->baseOptions & Bits(option); }

void StatusEffect::StartEffect(ACharacterHealth& health) const {
    if (ContainsOption(MoveSpeedUp)) health.AddMovementBuff(buff);
    for (const Counter& counter : counters)
        if (ContainsOption(counter.option)) ++(*health.CharacterState.*counter.count);
    if (ContainsOption(Shield)) health.AddShield();
    if (kind->baseHealthStatus != E_HEALTH_STATUS::None) health.AddStatus(kind->baseHealthStatus);
}

void StatusEffect::EndEffect(ACharacterHealth& health) const {
    if (ContainsOption(MoveSpeedUp)) health.RemoveMovementBuff(buff);
    for (const Counter& counter : counters) {
        int& count = *health.CharacterState.*counter.count;
        if (!ContainsOption(counter.option) || --count >= 0) continue;
        count = 0;
        OrvaneUIManager::DebugBreakPopup(
            Format("[StatusEffect-UndoBaseOptions] {0} Error(-1) Can't Apply {1} StatusEffect [by {2}]", counter.name,
                   counter.optionName, buff->name));
    }
    if (ContainsOption(Shield)) health.RemoveShield();
    if (kind->baseHealthStatus != E_HEALTH_STATUS::None) health.RemoveStatus(kind->baseHealthStatus);
}

void ApplyStatusEffect(BuffTimeData& buff, const Ref<ACharacterHealth>& health) {
    UndoStatusEffect(buff);
    buff.baseHealth = health;
    if (!health) return;
    buff.statusEffect = std::make_shared<StatusEffect>(*buff.buffReference);
    buff.statusEffect->StartEffect(*health);
    if (buff.statusEffect->ContainsOption(HitCancled))
        health->OnHit.Add(&buff, [&buff](auto&&...) { buff.stopCondition = true; });
}

void UndoStatusEffect(BuffTimeData& buff) {
    const auto applied = std::exchange(buff.statusEffect, nullptr);
    if (!applied || !buff.baseHealth) return;
    buff.baseHealth->OnHit.RemoveOwner(&buff);
    applied->EndEffect(*buff.baseHealth);
}
