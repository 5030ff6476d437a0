/*
 * Gives the battle power rate of an option or a basic stat, each from its own table because their
 * keys differ.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/jobs/PowerValueData.h"

class PowerValueDataManager : public OrvaneDataMono<PowerValueDataManager, eDataManagerType::PowerValueDataManager> {
public:
    float GetRateByOptionType(OptionType eType) const;        // 0 if there is no row
    float GetRateByPowerType(E_POWER_VALUE_TYPE eType) const; // 1 if there is no row
    void ReadData(OrvaneDB& db) override;

private:
    // Holds only rows of type OPTION.
    Table<&PowerValueData::m_eOptionType> m_OptionDataListByOptionType;
    // Holds the rows of all other types.
    Table<&PowerValueData::m_ePowerValueType> m_OptionDataListByPowerValue;
};
