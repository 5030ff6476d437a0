#include "ground/data/tables/items/ItemProbData.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/PuzzleData.h"
#include "ground/data/tables/pets/PetGradeData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "sample/server/account/ItemOptions.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/improve/Forging.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/shop/Charge.h"

// Socket pieces in equipment, and items that change sockets and options

namespace {

const ItemData_DB& PieceOf(const OwnedItem& item) {
    const ItemData_DB& kind = KindOf(item);
    if (ItemBaseType{kind.item_type} != ItemBaseType::ITEM_PUZZLE) throw Refused{ResultCode::NOT_VALUE};
    return kind;
}

bool Takes(const ItemData_DB& equipment, const PuzzleData& group) {
    using enum ItemBaseType;
    const ItemType* type = ItemType::GetByKey(equipment.item_type);
    const ItemBaseType base{equipment.item_type};
    switch (group.PuzzleType()) {
    case ePuzzleType::WEAPON: return type->IsWeapon() && base != PET_EQUIP_ITEM;
    case ePuzzleType::EQUIP: return type->IsDefence() && base != SHIELD && base != ASSIST_EQUIP;
    case ePuzzleType::ACCESSORY: return type->IsAccessory();
    default: return false;
    }
}

int Any(User& user, int least, int most) {
    const auto& outcome = user.world.Of<Forging>().outcome;
    return outcome ? std::clamp(*outcome, least, most) : Roll(Room::Of(user), least, most);
}

} // namespace

/// Replies with the socket that was improved, from 1, or -1 if the piece broke.
ITEM_USE(ITEM_PUZZLE) {
    OwnedItem& target = PlayedBy(user).Item(request.GetLong("2"));
    const ItemData_DB& piece = PieceOf(item);
    const auto levels = SampleTable<&PuzzleData::PuzzleGroupId>().All(piece.puzzle_group_id);
    if (levels.empty() || !Takes(KindOf(target), levels[0])) throw Refused{ResultCode::NOT_VALUE};
    if (target.puzzleGroup != 0 && target.puzzleGroup != piece.puzzle_group_id) throw Refused{ResultCode::NOT_VALUE};

    Happened(user, Deeds::SocketTry);
    int roll = Any(user, 0, 9999);
    const int chances[] = {piece.puzzle_prob_id1, piece.puzzle_prob_id2, piece.puzzle_prob_id3};
    for (int i = 0; i < std::ssize(chances); ++i) {
        OwnedItem::Socket& socket = target.sockets[i];
        const auto byLevel = SampleTable<&ItemProbData::Id>().All(chances[i]);
        if (socket.level >= piece.item_value_max || socket.level >= std::ssize(byLevel)) continue;
        roll -= byLevel[socket.level].Weight;
        const auto next = std::ranges::find(levels, socket.level + 1, &PuzzleData::PuzzleLevel);
        if (roll >= 0 || next == levels.end()) continue;
        const PuzzleData::OptionInfo& option = next->OptionInfos[i];
        const int gain = Any(user, option.OptionRandValueMin, option.OptionRandValueMax);
        target.puzzleGroup = static_cast<int16_t>(piece.puzzle_group_id);
        socket.level++;
        socket.accumulation += gain;
        Happened(user, Deeds::SocketSuccess);
        reply.PutInt("1", i + 1);
        reply.PutInt("2", gain);
        return;
    }
    Happened(user, Deeds::SocketFailure);
    reply.PutInt("1", -1);
}

ITEM_USE(PUZZLE_TOTAL_INIT) {
    OwnedItem& target = PlayedBy(user).Item(request.GetLong("2"));
    if (target.puzzleGroup == 0) throw Refused{ResultCode::NOT_VALUE};
    target.puzzleGroup = 0;
    target.sockets = {};
}

ITEM_USE(PUZZLE_OPTION_INIT) {
    OwnedItem& target = PlayedBy(user).Item(request.GetLong("2"));
    const int socket = request.GetInt("4");
    if (socket < 1 || socket > std::ssize(target.sockets) || target.sockets[socket - 1].level == 0)
        throw Refused{ResultCode::NOT_VALUE};
    target.sockets[socket - 1] = {};
    if (std::ranges::all_of(target.sockets, [](const auto& each) { return each.level == 0; })) target.puzzleGroup = 0;
}

// Options

/// Picks a random option that this kind of item can have.
static void RollOption(User& user, OwnedItem& item, size_t index) {
    std::vector<int16_t> options;
    GatherOptions(KindOf(item).item_rand_option_id, options);
    if (options.empty()) throw Refused{ResultCode::NOT_VALUE};
    const int16_t id = options[Roll(Room::Of(user), 0, static_cast<int>(options.size()) - 1)];
    const OptionData* option = SampleTable<&OptionData::option_id>().Find(id);
    item.options[index] = {id, static_cast<uint8_t>(Roll(Room::Of(user), 0, option->option_rand_value))};
}

ITEM_USE(CHANGE_OPTION_ITEM) {
    OwnedItem& target = PlayedBy(user).Item(request.GetLong("2"));
    if (std::ranges::none_of(target.options, [](const auto& option) { return option.id != 0; }))
        throw Refused{ResultCode::NOT_VALUE};
    for (size_t i = 0; i < target.options.size(); ++i)
        if (target.options[i].id) RollOption(user, target, i);
    reply.PutGSObject("2", WireRecords::PackedItem(target));
}

ITEM_USE(CHANGE_SPECIFIC_OPTION) {
    OwnedItem& target = PlayedBy(user).Item(request.GetLong("2"));
    const int index = request.GetInt("4");
    if (index < 0 || index >= std::ssize(target.options) || target.options[index].id == 0)
        throw Refused{ResultCode::NOT_VALUE};
    RollOption(user, target, index);
    reply.PutGSObject("2", WireRecords::PackedItem(target));
}

// One piece per item, in editions whose pieces have no levels

COMMAND(REQUEST_EQUIP_PUZZLE) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& target = character.Item(request.GetLong("1"));
    OwnedItem& piece = character.Item(request.GetLong("2"));
    target.puzzleGroup = static_cast<int16_t>(PieceOf(piece).group_id);
    character.UseUp(piece);
    Happened(user, Deeds::SocketEquip);
}

COMMAND(REQUEST_UNEQUIP_PUZZLE) {
    OwnedItem& target = PlayedBy(user).Item(request.GetLong("1"));
    for (const ItemData_DB& kind : SampleTable<&ItemData_DB::item_id>("ItemData").Rows()) {
        if (ItemBaseType{kind.item_type} != ItemBaseType::ITEM_PUZZLE || kind.group_id != target.puzzleGroup ||
            !target.puzzleGroup)
            continue;
        const PetGradeData* prices = SampleTable<&PetGradeData::pet_grade>().Find(kind.item_grade);
        const GiftData gift(E_GIFT_TYPE::ITEM, kind.item_id, 1);
        const bool fits = HasRoomFor(user, gift);
        Charge(user, ePayType::DIA, prices ? prices->unequip_puzzle_cash : 0);
        target.puzzleGroup = 0;
        const Record given = Pay(user, {gift})->GetGSObject(0);
        reply.PutGSObject("2", fits ? given->GetGSObject("5") : Keys({{"m", true}}));
        return;
    }
    throw Refused{ResultCode::NOT_EXISTS};
}
