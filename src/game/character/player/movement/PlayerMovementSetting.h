#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

/// The walking speed of player characters.
class PlayerMovementSetting : public DataAsset {
public:
    struct SpeedSetting {
        float AutoForwardSpeed = 3;   // speed during auto play
        float ManualForwardSpeed = 3; // speed while the player controls the character
        void NameFields(Fields& f);
    };
    SpeedSetting& Speed() { return _speed; }

    static Ref<PlayerMovementSetting> CreateDefault();
    void NameFields(Fields& f) override;

private:
    SpeedSetting _speed;
};

CONFIG_SETTING(PlayerMovementSetting, PlayerMovementSetting);
