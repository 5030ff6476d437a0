#include "game/character/combat/buffs/BuffTimeData.h"

#include "engine/Format.h"
#include "game/character/player/health/ACharacterHealth.h"

std::string BuffTimeData::ToString() const {
    return Format("BuffType :{0} BuffTimeData :\n남은시간 : {1}", buffReference->name, buffDuration);
}

void BuffTimeData::ApplyStatusEffect(const Ref<ACharacterHealth>& health) {
    UndoStatusEffect();
    baseHealth = health;
    if (!health) return;
    statusEffect.emplace(*buffReference).StartEffect(*health);
    if (statusEffect->ContainsOption(E_STATUS_EFFECT_TYPE::HitCancled)) health->OnHit.Add(this, &BuffTimeData::OnHit);
}

void BuffTimeData::UndoStatusEffect() {
    const auto applied = std::exchange(statusEffect, std::nullopt);
    if (!applied || !baseHealth) return;
    baseHealth->OnHit.RemoveOwner(this);
    applied->EndEffect(*baseHealth);
}
