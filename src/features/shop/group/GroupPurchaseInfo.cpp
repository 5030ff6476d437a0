#include "features/shop/group/GroupPurchaseInfo.h"

#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/net/wire/RecordReader.h"
#include "user/slots/CommonUtilRewards.h"

using namespace GroupPurchase;

ProductInfo::ProductInfo(const Record& record) {
    constexpr int mostSteps = 5;
    const RecordReader read("group purchase", *record);
    const auto limit = [&](const char* key) {
        const int most = read.Get<int>(key);
        return most == 0 ? NoLimit : most;
    };
    ID = read.Get<int>("1");
    SortOrder = read.Get<uint8_t>("2");
    PayType = ::PayType::GetPayType(int{read.Get<uint8_t>("3")});
    if (!PayType) throw FormatError("A group purchase in an unknown currency");
    PayValue = read.Get<int>("4");
    Product = GiftData(read.Get<uint8_t>("5"), read.Get<int>("6"), read.Get<int>("7"));
    MaxSellCount = limit("8");
    MaxSellCountPerUser = limit("9");
    IsTradable = read.Get<uint8_t>("10") == 1;
    for (int step = 1; step <= mostSteps && read.Has(Format("d{0}_n", step)); step++) {
        const int value = read.Get<int>(Format("d{0}_r", step));
        const int64_t percent = PayValue == 0 ? 0 : int64_t{value} * 100 / PayValue;
        DiscountSteps.push_back({read.Get<int>(Format("d{0}_n", step)), value, static_cast<uint8_t>(percent)});
    }
    ToTalSoldCount = read.Get<int>("t_n");
    MyPurchaseCount = read.Get<int>("m_n");
}

std::string ProductInfo::ProductName() const { return CommonUtil::GetGiftDataToName(Product); }

int ProductInfo::GetCurrentStep() const {
    for (int step = static_cast<int>(DiscountSteps.size()) - 1; step >= 0; step--)
        if (DiscountSteps[step].NeedCount <= ToTalSoldCount) return step;
    return -1;
}

int ProductInfo::CalculatePayback() const {
    const int step = GetCurrentStep();
    return step < 0 ? 0 : DiscountSteps[step].DiscountValue;
}

bool ProductInfo::CanBuyProduct(int wantCount) const {
    return MaxSellCountPerUser - wantCount >= MyPurchaseCount && MaxSellCount - wantCount >= ToTalSoldCount;
}

float ProductInfo::Progress() const {
    const int count = static_cast<int>(DiscountSteps.size()), reached = GetCurrentStep() + 1;
    if (reached == count) return count ? 1 : 0;
    const int from = reached == 0 ? 0 : DiscountSteps[reached - 1].NeedCount;
    const int length = DiscountSteps[reached].NeedCount - from; // positive, since the next step isn't reached yet
    const float part = length <= 0 ? 0 : static_cast<float>(ToTalSoldCount - from) / static_cast<float>(length);
    return (static_cast<float>(reached) + part) / static_cast<float>(count);
}

bool SeasonInfo::IsValid() const { return EndTime > ServerTime(); }
