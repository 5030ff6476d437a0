#include "game/character/combat/buffs/BuffEffect.h"

#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "user/character/BuffTimeData.h"

static constexpr float m_fDefaultScale = 0.5f;

COMPONENT(BuffEffect);

/// Creates one of the buff's effects. Null if the buff has no such effect.
static Ref<EffectPlayer> GetBuffEffectPlayer(const std::string& effect, Ref<SceneObject> trans) {
    return effect.empty() ? nullptr : EffectManager::Instance()->CreateEffect(effect, true, false, trans);
}

void BuffEffect::SetEffect(std::shared_ptr<BuffTimeData> buff, float fScale) {
    buffData = std::move(buff);
    m_fScale = fScale / m_fDefaultScale;
    const BuffGameData& record = *buffData->buffReference;
    m_StartEffect = GetBuffEffectPlayer(record.start_effect, &Object());
    if (m_StartEffect) {
        m_StartEffect->destroyOnFinish = true;
        m_StartEffect->PresetEffectValues(1, m_fScale);
        m_StartEffect->Play();
    }
    m_LoopEffect = GetBuffEffectPlayer(record.loop_effect, &Object());
    if (m_LoopEffect) {
        m_LoopEffect->PresetEffectValues(1, m_fScale);
        m_LoopEffect->PlayAsLoop(1, 1, EffectPlayer::Never, 0);
    }
    if (!record.end_effect.empty()) m_EndEffect = EffectPlayer::CreateEffectPlayer(record.end_effect, &Object());
}

void BuffEffect::BuffEnd(bool forceEnd) {
    if (std::exchange(isDestroying, true)) return;
    if (forceEnd || !m_EndEffect || !ActiveAndEnabled()) DestoryEffect();
    else StartRoutine(PlayEnd());
}

Routine BuffEffect::PlayEnd() {
    m_EndEffect->PresetEffectValues(1, m_fScale);
    m_EndEffect->Play();
    co_yield Yield{Yield::Until::Seconds, m_EndEffect->m_fRealLength};
    DestoryEffect();
}

void BuffEffect::DestoryEffect() {
    for (const auto& effect : {m_StartEffect, m_LoopEffect, m_EndEffect})
        if (effect) effect->StopEffect(true);
    Destroy(Ref(&Object()));
}
