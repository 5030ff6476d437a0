#pragma once
#include "sample/server/User.h"
#include "user/account/AccountLimitInfo.h"

/// How often an account has bought or crafted a limited product since the last reset:
///     if (limit > 0 && ProductLimits::Used(user, E_LIMIT_TYPE::GUILD, id, DAY_TYPE::WEEK)++ >= limit) ...
namespace ProductLimits {
uint8_t& Used(User& user, E_LIMIT_TYPE kind, int16_t product, DAY_TYPE reset);
/// Refuses with BUY_LIMITED if the limit is reached. 0 or less: no limit.
void Check(User& user, E_LIMIT_TYPE kind, int16_t product, DAY_TYPE reset, int most);
} // namespace ProductLimits
