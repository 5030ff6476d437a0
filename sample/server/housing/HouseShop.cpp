#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/housing/House.h"
#include "sample/server/shop/Charge.h"

// The furniture seller: sells the house itself, furniture, skins and backgrounds

namespace {

enum Goods : int { Furniture = 0, Skin = 1, Background = 2, TheHouse = 4 };
constexpr int Diamonds = 1, Gold = 4; // currencies

bool IsOnSale(const World& world, const HouseShopData& goods) {
    const DateTime now = CommonUtil::LongToDateTime(world.Now());
    return goods.Start_Time() < now && now < goods.End_Time();
}

void AddLook(std::vector<int16_t>& owned, int id) {
    if (id == 0 || std::ranges::count(owned, id)) throw Refused{ResultCode::ALREADY_EXISTS};
    owned.push_back(static_cast<int16_t>(id));
}

} // namespace

COMMAND(REQUEST_BUY_HOUSE_SHOP) {
    House& house = House::Of(user);
    const HouseShopData* goods = SampleTable<&HouseShopData::shop_id>().Find(request.GetInt("1"));
    if (!goods || !IsOnSale(user.world, *goods)) throw Refused{ResultCode::NOT_EXISTS};
    const int price = goods->CaculatedPrice();
    if (request.GetInt("3") != price || request.GetInt("2") != (goods->IsCash() ? Diamonds : Gold))
        throw Refused{ResultCode::NOT_VALUE}; // the player agreed to a different price
    if (goods->goods_type == TheHouse) {
        if (house.IsBought()) throw Refused{ResultCode::ALREADY_EXISTS};
        if (PlayedBy(user).level < Basis(BasisType::HOUSE_BUY_LEVEL_LIMIT)) throw Refused{ResultCode::NOT_VALUE};
    } else if (!house.IsBought()) throw Refused{ResultCode::NOTHING_HOUSE};

    House bought = house;
    if (goods->goods_type == Skin) AddLook(bought.skins, goods->goods_index);
    if (goods->goods_type == Background) AddLook(bought.backgrounds, goods->goods_index);
    Charge(user, goods->IsCash() ? ePayType::DIA : ePayType::ELLY, price);
    house = std::move(bought);
    if (goods->goods_type == TheHouse) house.Buy(Basis(BasisType::HOUSE_FIRST_MAP_INDEX));
    if (goods->goods_type != Furniture) return;
    Happened(user, Deeds::FurniturePurchase);
    const GiftData gift(E_GIFT_TYPE::FURNI_ITEM, goods->goods_index, 1);
    if (HasRoomFor(user, gift)) return reply.PutGSObject("8", house.Give(user.world, gift.gift).Record());
    KeepInMail(user, gift);
    reply.PutBool("m", true);
}

COMMAND(REQUEST_MY_HOUSE_SKIN_LIST) {
    const House& house = House::Of(user);
    const auto list = std::make_shared<GSArray>();
    const auto add = [&](uint8_t kind, const std::vector<int16_t>& owned) {
        for (const int16_t id : owned) list->AddGSObject(Keys({{"1", kind}, {"2", id}}));
    };
    add(Skin, house.skins);
    add(Background, house.backgrounds);
    reply.PutGSArray("1", list);
}
