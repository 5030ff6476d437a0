#include "ground/data/tables/items/MakeData.h"

#include "engine/Errors.h"
#include "engine/Format.h"
#include "engine/Text.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/db/SQLDataBase.h"
#include "ground/data/tables/items/GiftData.h"

Records<MakeData> MakeData::Read(const SQLDataBase& db) {
    constexpr int directCrafting = 3156;
    const Ref<FeatureOptions> features = CustomConfig::FeatureOptions();
    if (features && features->ContainFeature(directCrafting))
        return db.ReadSQLDataQuery<MakeData>(Format("SELECT {0} FROM MakeData", ColumnNames));

    auto rows = db.ReadSQLDataQuery<MakeData>("SELECT " + Text::Replace(ColumnNames, "tab2", "0") + " FROM MakeData");
    for (const MakeData& row : rows)
        if (row.tab < 0 || row.tab > UINT8_MAX) throw OutOfRangeError(Format("MakeData.tab: {0} is no byte", row.tab));
    return rows;
}

bool MakeData::RemainPeriod() const {
    const DateTime start = DateTime::Parse(start_time), end = DateTime::Parse(end_time);
    const DateTime now = ServerTime();
    return start < now && now < end;
}

std::array<MakeData::RawMaterialColumnInfo, 5> MakeData::GetMatColumnInfoEnumerator() const {
    return {{{item_id_0, item_size_0, package_type_0},
             {item_id_1, item_size_1, package_type_1},
             {item_id_2, item_size_2, package_type_2},
             {item_id_3, item_size_3, package_type_3},
             {item_id_4, item_size_4, package_type_4}}};
}

std::vector<GiftData> MakeData::ToGiftDataList() const {
    std::vector<GiftData> gifts;
    for (const auto& column : GetMatColumnInfoEnumerator())
        AddGiftData(gifts, column.package_type, column.itemID, column.size);
    return gifts;
}

void MakeData::AddGiftData(std::vector<GiftData>& list, int giftType, int itemID, int itemSize) {
    if (itemID != 0 || itemSize != 0) list.emplace_back(static_cast<uint8_t>(giftType), itemID, itemSize);
}
