#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/PortalListData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/Charge.h"

static void Carry(User& user, const PortalListData& warp) {
    user.AfterReply(
        [&user, &warp] { Room::Arrive(user, warp.target_map_index, warp.target_map_x, warp.target_map_y); });
}

COMMAND(REQUEST_ENTER_FIELD_PORTAL) {
    const OwnedCharacter& character = PlayedBy(user);
    const PortalListData* warp = SampleTable<&PortalListData::id>().Find(request.GetInt("1"));
    if (!warp || warp->map_index != Room::Of(user).map.Map || character.level < warp->level_limit)
        throw Refused{ResultCode::NOT_EXISTS};
    if (character.hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    Charge(user, ePayType::ELLY, warp->price);
    Carry(user, *warp);
}

ITEM_USE(PORTAL_ITEM) {
    const ItemData_DB& kind = *SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id);
    const PortalListData* warp = SampleTable<&PortalListData::id>().Find(kind.item_value_min);
    if (!warp || PlayedBy(user).level < kind.level) throw Refused{ResultCode::NOT_EXISTS};
    Carry(user, *warp);
}
