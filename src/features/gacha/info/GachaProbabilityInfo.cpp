#include "features/gacha/info/GachaProbabilityInfo.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/net/wire/RecordReader.h"

using OddsInfo = GachaProbabilityInfo;

GachaProbabilityInfo OddsInfo::Of(const Record& reply) {
    const RecordReader read("odds", *reply);
    OddsInfo info{read.Get<int64_t>("1"), {}};
    const int count = read.Get<int>("2");
    if (count < 1) return info;
    auto bytes = read.Bytes("3");
    for (int i = 0; i < count; i++) {
        const auto kind = bytes.Next<uint8_t>();
        const int id = bytes.Next<int>();
        info.WeightInfos.push_back({GiftData(kind, id, 1), bytes.Next<int64_t>()});
    }
    return info;
}

static const Tier* GradeOf(const GiftData& gift) {
    if (gift.Kind() == E_GIFT_TYPE::ITEM)
        if (const auto* item = ItemDataManager::Instance()->GetItemData(gift.gift, [] {})) return item->Tier;
    if (gift.Kind() == E_GIFT_TYPE::PET)
        if (const auto* pet = PetDataManager::Instance()->GetPetDataByID(gift.gift)) return pet->Tier;
    return nullptr;
}

OddsInfo::WeightInfo::Kind OddsInfo::WeightInfo::Group() const {
    if (!GradeOf(gift)) return Other;
    return gift.Kind() == E_GIFT_TYPE::PET ? Pet : Item;
}
const Tier& OddsInfo::WeightInfo::Grade() const {
    const ::Tier* grade = GradeOf(gift);
    return grade ? *grade : *::Tier::NONE;
}

std::string OddsInfo::Percent(int64_t weight) const {
    const std::string exact = CommonUtil::GetPercentText(weight, TotalWeight, "");
    return exact.substr(0, std::min(exact.find('.'), exact.size() - 1) + 3) + "%";
}
