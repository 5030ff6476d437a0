#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/constants/BasisType.h"

struct BasisData {
    int id;
    uint8_t data_unit; // not used: the constant's own unit decides
    std::string data;
    ALL_COLUMNS(id, data_unit, data)
};

/// Holds the game's constants; read them through BasisType. Asking in another unit than the constant's is logged, and
/// so is, once the table is read, asking for one that it lacks; both give 0, false or the empty text.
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
