#include "ground/data/tables/housing/HousingDataManager.h"
#include "sample/server/Basis.h"
#include "sample/server/field/Room.h"
#include "sample/server/housing/House.h"
#include "sample/server/shop/Charge.h"

// A house's size and looks, and how well others like it.

/// 1 widens a floor, 2 adds one, 3 narrows one; floors count from 1.
COMMAND(REQUEST_HOUSE_EXTEND) {
    enum Kind : uint8_t { Widen = 1, Add = 2, Narrow = 3 };
    House& house = House::Of(user);
    if (!house.IsBought()) throw Refused{ResultCode::NOTHING_HOUSE};
    const int kind = request.GetByte("1"), floor = request.GetByte("2") - 1, floors = house.FloorCount();
    auto widths = house.widths;
    if (kind == Add) {
        if (floor != floors || floors >= house.Grade().GetLimitFloorCount()) throw Refused{ResultCode::IS_MAX_SIZE};
        widths[floor] = House::BaseWidth;
    } else if (floor < 0 || floor >= floors || (kind != Widen && kind != Narrow)) {
        throw Refused{ResultCode::NOT_VALUE};
    } else {
        widths[floor] += kind == Widen ? House::WidthStep : -House::WidthStep;
    }
    const bool isStepped = std::ranges::is_sorted(widths, std::greater());
    if (!isStepped || widths[0] > house.Grade().house_width_limit || widths[std::max(floor, 0)] < House::BaseWidth)
        throw Refused{ResultCode::IS_MAX_SIZE};
    Charge(user, ePayType::ELLY, Basis(BasisType::HOUSE_EXTEND_DEFAULT_VALUE) + Basis(BasisType::HOUSE_EXTEND_STEP_VALUE) * (house.grade - 1));
    house.widths = widths;
}

COMMAND(REQUEST_SELECT_HOUSE_SKIN) {
    constexpr uint8_t skin = 1;
    House& house = House::Of(user);
    const bool isSkin = request.GetByte("1") == skin;
    const int16_t id = request.GetShort("2");
    if (id != 0 && !std::ranges::count(isSkin ? house.skins : house.backgrounds, id)) throw Refused{ResultCode::NOT_EXISTS};
    (isSkin ? house.skin : house.background) = id;
}

COMMAND(REQUEST_LIKE_HOUSE) {
    House& own = House::Of(user);
    const int uid = request.GetInt("1");
    if (uid == Belongings::Of(user).uid || own.likesGiven >= Basis(BasisType::HOUSE_LIKE_COUNT_LIMIT)) throw Refused{ResultCode::NOT_VALUE};
    for (auto& [id, account] : user.world.accounts)
        if (const Belongings* belongings = account.Kept<Belongings>(); belongings && belongings->uid == uid) {
            account.Of<House>().likes++;
            own.likesGiven++;
            return;
        }
    throw Refused{ResultCode::NOTHING_HOUSE};
}
