#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

class PlayerCharacterInit;

/// Gathering in the field.
class GatheringManager : public SingletonGameObject<GatheringManager> {
public:
    bool IsDuringBehemothEffect = false; // a field effect is running
    bool CheckPlayerGathering(const Ref<PlayerCharacterInit>& player, bool) { return PENDING("gathering", false); }
};
