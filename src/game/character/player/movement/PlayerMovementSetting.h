#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

/// The walking speed of player characters.
class PlayerMovementSetting : public DataAsset {
public:
    struct SpeedSetting {
        float AutoForwardSpeed = 3;   // while auto play runs
        float ManualForwardSpeed = 3; // under the player's control
        void NameFields(Fields& f);
    };
    SpeedSetting& Speed() { return _speed; }

    static Ref<PlayerMovementSetting> CreateDefault();
    void NameFields(Fields& f) override;

private:
    SpeedSetting _speed;
};

CONFIG_SETTING(PlayerMovementSetting, PlayerMovementSetting);
