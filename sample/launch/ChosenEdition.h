#pragma once
#include "engine/Fields.h"
#include "engine/Json.h"
#include "ground/core/edition/ProjectSettings.h"

/// Editions 5, 6 and 10 don't exist.
inline bool IsEdition(int number) { return number >= 1 && number <= 12 && number != 5 && number != 6 && number != 10; }

/// Runs the app as this edition, instead of the one in its settings. Call before Project::Init.
inline void ChooseEdition(ProjectType edition) {
    FromJson(*ProjectSettings::Get(), Json::Map{{"projectIndex", EnumName(edition)}}, "the chosen edition");
}
