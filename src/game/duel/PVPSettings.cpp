#include "game/duel/PVPSettings.h"

#include "engine/Fields.h"
#include "ground/data/bundles/BundledConfig.h"

void PVPSettings::NameFields(Fields& f) { f("enableDuel", enableDuel); }

static const bool loadsPVPSettings = CustomConfig::OnLoadBundled.Add(
    [] { CustomConfig::SetPVPSettings(CustomConfig::LoadFromBundles<PVPSettings>("PVPSettings")); });
