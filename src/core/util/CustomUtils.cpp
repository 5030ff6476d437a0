/*
 * Logs the key of a failed look-up as information only.
 */
#include "core/util/CustomUtils.h"

#include "engine/Log.h"

void CustomUtils::LogMissingKey(const std::string& key) {
    PlatformLog::Info(Format("The given key was not present in the dictionary. ({0})", key));
}
