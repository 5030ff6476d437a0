#include "user/house/FurnitureInvenData.h"

#include "engine/Format.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "user/house/AccountHouseInfo.h"
#include "user/records/AccountState.h"

FurnitureInvenData::FurnitureInvenData(const GSObject& gained) {
    const RecordReader read("a gained piece of furniture", gained);
    read("1", seq)("5", trade);
    usingType = UsingType{read.Get<uint8_t>("2")};
    furniData = HousingDataManager::Instance()->GetFurniDataByID(read.Get<int16_t>("3"));
    if (furniData) appearanceID = furniData->appear_id;
}

bool FurnitureInvenData::IsTradable() const { return trade != 0 && furniData && furniData->m_group_id != 0; }

void FurnitureInvenData::Upgrade() {
    const auto* next = furniData ? HousingDataManager::Instance()->GetFurniDataByID(furniData->next_furni_id) : nullptr;
    if (!next) return;
    furniData = next;
    appearanceID = next->appear_id;
}

std::optional<GiftData> FurnitureInvenData::ToGiftData() const {
    return GiftData(GetOrvaneGoodsType(), furniData ? furniData->furni_id : 0, 1);
}

std::string FurnitureInvenData::GetName() const { return furniData ? furniData->furni_name() : ""; }

std::string FurnitureInvenData::GetLog() const {
    return Format("[ReceiveGoods] {0} 획득 {0}{1}", GetOrvaneGoodsType(), GetName());
}

int FurnitureInvenData::GetIcon() const { return furniData ? furniData->icon : 0; }

int FurnitureInvenData::CompareTo(const IOrvaneGoods* other) const {
    const auto* piece = dynamic_cast<const FurnitureInvenData*>(other);
    return piece ? Compare(seq, piece->seq) : 0;
}

void FurnitureInvenData::OnGain(bool) {
    const auto house = OwnAccount().AccountHouse;
    if (house && house->IsInvenDataListReceived())
        house->furnitureInvenDataList->push_back(std::static_pointer_cast<FurnitureInvenData>(shared_from_this()));
}
