#include "data/tables/maps/MapInfoData.h"
#include "data/tables/maps/PortalListData.h"
#include "sample/server/SampleTables.h"
#include "sample/server/field/Room.h"

COMMAND(REQUEST_ENTER_FIELD_PORTAL) {
    OwnedCharacter& character = PlayedBy(user);
    const PortalListData* warp = SampleTable<&PortalListData::id>().Find(request.GetInt("1"));
    if (!warp || warp->map_index != Room::Of(user).map.Map || character.level < warp->level_limit)
        throw Refused{ResultCode::NOT_EXISTS};
    if (character.hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    if (character.gold < warp->price) throw Refused{ResultCode::NOT_ENOUGHT_GOLD};
    character.gold -= warp->price;
    user.AfterReply(
        [&user, warp] { Room::Enter(user, warp->target_map_index, warp->target_map_x, warp->target_map_y); });
}
