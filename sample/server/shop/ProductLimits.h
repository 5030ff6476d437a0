#pragma once
#include "sample/server/User.h"
#include "user/account/AccountLimitInfo.h"

/// How often an account has bought or crafted a limited product since its count last went back to 0:
///     if (limit > 0 && ProductLimits::Used(user, E_LIMIT_TYPE::GUILD, id, DAY_TYPE::WEEK)++ >= limit) ...
namespace ProductLimits {
uint8_t& Used(User& user, E_LIMIT_TYPE kind, int16_t product, DAY_TYPE reset);
/// Refuses with BUY_LIMITED; 0 and less allow any number.
void Check(User& user, E_LIMIT_TYPE kind, int16_t product, DAY_TYPE reset, int most);
} // namespace ProductLimits
