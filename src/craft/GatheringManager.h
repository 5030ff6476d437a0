#pragma once
#include "core/Singleton.h"

/// Gathering in the field.
class GatheringManager : public SingletonGameObject<GatheringManager> {
public:
    bool IsDuringBehemothEffect = false; // a field effect is running
};
