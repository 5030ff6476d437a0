#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/housing/HousingLayers.h"
#include "sample/server/Basis.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/housing/House.h"
#include "sample/server/shop/Charge.h"

#include <set>

// An account's furniture: where it is, and the slots for it

namespace {

bool FitsLayer(const FurniData& kind, HousingLayerType layer) {
    using enum HousingLayerType;
    switch (eFurnitureLayer{kind.furni_layer}) {
    case eFurnitureLayer::Rug: return layer == Rug;
    case eFurnitureLayer::Wall: return layer == Wall;
    case eFurnitureLayer::Curtain: return layer == Curtain;
    case eFurnitureLayer::Floor: return layer >= BackFloor && layer <= FrontFloor;
    case eFurnitureLayer::Ceiling: return layer == Ceiling;
    }
    return false;
}

void Put(House& house, const GSObject& place) {
    House::Furniture& piece = house.Piece(place.GetLong("1"));
    const int x = place.GetShort("2"), y = place.GetShort("3"), floor = y >> 5;
    const bool isInside = floor >= 0 && floor < house.FloorCount() && x >= 0 && x < house.widths[floor];
    if (!isInside || !FitsLayer(piece.Kind(), HousingLayerType{place.GetByte("4")}))
        throw Refused{ResultCode::NOT_VALUE};
    piece.isPlaced = true;
    piece.x = static_cast<int16_t>(x);
    piece.y = static_cast<int16_t>(y);
    piece.layer = place.GetByte("4");
}

void CheckLimits(const House& house) {
    for (int floor = 0; floor < house.FloorCount(); floor++)
        if (std::ranges::count_if(house.furniture, [=](const auto& piece) {
                return piece.isPlaced && piece.y >> 5 == floor;
            }) > house.Grade().GetLimitFurnitureCount(floor))
            throw Refused{ResultCode::IS_MAX_SIZE};
}

} // namespace

COMMAND(REQUEST_HOUSE_INVEN_LIST) {
    const auto list = std::make_shared<GSArray>();
    for (const House::Furniture& piece : House::Of(user).furniture) {
        const auto bytes = std::make_shared<ByteArray>();
        bytes->WriteLong(piece.serial);
        bytes->WriteByte(piece.isPlaced ? piece.upgrade ? 3 : 1 : 0);
        bytes->WriteShort(piece.id);
        bytes->WriteShort(piece.looksLike);
        bytes->WriteByte(piece.tradable);
        list->AddByteArray(bytes);
    }
    reply.PutGSArray("1", list);
}

/// Changes everything, or nothing.
COMMAND(REQUEST_BATCH_FURNITURE) {
    House& house = House::Of(user);
    if (!house.IsBought()) throw Refused{ResultCode::NOTHING_HOUSE};
    House changed = house;
    for (const int64_t serial : request.GetLongArray("1")) {
        House::Furniture& piece = changed.Piece(serial);
        if (piece.upgrade) throw Refused{ResultCode::NOT_VALUE};
        piece.isPlaced = false;
    }
    for (const char* key : {"2", "3"})
        for (const auto& place : *request.GetGSArray(key)) Put(changed, *place.GetGSObject());
    CheckLimits(changed);
    house = std::move(changed);
    House::ShowGuests(user);
    reply.PutInt("1", house.DecoPoints());
}

COMMAND(REQUEST_SELL_FURNITURE) {
    House& house = House::Of(user);
    const auto serials = request.GetLongArray("1");
    const std::set<int64_t> sold(serials.begin(), serials.end());
    int gold = 0;
    for (const int64_t serial : sold) {
        const House::Furniture& piece = house.Piece(serial);
        if (piece.isPlaced) throw Refused{ResultCode::NOT_SELL_ITEM};
        gold += piece.Kind().sell_gold;
    }
    house.furniture.remove_if([&](const auto& piece) { return sold.contains(piece.serial); });
    EarnGold(user, gold);
    reply.PutInt("1", gold);
}

COMMAND(REQUEST_FURNI_INVEN_EXPAND) {
    House& house = House::Of(user);
    const int price = Basis(BasisType::FURNI_INVEN_EXPAND_DIA), step = Basis(BasisType::FURNI_EXPAND_INCREAD_SLOT);
    if (request.GetInt("1") != price) throw Refused{ResultCode::NOT_VALUE}; // the player agreed to a different price
    if (Basis(BasisType::FURNI_INVEN_DEFAULT_SLOT) + house.extraSlots >= Basis(BasisType::FURNI_INVEN_MAX_SLOT))
        throw Refused{ResultCode::IS_MAX_SIZE};
    Charge(user, ePayType::DIA, price);
    house.extraSlots += step;
}
