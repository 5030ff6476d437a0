#include "ground/data/tables/items/MakeData.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"

COMMAND(REQUEST_FIRST_VISIT_MAP_REWARD) {
    const int map = request.GetInt("1");
    if (map != Room::Of(user).map.Map) throw Refused{ResultCode::NOT_VALUE};
    for (const MakeData& row : SampleTable<&MakeData::make_id>().Rows()) {
        if (row.make_type != MakeData::FirstVisitReward || row.npc_id != map) continue;
        int& claimed = Belongings::Of(user).firstVisits;
        const int flag = 1 << ((row.limit_id + 31) & 31);
        if (claimed & flag) throw Refused{ResultCode::ALREADY_EXISTS};
        claimed |= flag;
        std::vector<GiftData> gifts;
        for (const auto& column : row.GetMatColumnInfoEnumerator())
            if (column.IsColumnValid())
                gifts.emplace_back(static_cast<uint8_t>(column.package_type), column.itemID, column.size);
        return reply.PutGSArray("1", Pay(user, gifts));
    }
    throw Refused{ResultCode::NOT_EXISTS};
}
