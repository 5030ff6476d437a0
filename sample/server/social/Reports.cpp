#include "sample/server/User.h"
#include "sample/server/events/ServerDay.h"

namespace {
struct Reports {
    long long day = 0;
    int sent = 0; // on that day
};
} // namespace

COMMAND(REQUEST_REPORT_CHAR) {
    constexpr int most = 3;
    Reports& own = user.account->Of<Reports>();
    if (const long long today = ServerDay(user.world); std::exchange(own.day, today) != today) own.sent = 0;
    const bool isTaken = own.sent < most;
    own.sent += isTaken;
    // This command has no automatic reply, so the answer is a push message.
    const ResultCode* code = isTaken ? ResultCode::SUCCESS : ResultCode::REPORT_LIMIT;
    user.Send(Protocol::REQUEST_REPORT_CHAR, Keys({{"0", static_cast<uint8_t>(code->Key)}}));
}
