#pragma once
#include "engine/Fields.h"
#include "engine/Json.h"
#include "ground/core/edition/ProjectSettings.h"

/// 5, 6 and 10 were never built.
inline bool IsEdition(int number) { return number >= 1 && number <= 12 && number != 5 && number != 6 && number != 10; }

/// Replaces the edition that the app was built as. Call before Project::Init.
inline void ChooseEdition(ProjectType edition) {
    FromJson(*ProjectSettings::Get(), Json::Map{{"projectIndex", EnumName(edition)}}, "the chosen edition");
}
