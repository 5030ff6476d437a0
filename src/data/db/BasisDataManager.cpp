/*
 * Reads the game's constants into a map from id to number, which BasisType::GetInt asks through
 * the manager.
 */
#include "data/db/BasisDataManager.h"

#include "core/Debugs.h"
#include "engine/Errors.h"
#include "engine/Numbers.h"

TABLE_MANAGER(BasisDataManager);

DEFINE_ENUM(BasisType, BASIS_TYPES)

int BasisType::GetInt() const {
    const auto manager = BasisDataManager::Instance();
    return manager ? manager->GetInt(this) : 0;
}

int BasisDataManager::GetInt(const BasisType* type) const {
    const auto found = values.find(type->Key);
    if (found != values.end()) return found->second;
    // An empty map means that nothing is read yet, so the miss is not logged.
    if (!values.empty()) Debugs::LogErrorFormat("기초 데이터 잘못된 사용 {0}", type->ToString());
    return 0;
}

void BasisDataManager::ReadData(OrvaneDB& db) {
    // Filled apart and moved in at the end, so an unknown or repeated id throws and leaves the old
    // values in place.
    std::map<int, int> read;
    for (const BasisData& row : db.GameDB()->ReadSQLData<BasisData>()) {
        if (!BasisType::GetByKey(row.id)) throw KeyError("Unknown BasisType ID: " + std::to_string(row.id));
        if (!read.emplace(row.id, Parse<int>(row.data)).second)
            throw KeyError("BasisData에 id가 겹침 id: " + std::to_string(row.id));
    }
    values = std::move(read);
}
