#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/constants/BasisType.h"

struct BasisData {
    int id;
    uint8_t data_unit; // not used: BasisType defines the unit
    std::string data;
    ALL_COLUMNS(id, data_unit, data)
};

/// Contains the game's constants; read them through BasisType. Reading a constant in the wrong unit, or one that isn't
/// in the loaded table, logs an error and gives 0, false or an empty text.
class BasisDataManager : public OrvaneDataMono<BasisDataManager, eDataManagerType::BasisDataManager> {
public:
    using Value = std::variant<bool, int, std::string>;

    int GetInt(const BasisType* type) const;
    bool GetBool(const BasisType* type) const;
    std::string GetString(const BasisType* type) const;
    const Value* GetObject(const BasisType* type) const; // null if there is none
    bool isContainsKey(const BasisType* type) const { return GetObject(type) != nullptr; }

    void ReadData(OrvaneDB& db) override;

private:
    std::optional<std::unordered_map<int, Value>> basisDataDic; // by key
};
