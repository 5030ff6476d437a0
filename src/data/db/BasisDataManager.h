#pragma once
#include "data/db/BasisType.h"
#include "data/db/OrvaneDataMono.h"

struct BasisData {
    int id;
    uint8_t data_unit;
    std::string data;
    ALL_COLUMNS(id, data_unit, data)
};

/// Holds the game's constants; read them through BasisType.
class BasisDataManager : public OrvaneDataMono<BasisDataManager, eDataManagerType::BasisDataManager> {
public:
    /// 0 when the table lacks it, which is logged once there is a table.
    int GetInt(const BasisType* type) const;
    void ReadData(OrvaneDB& db) override;

private:
    std::map<int, int> values;
};
