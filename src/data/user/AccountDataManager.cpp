#include "data/user/AccountDataManager.h"

#include "core/Debugs.h"
#include "ui/framework/OrvaneUIManager.h"

#include <algorithm>
#include <map>

TABLE_MANAGER(AccountDataManager);

void AccountDataManager::SetFreeDia(int count) {
    freeDia = count;
    OnChangeGoods();
}

void AccountDataManager::SetPaidDia(int count) {
    paidDia = count;
    OnChangeGoods();
}

void AccountDataManager::SetBlueDia(int64_t count) {
    blueDia = count;
    OnChangeGoods();
}

void AccountDataManager::SetMileage(int count) {
    mileage = count;
    OnChangeGoods();
}

void AccountDataManager::UseDia(int useCount) {
    if (Dia() < useCount)
        OrvaneUIManager::DebugBreakPopup(
            Format("지닌 전체 다이아({0}) 보다 많은 다이아({1})를 사용하였습니다.", Dia(), useCount));
    const int fromFree = std::min(useCount, freeDia);
    if (fromFree > 0) SetFreeDia(freeDia - fromFree);
    if (useCount > fromFree) SetPaidDia(paidDia - (useCount - fromFree));
}

void AccountDataManager::ReadData(OrvaneDB& db) {
    std::map<int, CostumeBookRewardData> byLevel;
    for (const CostumeBookRewardData& row : db.GameDB()->ReadSQLData<CostumeBookRewardData>())
        if (!byLevel.emplace(row.Level, row).second) Debugs::LogError("The key already exists");
    Records<CostumeBookRewardData> rows;
    for (const auto& [level, row] : byLevel) rows.Add() = row;
    CostumeBookRewardTable.Set(std::move(rows));
}
