#pragma once
#include "core/Singleton.h"
#include "engine/Signal.h"

/// The parties that the client knows.
class PartyManager : public SingletonGameObject<PartyManager> {
public:
    Signal<> g_OnFinishPartyMapMove;
};
