#pragma once
#include "engine/DateTime.h"
#include "engine/Ref.h"

/// The season of the group purchase. The constructor turns its badge on until the season ends, or off if there is no
/// season.
class GroupPurcaseInfo : public Mortal {
public:
    GroupPurcaseInfo(bool isSeasonValid, int seasonId, DateTime endTime);

    int currentSeasonId = -1;
    DateTime endTime; // UTC
    bool needRequestRewardInfo = false;
    bool IsSeasonValid() const { return isSeasonValid && DateTime::UtcNow() < endTime; }

private:
    bool isSeasonValid;
};
