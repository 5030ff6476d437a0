#include "ground/data/tables/items/MakeData.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/server/SampleTables.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"

/// The sample world's towns give gold.
COMMAND(REQUEST_FIRST_VISIT_MAP_REWARD) {
    const int map = request.GetInt("1");
    if (map != Room::Of(user).map.Map) throw Refused{ResultCode::NOT_VALUE};
    for (const MakeData& row : SampleTable<&MakeData::make_id>().Rows()) {
        if (row.make_type != MakeData::FirstVisitReward || row.npc_id != map) continue;
        int& claimed = Belongings::Of(user).firstVisits;
        const int flag = 1 << ((row.limit_id + 31) & 31);
        if (claimed & flag) throw Refused{ResultCode::ALREADY_EXISTS};
        claimed |= flag;
        const int gold = row.item_size_0;
        const auto goods = std::make_shared<GSArray>();
        goods->AddGSObject(WireRecords::GainedCurrency(E_GIFT_TYPE::GOLD, gold, EarnGold(user, gold)));
        return reply.PutGSArray("1", goods);
    }
    throw Refused{ResultCode::NOT_EXISTS};
}
