#include "ground/data/tables/cResource.h"

#include "engine/device/AppFolders.h"

std::string cResource::TemporaryCachePath() { return AppFolders::TemporaryCache(); }
