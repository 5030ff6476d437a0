#include "ground/data/db/OrvaneDataDBType.h"

#include "engine/device/Preferences.h"

#define ROW(name, key, tableName, endsInDB, mainDB, manager) \
    {key, tableName, endsInDB, OrvaneMainDBType::mainDB, eDataManagerType::manager},
DEFINE_ENUM_WITH(OrvaneDataDBType, DATA_DB_TYPES, ROW)
#undef ROW

void OrvaneDataDBType::ClearVersion(const OrvaneDataDBType& target) {
    Preferences::Remove(target.GetDataTypeKey());
    Preferences::Save();
}

void OrvaneDataDBType::ClearVersionPrefsData() {
    for (const OrvaneDataDBType& type : GetValues()) Preferences::Remove(type.GetDataTypeKey());
    Preferences::Save();
}
