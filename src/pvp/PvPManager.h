#pragma once
#include "core/Singleton.h"
#include "engine/Signal.h"

/// Duels in the field.
class PvPManager : public SingletonGameObject<PvPManager> {
public:
    Signal<> OnMyDuelStart, OnMyDuelEnd;
};
