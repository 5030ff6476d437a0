#pragma once
#include "engine/Signal.h"

#include <memory>

class UserPetData;

/// How long until a pet in the house has its next experience to collect. The house steps those of its own pets.
class PetUpgradeTimer {
public:
    explicit PetUpgradeTimer(std::shared_ptr<UserPetData> pet);
    explicit PetUpgradeTimer(int64_t seq) : seq(seq) {} // in another player's house

    std::shared_ptr<UserPetData> petData; // null for another player's
    int64_t seq;
    bool IsUpgrading = false;
    bool isNoticed = false;    // the end of this period has been shown
    Signal<int> onTimeChanged; // whole seconds

    int RemainTime() const { return static_cast<int>(remainUpgradeTime); }
    bool IsUpgradable() const; // below its last level
    void StartUpgrade() { StartUpgrade(expGetTime); }
    void StartUpgrade(int remainingSeconds);
    void Update();        // a fixed step
    void ResetEXPTimer(); // the experience was collected

private:
    static int Period();
    const int expGetTime = Period();
    float remainUpgradeTime = 0;
};
