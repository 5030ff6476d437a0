#include "game/monster/MonsterMovementSetting.h"

#include "engine/Fields.h"
#include "ground/data/bundles/BundledConfig.h"

void MonsterMovementSetting::NameFields(Fields& f) {
    f("doRotateMovement", doRotateMovement);
    f("baseRotateAngle", baseRotateAngle);
    f("rotTime", rotTime);
}

static const bool loadsMonsterMovementSetting = CustomConfig::OnLoadBundled.Add([] {
    CustomConfig::SetMonsterMovementSetting(
        CustomConfig::LoadFromBundles<MonsterMovementSetting>("MonsterMovementSetting"));
});
