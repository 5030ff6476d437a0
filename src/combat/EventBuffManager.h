#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

class GSObject;

/// The bonuses that an event gives to all.
class EventBuffManager : public SingletonGameObject<EventBuffManager> {
public:
    void Init(const GSObject& buffs) { PENDING("event buffs"); }
};
