#pragma once
#include "engine/Component.h"

class EffectPlayer;
struct BuffTimeData;

/// Shows one buff on its bearer: an effect at its start, one while it lasts and one at its end, after which it
/// destroys its object.
class BuffEffect : public Component {
public:
    std::shared_ptr<BuffTimeData> buffData;

    void SetEffect(std::shared_ptr<BuffTimeData> buff, float fScale);
    void BuffEnd(bool forceEnd); // forced: without the last effect

private:
    Routine PlayEnd();
    void DestoryEffect();

    bool isDestroying = false;
    float m_fScale = 1;
    Ref<EffectPlayer> m_StartEffect, m_LoopEffect, m_EndEffect;
};
