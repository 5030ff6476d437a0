#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

class EffectPlayer;

/// Makes and pools the visual effects.
class EffectManager : public SingletonGameObject<EffectManager> {
public:
    Ref<EffectPlayer> CreateEffect(const std::string& effectResName, bool autoPlay, bool autoDestroy,
                                   Ref<SceneObject> parent) {
        return PENDING("effects", nullptr);
    }
};
