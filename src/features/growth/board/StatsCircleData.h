#pragma once
#include "ground/data/tables/events/AccountBoradData.h"

enum class OptionType : int;

/// Texts for a circle of the account board.
namespace StatsCircleData {
OptionType OptionOf(const AccountBoradData& circle);
std::string GetBtnString(const AccountBoradData& circle);  // the circle's caption, including the price
std::string GetOptionName(const AccountBoradData& circle); // the bonus: "Attack 5"
} // namespace StatsCircleData
