#include "game/character/player/movement/PlayerMovementSetting.h"

#include "engine/Fields.h"

void PlayerMovementSetting::SpeedSetting::NameFields(Fields& f) {
    f("AutoForwardSpeed", AutoForwardSpeed);
    f("ManualForwardSpeed", ManualForwardSpeed);
}
void PlayerMovementSetting::NameFields(Fields& f) { f("_speed", _speed); }

Ref<PlayerMovementSetting> PlayerMovementSetting::CreateDefault() { return Resources::Create<PlayerMovementSetting>(); }
