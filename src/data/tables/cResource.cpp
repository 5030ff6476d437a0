#include "data/tables/cResource.h"

#include "engine/AppFolders.h"

std::string cResource::TemporaryCachePath() { return AppFolders::TemporaryCache(); }
