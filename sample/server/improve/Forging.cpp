#include "sample/server/improve/Forging.h"

#include "features/items/improve/ItemPrices.h"
#include "game/events/Deeds.h"
#include "ground/data/tables/constants/Rules.h"
#include "ground/data/tables/pets/PetGradeData.h"
#include "sample/server/Edition.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/items/Wearing.h"
#include "sample/server/shop/Charge.h"
#include "user/records/AppearanceValue.h"

// The pages of the bag for improving items

namespace {

constexpr int MaxEnchant = 10, HighestGrade = 5, LeastGradeToGrind = 3;

const PetGradeData& PricesOf(int grade) {
    const PetGradeData* prices = SampleTable<&PetGradeData::id>().Find(grade);
    if (!prices) throw Refused{ResultCode::NOT_EXISTS};
    return *prices;
}

ItemPrices PricesOf(User& user, const OwnedItem& item) {
    const ItemData_DB& kind = KindOf(item);
    return {user.world.Of<Edition>().hasFlatPrices,
            PricesOf(kind.item_grade),
            kind.is_soul ? ItemPrices::Soul : ItemPrices::Normal,
            kind.item_level,
            EnchantOf(item),
            item.grinding};
}

bool IsEquipment(const OwnedItem& item) {
    const ITEM_POS place = Constants::GetItemPosByItemType(int{KindOf(item).item_type});
    return place > ITEM_POS::COS_INVEN && KindOf(item).upgrade_exp > 0;
}

OwnedItem& EquipmentOf(OwnedCharacter& character, int64_t serial) {
    OwnedItem& item = character.Item(serial);
    if (!IsEquipment(item)) throw Refused{ResultCode::NOT_VALUE};
    return item;
}

std::vector<int64_t> Distinct(std::vector<int64_t> serials) {
    std::ranges::sort(serials);
    if (std::ranges::adjacent_find(serials) != serials.end()) throw Refused{ResultCode::NOT_VALUE};
    return serials;
}

/// Shows the others the weapon or shield in the character's hand.
void TellOfWeapon(User& user, const OwnedItem& item) {
    const OwnedCharacter& character = PlayedBy(user);
    if (item.position != ITEM_POS::WEAPON && item.position != ITEM_POS::SHIELD) return;
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::RESULT_EQUIP_ITEM,
                   Keys({{"1", character.cid},
                         {"2", item.id},
                         {"3", AppearanceValue{KindOf(item).item_appear, item.Dye()}.Word()},
                         {"4", item.grinding},
                         {"h", character.MaxHp()}}),
                   &user);
}

} // namespace

bool Succeeds(User& user, int of10000) {
    const auto& outcome = user.world.Of<Forging>().outcome;
    return (outcome ? *outcome : Roll(Room::Of(user), 0, 9999)) < of10000;
}

int EnchantOf(const OwnedItem& item) {
    const int demand = KindOf(item).upgrade_exp;
    return demand ? std::min(item.enchantExp / demand, MaxEnchant) : 0;
}

COMMAND(REQUEST_ITEM_ENCHANT) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& item = EquipmentOf(character, request.GetLong("1"));
    const auto materials = Distinct(request.GetLongArray("2"));
    if (EnchantOf(item) >= MaxEnchant || KindOf(item).disable_enchant || materials.empty() || materials.size() > 5)
        throw Refused{ResultCode::NOT_VALUE};
    int exp = item.enchantExp;
    for (const int64_t serial : materials) {
        const OwnedItem& material = character.Item(serial); // including pets' weapons
        const int gain = KindOf(material).upgrade_stuff_exp;
        if (serial == item.serial || material.position > ITEM_POS::COS_INVEN || gain <= 0)
            throw Refused{ResultCode::NOT_VALUE};
        exp += gain;
    }
    Charge(user, ePayType::ELLY, PricesOf(user, item).Enchant(static_cast<int>(materials.size())));
    for (const int64_t serial : materials) Remove(character, serial);
    item.enchantExp = static_cast<int16_t>(std::min(exp, KindOf(item).upgrade_exp * MaxEnchant));
    Happened(user, Deeds::ItemEnchant);
    reply.PutByte("0", ResultCode::SUCCESS->Key);
    reply.PutShort("1", item.enchantExp);
}

COMMAND(REQUEST_UPGRADE_ENCHANT) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& item = EquipmentOf(character, request.GetLong("1"));
    const ItemData_DB& kind = KindOf(item);
    if (EnchantOf(item) < MaxEnchant || kind.item_upgrade_id == 0) throw Refused{ResultCode::NOT_VALUE};
    const int price = PricesOf(user, item).Upgrade();
    RequireFunds(user, ePayType::ELLY, price);
    if (kind.item_upgrade_consume_id) TakeMaterials(character, kind.item_upgrade_consume_id, request, 1, item.serial);
    Charge(user, ePayType::ELLY, price);
    item.id = kind.item_upgrade_id;
    item.enchantExp = 0;
    Happened(user, Deeds::ItemUpgrade);
    TellOfWeapon(user, item);
    reply.PutGSObject("1", WireRecords::KeyedItem(item));
}

