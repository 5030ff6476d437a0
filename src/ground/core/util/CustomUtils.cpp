#include "ground/core/util/CustomUtils.h"

#include "ground/core/Debugs.h"

void CustomUtils::LogMissingKey(const std::string& key) {
    Debugs::LogFormat("The given key was not present in the dictionary. ({0})", key);
}
