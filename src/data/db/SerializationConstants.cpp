#include "data/db/SerializationConstants.h"

#include "data/tables/cResource.h"
#include "engine/PerRun.h"

#include <filesystem>

static PerRun<std::string> key;

std::string SerializationConstants::AES_IV() { return *key; }
void SerializationConstants::SetAES_IV(std::string hexkey) { *key = std::move(hexkey); }

void SerializationConstants::RemoveAllCache() {
    std::filesystem::remove_all(cResource::TemporaryCachePath() + "/Data/Cache");
}
