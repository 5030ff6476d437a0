#pragma once
#include "engine/DateTime.h"
#include "engine/Ref.h"

/// The season of the group purchase. Making one lights the badge until the season ends, or switches it off.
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
