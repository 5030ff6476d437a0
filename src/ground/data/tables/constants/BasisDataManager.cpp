#include "ground/data/tables/constants/BasisDataManager.h"

#include "engine/Errors.h"
#include "engine/Numbers.h"
#include "ground/core/Debugs.h"

TABLE_MANAGER(BasisDataManager);

namespace {

void ReportWrongUse(const BasisType* type) { Debugs::LogErrorFormat("기초 데이터 잘못된 사용 {0}", type->ToString()); }

template <class T>
T Held(const BasisDataManager::Value* value) {
    const T* held = std::get_if<T>(value);
    return held ? *held : T();
}

BasisDataManager::Value ValueOf(const BasisType& type, const std::string& data) {
    if (type.Data_Unit == DataUnit::BOOLEAN) return data != "0";
    if (type.Data_Unit == DataUnit::STRING) return data;
    int number;
    if (TryParse(data, number)) return number;
    throw FormatError(Format("BasisData.data holds '{0}' for id {1}, which is no whole number", data, type.Key));
}

} // namespace

int BasisDataManager::GetInt(const BasisType* type) const {
    if (!type->IsInteger()) ReportWrongUse(type);
    return Held<int>(GetObject(type));
}

bool BasisDataManager::GetBool(const BasisType* type) const {
    if (type->Data_Unit != DataUnit::BOOLEAN) Debugs::LogErrorFormat("기초 데이터 잘못된 사용. {0}", type->ToString());
    return Held<bool>(GetObject(type));
}

std::string BasisDataManager::GetString(const BasisType* type) const {
    if (type->Data_Unit != DataUnit::STRING) ReportWrongUse(type);
    return Held<std::string>(GetObject(type));
}

const BasisDataManager::Value* BasisDataManager::GetObject(const BasisType* type) const {
    if (!basisDataDic) return nullptr;
    const auto found = basisDataDic->find(type->Key);
    if (found != basisDataDic->end()) return &found->second;
    ReportWrongUse(type);
    return nullptr;
}

void BasisDataManager::ReadData(OrvaneDB& db) {
    std::unordered_map<int, Value> read;
    for (const BasisData& row : db.GameDB()->ReadSQLData<BasisData>()) {
        const BasisType* type = BasisType::GetByKey(row.id);
        if (!type) {
            const std::string message = "Unknown BasisType ID: " + std::to_string(row.id);
            Debugs::LogError(message);
            throw KeyError(message);
        }
        if (read.contains(row.id)) throw KeyError("BasisData에 id가 겹침 id: " + std::to_string(row.id));
        read.emplace(row.id, ValueOf(*type, row.data));
    }
    basisDataDic = std::move(read);
    Report_Progress_Read(0.5f);
}
