#include "game/world/MapSetting.h"

#include "engine/Fields.h"
#include "ground/data/bundles/BundledConfig.h"

void MapSetting::NameFields(Fields& f) {
    f("mapIndicesToIgnoreBGScaling", mapIndicesToIgnoreBGScaling);
    f("mapIndexToIgnoreAutoMove", mapIndexToIgnoreAutoMove);
    f("mapIndexToIgnoreAutoAttack", mapIndexToIgnoreAutoAttack);
}

static bool Lacks(const std::vector<int>& list, int mapIndex) {
    return std::find(list.begin(), list.end(), mapIndex) == list.end();
}
bool MapSetting::IsAutoMove(int mapIndex) const { return Lacks(mapIndexToIgnoreAutoMove, mapIndex); }
bool MapSetting::IsAutoAttack(int mapIndex) const { return Lacks(mapIndexToIgnoreAutoAttack, mapIndex); }

Ref<IMapSetting> MapSetting::GetNull() {
    const auto setting = Resources::Create<MapSetting>();
    setting->mapIndexToIgnoreAutoMove.clear();
    setting->mapIndexToIgnoreAutoAttack.clear();
    return setting;
}

static const bool loadsMapSetting = CustomConfig::OnLoadBundled.Add([] {
    const auto setting = CustomConfig::LoadFromBundles<MapSetting>("MapSetting");
    CustomConfig::SetMapSetting(setting ? Ref<IMapSetting>(setting) : MapSetting::GetNull());
});
