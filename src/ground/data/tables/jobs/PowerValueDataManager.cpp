/*
 * Loads the battle power rates and splits them by type into two tables, one searched by option
 * type and the other by power value type.
 */
#include "ground/data/tables/jobs/PowerValueDataManager.h"

TABLE_MANAGER(PowerValueDataManager);

float PowerValueDataManager::GetRateByOptionType(OptionType eType) const {
    const PowerValueData* row = m_OptionDataListByOptionType.Find(static_cast<int>(eType));
    return row ? row->m_fRate : 0;
}

float PowerValueDataManager::GetRateByPowerType(E_POWER_VALUE_TYPE eType) const {
    const PowerValueData* row = m_OptionDataListByPowerValue.Find(static_cast<int>(eType));
    // A neutral factor: a value multiplied by it stays the same.
    return row ? row->m_fRate : 1;
}

void PowerValueDataManager::ReadData(OrvaneDB& db) {
    Records<PowerValueData> options, figures;
    for (const PowerValueData_DB& row : db.GameDB()->ReadSQLData<PowerValueData_DB>("PowerValueData")) {
        const E_POWER_VALUE_TYPE type{row.type};
        // Rows of other types must stay out of the option table, or their option_type_id would
        // answer lookups for an option that they don't describe.
        Records<PowerValueData>& rates = type == E_POWER_VALUE_TYPE::OPTION ? options : figures;
        rates.Add() = {row.id, type, OptionType{row.option_type_id}, row.source_per_value};
    }
    m_OptionDataListByOptionType.Set(std::move(options));
    m_OptionDataListByPowerValue.Set(std::move(figures));
}