COMMAND(REQUEST_GRINDING_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& item = EquipmentOf(character, request.GetLong("1"));
    const ItemData_DB& kind = KindOf(item);
    if (kind.item_grade < LeastGradeToGrind || item.grinding >= kind.grinding_max_count)
        throw Refused{ResultCode::NOT_VALUE};
    const bool isWornOut = item.grindingUsed >= kind.grinding_durability;
    // the request contains "t" if the client has warned the player
    if (isWornOut != request.ContainsKey("t")) throw Refused{ResultCode::NOT_VALUE};
    OwnedItem* ticket = request.ContainsKey("bi") ? &character.Item(request.GetLong("bi")) : nullptr;
    if (ticket && (ItemBaseType{KindOf(*ticket).item_type} != ItemBaseType::NOT_BREAK_GRIDING_ITEM ||
                   KindOf(*ticket).item_value_min < item.grinding))
        throw Refused{ResultCode::NOT_VALUE};

    const int fullPrice = PricesOf(user, item).Grinding();
    const int price = fullPrice - GuildShare(user, GuildSkillType::ITEM, fullPrice);
    Charge(user, ePayType::ELLY, price);
    if (ticket && isWornOut) character.UseUp(*ticket);
    const bool isSuccess = Succeeds(user, 5000), breaks = !isSuccess && isWornOut && !ticket;
    if (isSuccess) item.grinding++;
    // the ticket keeps the item from breaking, but it loses a grinding level
    else if (isWornOut && ticket && item.grinding > 0) item.grinding--;
    if (!isWornOut) item.grindingUsed++;
    Happened(user, Deeds::ItemGrinding, item.grinding);
    reply.PutBool("3", isSuccess);
    reply.PutBool("4", breaks);
    reply.PutByte("1", item.grinding);
    reply.PutByte("2", item.grindingUsed);
    reply.PutInt("6", price);
    if (breaks) return Remove(character, item.serial);
    TellOfWeapon(user, item);
}

ITEM_USE(RESET_GRIDING_ITEM) {
    OwnedItem& worn = EquipmentOf(PlayedBy(user), request.GetLong("2"));
    const int durability = KindOf(worn).grinding_durability;
    if (durability == 0 || worn.grindingUsed < durability) throw Refused{ResultCode::NOT_VALUE};
    worn.grinding = worn.grindingUsed = 0;
    TellOfWeapon(user, worn);
}

static bool IsCostume(const ItemData_DB& kind) {
    const ITEM_POS place = Constants::GetItemPosByItemType(int{kind.item_type});
    return place >= ITEM_POS::C_ARMOR;
}

/// Equal costumes turn into their upgrade, others into a random costume of the next grade that suits the player.
static int Composed(User& user, const std::vector<const ItemData_DB*>& costumes) {
    const auto& first = *costumes.front();
    if (std::ranges::all_of(costumes, [&](const auto* each) { return each->item_id == first.item_id; })) {
        if (first.item_upgrade_id == 0) throw Refused{ResultCode::NOT_VALUE};
        return first.item_upgrade_id;
    }
    std::vector<int> choices;
    for (const ItemData_DB& kind : SampleTable<&ItemData_DB::item_id>("ItemData").Rows())
        if (kind.enable_costum_combine == 0 && kind.item_grade == std::min(first.item_grade + 1, HighestGrade) &&
            IsCostume(kind) && IsMadeFor(kind, PlayedBy(user)))
            choices.push_back(kind.item_id);
    if (choices.empty()) throw Refused{ResultCode::NOT_EXISTS};
    return choices[Roll(Room::Of(user), 0, static_cast<int>(choices.size()) - 1)];
}

COMMAND(REQUEST_COSTUME_COMBINE) {
    OwnedCharacter& character = PlayedBy(user);
    const auto serials = Distinct(request.GetLongArray("1"));
    std::vector<const ItemData_DB*> costumes; // without materials that can replace any costume
    for (const int64_t serial : serials) {
        const OwnedItem& item = character.Item(serial);
        const ItemData_DB& kind = KindOf(item);
        const bool isStuff = ItemBaseType{kind.item_type} == ItemBaseType::COSTUME_MATERIAL;
        if (item.position > ITEM_POS::COS_INVEN || kind.enable_costum_combine != 0 || (!isStuff && !IsCostume(kind)))
            throw Refused{ResultCode::NOT_VALUE};
        if (!isStuff) costumes.push_back(&kind);
    }
    if (serials.size() != 3 || costumes.empty() ||
        std::ranges::any_of(costumes, [&](const auto* each) { return each->item_grade != costumes[0]->item_grade; }))
        throw Refused{ResultCode::NOT_VALUE};
    const int made = Composed(user, costumes);
    Charge(user, ePayType::ELLY, PricesOf(costumes[0]->item_grade).item_costume_combine_elly);
    for (const int64_t serial : serials) Remove(character, serial);
    Happened(user, Deeds::CostumeCombine);
    reply.PutGSObject("1", Pay(user, {GiftData(E_GIFT_TYPE::ITEM, made, 1)})->GetGSObject(0));
}
