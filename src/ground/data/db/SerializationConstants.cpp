/*
 * Holds the database key for the current run behind one mutex, so that a worker opening a database
 * never reads a half-written key, and deletes the cached tables on request.
 */
#include "ground/data/db/SerializationConstants.h"

#include "engine/PerRun.h"
#include "ground/data/tables/cResource.h"

#include <filesystem>
#include <mutex>

static PerRun<std::string> key;
static std::mutex constantsLock; // worker threads open the databases

std::string SerializationConstants::AES_IV() {
    std::lock_guard guard(constantsLock);
    return *key;
}

void SerializationConstants::SetAES_IV(std::string hexkey) {
    std::lock_guard guard(constantsLock);
    *key = std::move(hexkey);
}

void SerializationConstants::RemoveAllCache() {
    std::filesystem::remove_all(cResource::TemporaryCachePath() + "/Data/Cache");
}
