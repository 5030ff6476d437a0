#include "sample/server/shop/Payments.h"

#include "ground/core/time/ServerTime.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/field/Veteran.h"

static constexpr size_t PageSize = 10;

static int MonthAt(long long time) {
    const DateTime day = CommonUtil::LongToDateTime(time);
    return day.Year() * 12 + day.Month();
}

int Payments::PaidThisMonth(long long now) const {
    int paid = 0;
    for (const Payment& each : all)
        if (MonthAt(each.at) == MonthAt(now)) paid += each.amount;
    return paid;
}

int Payments::PayableAMonth() const {
    constexpr int most[] = {0, 50'000, 200'000, 10'000'000}; // by age group
    return most[age];
}

COMMAND(REQUEST_BILLING_HISTORY) {
    auto latestFirst = user.account->Of<Payments>().all;
    std::ranges::reverse(latestFirst);
    const auto [page, hasNext] = PageOf(latestFirst, request.GetInt("1"), PageSize);
    const auto listed = std::make_shared<GSArray>();
    for (const Payments::Payment& each : page)
        listed->AddGSObject(Keys({{"1", each.cid}, {"2", each.title}, {"3", int64_t{each.at}}}));
    reply.PutGSArray("1", listed);
    reply.PutBool("2", hasNext);
}

static void TellQuota(User& user, GSObject& reply) {
    const Payments& payments = user.account->Of<Payments>();
    reply.PutByte("1", payments.age);
    reply.PutInt("2", payments.PaidThisMonth(user.world.Now()));
    reply.PutInt("3", payments.PayableAMonth());
}

COMMAND(REQUEST_USER_BILLING_AGE_QUOTA_INFO) { TellQuota(user, reply); }

COMMAND(REQUEST_USER_BILLING_AGE_QUOTA_CHANGE) {
    const uint8_t age = request.GetByte("1");
    if (age < 1 || age > 3) throw Refused{ResultCode::NOT_VALUE};
    user.account->Of<Payments>().age = age;
    TellQuota(user, reply);
}

VETERAN(RememberPayments) {
    constexpr int pouch = 102201, starter = 102203, count = 12;
    constexpr long long day = 86'400'000;
    for (int i = 0; i < count; i++)
        user.account->Of<Payments>().all.push_back(
            {hero.cid, i == 0 ? starter : pouch, user.world.Now() - (count - i) * 9 * day, 1200});
}
