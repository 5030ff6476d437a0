#pragma once
#include "ground/data/tables/events/AccountBoradData.h"

enum class OptionType : int;

/// A circle of the account board in words.
namespace StatsCircleData {
OptionType OptionOf(const AccountBoradData& circle);
std::string GetBtnString(const AccountBoradData& circle);  // the caption of a circle, with its price
std::string GetOptionName(const AccountBoradData& circle); // what it grants: "Attack 5"
} // namespace StatsCircleData
