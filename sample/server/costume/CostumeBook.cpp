#include "sample/server/costume/CostumeBook.h"

#include "ground/data/tables/events/CostumeBookRewardData.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Packed.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/account/Pay.h"
#include "sample/server/account/Records.h"
#include "sample/server/field/Room.h"
#include "user/character/CostumePart.h"

#include <random>

using LookKey = std::pair<ItemBaseType, int16_t>;

static int Between(User& user, int least, int most) {
    return std::uniform_int_distribution(least, std::max(least, most))(user.world.Of<std::mt19937>());
}

int CostumeBook::Level() const {
    int level = 0;
    for (const auto& row : SampleTable<&CostumeBookRewardData::Level>().Rows())
        if (row.Score <= score) level = std::max(level, row.Level);
    return level;
}

void CostumeBook::Add(const ItemData_DB& kind, int16_t color, int points) {
    const auto [found, isNew] = looks.try_emplace({ItemBaseType{kind.item_type}, kind.item_appear});
    Look& look = found->second;
    if (isNew) look.color = color; // a look that was already registered keeps its dye
    look.items[kind.item_id].count++;
    look.items[kind.item_id].score += points;
    score += points;
}

static CostumeBook& BookOf(User& user) { return user.account->Of<CostumeBook>(); }

static std::pair<const LookKey, CostumeBook::Look>& Asked(User& user, const Request& request) {
    auto& looks = BookOf(user).looks;
    const auto found = looks.find({ItemBaseType{request.GetByte("3")}, request.GetShort("4")});
    if (found == looks.end()) throw Refused{ResultCode::NOT_EXISTS};
    return *found;
}

/// Gives the gifts for levels reached since the last call, and returns them.
static std::shared_ptr<GSArray> LevelGifts(User& user) {
    CostumeBook& book = BookOf(user);
    std::vector<GiftData> gifts;
    for (const auto& row : SampleTable<&CostumeBookRewardData::Level>().Rows())
        if (row.Level > book.rewardedLevel && row.Level <= book.Level())
            gifts.emplace_back(E_GIFT_TYPE{row.ItemType}, row.ItemId, row.ItemNum);
    const auto paid = Pay(user, gifts);
    book.rewardedLevel = book.Level();
    return paid;
}

static void List(const CostumeBook& book, GSObject& reply) {
    const auto looks = std::make_shared<GSArray>();
    for (const auto& [key, look] : book.looks)
        looks->AddGSObject(Keys({{"2", static_cast<uint8_t>(key.first)}, {"3", key.second}, {"6", look.color}}));
    reply.PutGSArray("1", looks);
    reply.PutInt("2", book.score);
}

COMMAND(REQUEST_COSTUME_BOOK_LIST) {
    List(BookOf(user), reply);
    reply.PutInt("3", BookOf(user).rewardedLevel);
}

COMMAND(REQUEST_COSTUME_BOOK_LIST_ANOTHER) {
    for (auto& [id, account] : user.world.accounts)
        if (account.Of<Belongings>().uid == request.GetInt("1")) return List(account.Of<CostumeBook>(), reply);
    throw Refused{ResultCode::NOT_EXISTS};
}

COMMAND(REQUEST_COSTUME_BOOK_DETAIL) {
    const auto& [key, look] = Asked(user, request);
    const auto items = std::make_shared<GSArray>();
    int count = 0, score = 0;
    for (const auto& [id, entry] : look.items) {
        items->AddGSObject(Keys({{"1", id}, {"2", entry.count}, {"3", entry.score}}));
        count += entry.count;
        score += entry.score;
    }
    reply.PutGSObject("1", Keys({{"1", look.items.begin()->first}, {"2", static_cast<uint8_t>(key.first)},
                                 {"3", key.second}, {"4", count}, {"5", score}, {"6", look.color}}));
    reply.PutGSArray("2", items);
}

COMMAND(REQUEST_COSTUME_BOOK_REG) {
    OwnedCharacter& character = PlayedBy(user);
    const OwnedItem item = character.Item(request.GetLong("1"));
    const ItemData_DB& kind = KindOf(item);
    CostumeBook& book = BookOf(user);
    if (!CostumePart::Of(ItemBaseType{kind.item_type}) || kind.book_reg_max == 0) throw Refused{ResultCode::NOT_VALUE};
    const LookKey key{ItemBaseType{kind.item_type}, kind.item_appear};
    if (const auto had = book.looks.find(key); had != book.looks.end())
        if (kind.book_reg_max > 0 && had->second.items[kind.item_id].count >= kind.book_reg_max)
            throw Refused{ResultCode::IMPOSSIBLE};

    const int score = Between(user, kind.book_score_min, kind.book_score_max);
    book.Add(kind, item.Dye(), score);
    CostumeBook::Look& look = book.looks[key];
    character.items.remove_if([&](const OwnedItem& each) { return each.serial == item.serial; });
    reply.PutInt("1", kind.item_id);
    reply.PutInt("2", look.items[kind.item_id].count);
    reply.PutInt("3", score);
    reply.PutShort("4", look.color);
    if (book.Level() > book.rewardedLevel) reply.PutGSArray("5", LevelGifts(user));
}

