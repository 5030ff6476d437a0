#include "game/character/player/movement/PlayerMovementSetting.h"

#include "engine/Fields.h"
#include "ground/data/bundles/BundledConfig.h"

void PlayerMovementSetting::SpeedSetting::NameFields(Fields& f) {
    f("AutoForwardSpeed", AutoForwardSpeed);
    f("ManualForwardSpeed", ManualForwardSpeed);
}
void PlayerMovementSetting::NameFields(Fields& f) { f("_speed", _speed); }

Ref<PlayerMovementSetting> PlayerMovementSetting::CreateDefault() { return Resources::Create<PlayerMovementSetting>(); }

static const bool loadsPlayerMovementSetting = CustomConfig::OnLoadBundled.Add([] {
    const auto setting = CustomConfig::LoadFromBundles<PlayerMovementSetting>("PlayerMovementSetting");
    CustomConfig::SetPlayerMovementSetting(setting ? setting : PlayerMovementSetting::CreateDefault());
});
