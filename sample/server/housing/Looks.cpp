#include "ground/data/tables/housing/HousingDataManager.h"
#include "sample/server/Basis.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/field/Room.h"
#include "sample/server/housing/Neighbours.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/social/Friendships.h"

#include <ranges>

// A house's size, looks and likes

/// Request types: 1 widens a floor, 2 adds one, 3 narrows one. Floors count from 1.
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
    const int basic = Basis(BasisType::HOUSE_EXTEND_DEFAULT_VALUE), step = Basis(BasisType::HOUSE_EXTEND_STEP_VALUE);
    Charge(user, ePayType::ELLY, kind == Add ? 10 * basic : basic + step * (house.grade - 1));
    house.widths = widths;
    House::ShowGuests(user);
}

COMMAND(REQUEST_SELECT_HOUSE_SKIN) {
    constexpr uint8_t skin = 1;
    House& house = House::Of(user);
    const bool isSkin = request.GetByte("1") == skin;
    const int16_t id = request.GetShort("2");
    if (id != 0 && !std::ranges::count(isSkin ? house.skins : house.backgrounds, id))
        throw Refused{ResultCode::NOT_EXISTS};
    (isSkin ? house.skin : house.background) = id;
    House::ShowGuests(user);
}

/// The current season of the ranking by likes; 0 between two seasons.
static int SeasonOf(World& world) {
    const DateTime now = CommonUtil::LongToDateTime(world.Now());
    for (const LikeSeasonData& season : SampleTable<&LikeSeasonData::rank_id>().Rows())
        if (season.Start_Date() <= now && now <= season.End_Date()) {
            SettleNeighbours(world, season.rank_id);
            return season.rank_id;
        }
    return 0;
}

COMMAND(REQUEST_LIKE_HOUSE) {
    uint8_t& given = House::Of(user).LikesGiven(user.world.Now());
    const int uid = request.GetInt("1");
    if (uid == Belongings::Of(user).uid || given >= Basis(BasisType::HOUSE_LIKE_COUNT_LIMIT))
        throw Refused{ResultCode::NOT_VALUE};
    Account& owner = OwnerOf(user.world, uid);
    House& house = owner.Of<House>();
    if (const int season = SeasonOf(user.world)) house.SeasonLikes(season)++;
    house.likes++;
    given++;
    if (const auto room = house.room.lock())
        room->Tell(Protocol::REQUEST_LIKE_HOUSE, Keys({{"l", house.likes}}), &user);
    constexpr int likedText = 985323;
    for (User& each : user.world.users)
        if (each.account == &owner && Room::Find(each))
            TellOfFriend(user.world, PlayedBy(each).cid, likedText, PlayedBy(user));
}

static const OwnedCharacter& MainOf(const Belongings& own) {
    const auto main = std::ranges::find(own.characters, own.mainCid, &OwnedCharacter::cid);
    return main == own.characters.end() ? own.characters.front() : *main;
}

static std::vector<Account*> Owners(World& world) {
    std::vector<Account*> owners = HouseOwners(world);
    std::erase_if(owners, [](Account* each) { return each->Of<Belongings>().characters.empty(); });
    return owners;
}

/// Page by page. Equal numbers of likes share a rank.
COMMAND(REQUEST_LIKE_RANK_LIST) {
    constexpr int pageSize = 20;
    const int season = SeasonOf(user.world);
    if (!season) throw Refused{ResultCode::NOT_LIKE_SEASON};
    const auto likes = [season](Account* each) { return each->Of<House>().SeasonLikes(season); };
    std::vector<Account*> owners = Owners(user.world);
    std::ranges::stable_sort(owners, std::greater(), likes);
    const auto rows = std::make_shared<GSArray>();
    for (Account* owner : PageOf(owners, request.GetInt("1") - 1, pageSize).first) {
        const House& house = owner->Of<House>();
        const Belongings& own = owner->Of<Belongings>();
        const auto rank = 1 + std::ranges::count_if(owners, [&](Account* each) { return likes(each) > likes(owner); });
        rows->AddGSObject(Keys({{"1", own.uid},
                                {"2", likes(owner)},
                                {"3", static_cast<int16_t>(rank)},
                                {"4", MainOf(own).name},
                                {"s", house.skin},
                                {"b", house.background},
                                {"ci", MainOf(own).cid}}));
    }
    reply.PutGSArray("a", rows);
    const House& own = House::Of(user);
    if (request.ContainsKey("2"))
        reply.PutGSObject("1", Keys({{"ls", likes(user.account)}, {"3", own.skin}, {"4", own.background}}));
}

COMMAND(REQUEST_HOUSE_HOT_LIST) {
    constexpr size_t shown = 10;
    const auto rows = std::make_shared<GSArray>();
    std::vector<Account*> owners = Owners(user.world);
    std::ranges::stable_sort(owners, std::greater(), [](Account* each) {
        House& house = each->Of<House>();
        return std::pair(house.DecoPoints(), house.likes);
    });
    for (Account* owner : owners) {
        if (rows->Size() == shown) break;
        House& house = owner->Of<House>();
        const Belongings& own = owner->Of<Belongings>();
        const auto bytes = std::make_shared<ByteArray>();
        bytes->WriteInt(own.uid);
        bytes->WriteShort(house.skin);
        bytes->WriteShort(house.background);
        for (const int number : {0, 0, house.DecoPoints(), 0, 0}) bytes->WriteInt(number);
        rows->AddGSObject(Keys({{"1", bytes}, {"2", std::string()}, {"3", MainOf(own).name}, {"ci", MainOf(own).cid}}));
    }
    reply.PutGSArray("1", rows);
}
