#include "user/house/AccountHouseInfo.h"

#include "ground/core/CatchAndLog.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/house/FurnitureInvenData.h"
#include "user/records/AccountState.h"

AccountHouseInfo& OwnHouse() { return *OwnAccount().AccountHouse; }

int AccountHouseInfo::InvenCount() const {
    return BasisType::FURNI_INVEN_DEFAULT_SLOT->GetInt() + furniture_inven_count;
}

int AccountHouseInfo::RemainInvenCount() const {
    return InvenCount() - (furnitureInvenDataList ? static_cast<int>(furnitureInvenDataList->size()) : 0);
}

std::shared_ptr<FurnitureInvenData> AccountHouseInfo::FindFurniture(int64_t seq) const {
    if (furnitureInvenDataList)
        for (const auto& piece : *furnitureInvenDataList)
            if (piece->seq == seq) return piece;
    return nullptr;
}

void AccountHouseInfo::RemoveFurniture(int64_t seq) {
    if (furnitureInvenDataList) std::erase(*furnitureInvenDataList, FindFurniture(seq));
}

void AccountHouseInfo::GetHousingInven(std::function<void(FurnitureInven&)> onRefreshed) {
    if (const auto all = furnitureInvenDataList) return onRefreshed ? onRefreshed(*all) : void();
    if (onRefreshed) waiting.push_back(std::move(onRefreshed));
    guard.Ask(Protocol::REQUEST_HOUSE_INVEN_LIST, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        const auto callers = std::exchange(waiting, {});
        if (!answer) return;
        Read(*answer.reply);
        const auto all = furnitureInvenDataList; // copied, as a callback may destroy this house
        for (const auto& call : callers) call(*all);
    });
}

static std::shared_ptr<FurnitureInvenData> ReadPiece(ByteArray bytes) {
    const auto piece = std::make_shared<FurnitureInvenData>();
    piece->seq = bytes.ReadLong();
    piece->usingType = FurnitureInvenData::UsingType{bytes.ReadByte()};
    const auto tables = HousingDataManager::Instance();
    piece->furniData = tables->GetFurniDataByID(bytes.ReadShort());
    const int shownAs = bytes.ReadShort();
    piece->trade = bytes.ReadByte();
    if (!piece->furniData) throw FormatError("there is no such furniture");
    const FurniData* look = shownAs != 0 ? tables->GetFurniDataByID(shownAs) : piece->furniData;
    piece->appearanceID = (look ? look : piece->furniData)->appear_id;
    return piece;
}

void AccountHouseInfo::Read(const GSObject& reply) {
    const auto pieces = RecordReader("the furniture", reply).Or<std::shared_ptr<GSArray>>("1", {});
    furnitureInvenDataList = std::make_shared<FurnitureInven>();
    for (size_t i = 0; pieces && i < pieces->Size(); i++)
        CatchAndLog("a piece of furniture",
                    [&] { furnitureInvenDataList->push_back(ReadPiece(*pieces->GetByteArray(i))); });
}
