#pragma once
#include "ground/core/edition/ProjectType.h"

#include <cstdlib>
#include <optional>

/// The edition of tests that don't choose one: `EDITION=3 ./test shop`.
inline std::optional<ProjectType> GivenEdition() {
    const char* number = std::getenv("EDITION");
    return number ? std::optional(ProjectType{std::atoi(number)}) : std::nullopt;
}
