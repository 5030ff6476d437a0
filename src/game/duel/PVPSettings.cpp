#include "game/duel/PVPSettings.h"

#include "engine/Fields.h"

void PVPSettings::NameFields(Fields& f) { f("enableDuel", enableDuel); }
