#pragma once
#include "engine/Signal.h"

#include <memory>

class UserPetData;

/// The time until a pet in the house has experience to collect. The house calls Update() only for the player's own
/// pets.
class PetUpgradeTimer {
public:
    explicit PetUpgradeTimer(std::shared_ptr<UserPetData> pet);
    explicit PetUpgradeTimer(int64_t seq) : seq(seq) {} // for pets in another player's house

    std::shared_ptr<UserPetData> petData; // null for another player's pet
    int64_t seq;
    bool IsUpgrading = false;
    bool isNoticed = false;    // the player has been told that the time is over
    Signal<int> onTimeChanged; // remaining time in whole seconds

    int RemainTime() const { return static_cast<int>(remainUpgradeTime); }
    bool IsUpgradable() const; // false if the pet is at its last level
    void StartUpgrade() { StartUpgrade(expGetTime); }
    void StartUpgrade(int remainingSeconds);
    void Update();        // call once per fixed step
    void ResetEXPTimer(); // call after collecting the experience

private:
    static int Period();
    const int expGetTime = Period();
    float remainUpgradeTime = 0;
};
