#include "ground/core/EnumBaseType.h"

#include "engine/Log.h"

void ReportMissingEnumKey(const std::string& key, const std::type_info& type) {
    PlatformLog::Error("Not find key: " + key + ", Check the static field: " + TypeName(type));
}
