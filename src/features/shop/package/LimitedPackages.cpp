#include "features/shop/package/LimitedPackages.h"

#include "ground/core/time/ServerTime.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/Response.h"
#include "ground/net/wire/RecordReader.h"

static std::vector<LimitedPackage> Read(const Record& reply) {
    std::vector<LimitedPackage> packages;
    for (const Record& each : RecordReader("limited packages", *reply).Objects("1")) {
        const RecordReader read("limited package", *each);
        const DateTime end = CommonUtil::LongToDateTime(read.Get<int64_t>("3"));
        packages.push_back({read.Get<int>("1"), read.Get<int>("2"), end, read.Get<bool>("4")});
    }
    return packages;
}

Promise<std::vector<LimitedPackage>> LimitedPackageService::GetLimitedPackages(RequestGuard& guard) {
    using Outcome = RequestGuard::Outcome;
    const Promise<std::vector<LimitedPackage>> result;
    const auto answered = [result](const RequestGuard::Answer& answer) {
        if (answer) try {
                return result.Resolve(Read(answer.reply));
            } catch (const FormatError& error) {
                return result.Reject(error);
            }
        if (answer.outcome == Outcome::NotSent) return result.Reject(CannotRequestException());
        const bool isRefused = answer.outcome == Outcome::Refused;
        result.Reject(PurchaseException(isRefused ? PurchaseError::FailWithRCode : PurchaseError::FailToSendProtocol,
                                        "", answer.code));
    };
    AskAndTell(guard, Protocol::REQUEST_USER_LIMITED_PACKAGE_LIST, Keys({}), {}, answered);
    return result;
}
