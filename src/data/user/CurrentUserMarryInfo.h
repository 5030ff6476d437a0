#pragma once
#include "engine/DateTime.h"

/// A character's marriage.
struct CurrentUserMarryInfo {
    bool IsMarried = false; // the wedding has taken place
    DateTime WeddingDate;
};
