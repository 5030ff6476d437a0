#include "ground/data/tables/constants/BasisType.h"

#include "ground/data/tables/constants/BasisDataManager.h"

DEFINE_ENUM(DataUnit, DATA_UNITS)
DEFINE_ENUM(BasisType, BASIS_TYPES)

static constexpr auto manager = OrvaneDataManager::basisDataManager;

int BasisType::GetInt(int) const {
    return manager && (Data_Unit == DataUnit::INTEGER || Data_Unit == DataUnit::PERCENT) ? manager->GetInt(this) : 0;
}

float BasisType::GetFloat(int) const {
    const float unit = Data_Unit == DataUnit::PERCENT ? 0.01f : Data_Unit == DataUnit::PERMILLE ? 0.001f : 0;
    return manager && unit != 0 ? static_cast<float>(manager->GetInt(this)) * unit : 0;
}

bool BasisType::GetBool(int) const { return manager && Data_Unit == DataUnit::BOOLEAN && manager->GetBool(this); }

std::string BasisType::GetString(int) const {
    return manager && Data_Unit == DataUnit::STRING ? manager->GetString(this) : "";
}
