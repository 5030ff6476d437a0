#include "ground/data/db/OrvaneDataDBType.h"

#include "engine/device/Preferences.h"

// What the rows name.
using enum eDataManagerType;
static constexpr auto GameDB = OrvaneMainDBType::GameDB, TileDB = OrvaneMainDBType::TileDB,
                      ClientDB = OrvaneMainDBType::ClientDB;

DEFINE_ENUM(OrvaneDataDBType, DATA_DB_TYPES)

void OrvaneDataDBType::ClearVersion(const OrvaneDataDBType& target) {
    Preferences::Remove(target.GetDataTypeKey());
    Preferences::Save();
}

void OrvaneDataDBType::ClearVersionPrefsData() {
    for (const OrvaneDataDBType& type : GetValues()) Preferences::Remove(type.GetDataTypeKey());
    Preferences::Save();
}
