#pragma once
#include "engine/Component.h"

class EffectPlayer;
struct BuffTimeData;

/// Shows one buff on a character, with effects at its start, while it lasts and at its end. Then it destroys its
/// object.
class BuffEffect : public Component {
public:
    std::shared_ptr<BuffTimeData> buffData;

    void SetEffect(std::shared_ptr<BuffTimeData> buff, float fScale);
    void BuffEnd(bool forceEnd); // forceEnd: skips the effect at the buff's end

private:
    Routine PlayEnd();
    void DestoryEffect();

    bool isDestroying = false;
    float m_fScale = 1;
    Ref<EffectPlayer> m_StartEffect, m_LoopEffect, m_EndEffect;
};
