#include "features/shop/package/LimitedPackages.h"

#include "ground/core/util/CommonUtilText.h"
#include "ground/net/Response.h"
#include "ground/net/wire/RecordReader.h"

Promise<std::vector<LimitedPackage>> LimitedPackageService::GetLimitedPackages() {
    return Protocol::REQUEST_USER_LIMITED_PACKAGE_LIST->Request().Then(nullptr, [](const Response& response) {
        if (!response.IsSuccess())
            throw PurchaseException(PurchaseError::FailWithRCode, "", response.ResultCode);
        std::vector<LimitedPackage> packages;
        for (const Record& each : RecordReader("limited packages", *response.Body).Objects("1")) {
            const RecordReader read("limited package", *each);
            packages.push_back({read.Get<int>("1"), read.Get<int>("2"),
                                CommonUtil::LongToDateTime(read.Get<int64_t>("3")), read.Get<bool>("4")});
        }
        return packages;
    });
}
