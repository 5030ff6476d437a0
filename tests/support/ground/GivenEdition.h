#pragma once
#include "ground/core/edition/ProjectType.h"

#include <cstdlib>
#include <optional>

/// The edition of a test that names none: `EDITION=3 ./test shop`.
inline std::optional<ProjectType> GivenEdition() {
    const char* number = std::getenv("EDITION");
    return number ? std::optional(ProjectType{std::atoi(number)}) : std::nullopt;
}