COMMAND(REQUEST_COSTUME_REWARD) { reply.PutGSArray("1", LevelGifts(user)); }

static AppearanceValue Chosen(const OwnedCharacter& character, ItemBaseType type) {
    const ChosenLooks* chosen = character.Kept<ChosenLooks>();
    return chosen && chosen->looks.contains(type) ? chosen->looks.at(type) : AppearanceValue{};
}

AppearanceValue ShownCostume(const OwnedCharacter& character, ITEM_POS slot) {
    if (const AppearanceValue chosen = Chosen(character, CostumePart::Of(slot)->type); chosen.code != 0) return chosen;
    const OwnedItem* worn = character.Worn(slot);
    return worn ? AppearanceValue{KindOf(*worn).item_appear, worn->Dye()} : AppearanceValue{};
}

/// Tells the players nearby, but not the player's own client, which would take it for an equipped costume.
static void TellTheOthers(User& user, ItemBaseType type) {
    const OwnedCharacter& character = PlayedBy(user);
    const ITEM_POS slot = CostumePart::Of(type)->slot;
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::RESULT_COSTUME_APPEAR_CHANGE,
                   Keys({{"1", character.cid}, {"2", static_cast<uint8_t>(slot)},
                         {"3", ShownCostume(character, slot).Word()}}),
                   &user);
}

/// The request doesn't say whether to put the look on or off, so a look that is on is taken off.
COMMAND(REQUEST_COSTUME_CHANGE) {
    const auto& [key, look] = Asked(user, request);
    auto& chosen = PlayedBy(user).Of<ChosenLooks>().looks;
    if (const auto shown = chosen.find(key.first); shown != chosen.end() && shown->second.code == key.second)
        chosen.erase(shown);
    else chosen[key.first] = {key.second, look.color};
    reply.PutByte("2", static_cast<uint8_t>(CostumePart::Of(key.first)->slot));
    reply.PutInt("3", AppearanceValue{key.second, look.color}.Word());
    TellTheOthers(user, key.first);
}

/// The colour that the dye turns out to be. Refuses items that aren't dyes.
static int16_t ColorOf(User& user, const ItemData_DB& dye) {
    const ItemBaseType type{dye.item_type};
    if (type != ItemBaseType::COSTUME_DYING && type != ItemBaseType::COSTUME_RANDOM_DYING)
        throw Refused{ResultCode::NOT_VALUE};
    const int last = type == ItemBaseType::COSTUME_DYING ? dye.item_value_min : dye.item_value_max;
    return static_cast<int16_t>(Between(user, dye.item_value_min, last));
}

static void CheckDyeable(const ItemData_DB* costume) {
    if (!costume || !CostumePart::Of(ItemBaseType{costume->item_type}) || costume->enable_costum_dye != 0)
        throw Refused{ResultCode::NOT_VALUE};
}

COMMAND(REQUEST_COSTUME_DYE) {
    OwnedCharacter& character = PlayedBy(user);
    auto& [key, look] = Asked(user, request);
    CheckDyeable(SampleTable<&ItemData_DB::item_id>("ItemData").Find(look.items.begin()->first));
    OwnedItem& dye = character.Item(request.GetLong("2"));
    look.color = ColorOf(user, KindOf(dye));
    character.UseUp(dye);
    reply.PutInt("3", AppearanceValue{key.second, look.color}.Word());
    for (OwnedCharacter& each : Belongings::Of(user).characters)
        if (Chosen(each, key.first).code == key.second) each.Of<ChosenLooks>().looks[key.first].color = look.color;
    TellTheOthers(user, key.first);
}

/// For costumes that the hero has, worn or not. The costume book stores the colours of its looks itself.
static void Dye(User& user, const OwnedItem& dye, const Request& request, GSObject& reply) {
    OwnedItem& costume = PlayedBy(user).Item(request.GetLong("2"));
    CheckDyeable(&KindOf(costume));
    costume.count = ColorOf(user, KindOf(dye));
    reply.PutGSObject("2", WireRecords::PackedItem(costume));
    if (costume.position > ITEM_POS::COS_INVEN) TellTheOthers(user, ItemBaseType{KindOf(costume).item_type});
}
ITEM_USE(COSTUME_DYING) { Dye(user, item, request, reply); }
ITEM_USE(COSTUME_RANDOM_DYING) { Dye(user, item, request, reply); }

/// Writes into the packed values of the join: after one byte, the five looks and the score.
ON_FIELD(Join, WearTheChosenLooks) {
    using enum ItemBaseType;
    const auto packed = std::make_shared<ByteArray>();
    for (const ItemBaseType type : {COSTUME_HELMET, COSTUME_CLOAK, COSTUME_UPPER, COSTUME_LOWER, COSTUME_WEAPON})
        packed->WriteInt(Chosen(PlayedBy(user), type).Word());
    packed->WriteInt(BookOf(user).score);
    std::ranges::copy(packed->Bytes, message.GetGSObject("1")->GetByteArray("by")->Bytes.begin() + 1);
}
