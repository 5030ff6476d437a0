/*
 * Answers questions about an item's option by passing the rolled step to the option's game data,
 * with zero or empty text if there is no data.
 */
#include "user/items/BasicOptionData.h"

#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/OptionGameData.h"

bool BasicOptionData::IsOptionTimeValid() const {
    if (!option) return false;
    // The end date itself no longer counts as valid. A limit of another kind than a fixed date or
    // none makes the option invalid.
    if (option->timeLimitType == TimeLimit::FixedDate) return ServerTime() < option->timeLimitDate;
    return option->timeLimitType == TimeLimit::None;
}

OptionType BasicOptionData::m_optionType() const { return option ? option->optionType : OptionType{}; }
float BasicOptionData::m_nOptionValue() const { return option ? option->GetOptionValue(m_nValue) : 0; }
int BasicOptionData::m_nOptionValueInt() const { return option ? option->GetOptionValueInt(m_nValue) : 0; }

std::string BasicOptionData::m_strOption() const { return option ? option->GetOptionString(m_nValue, false) : ""; }
std::string BasicOptionData::m_strOptionName() const { return option ? option->desc : ""; }
std::string BasicOptionData::GetValueString() const { return option ? option->GetValueString(m_nValue) : ""; }
