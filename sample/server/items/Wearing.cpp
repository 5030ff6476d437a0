#include "sample/server/items/Wearing.h"

#include "ground/data/tables/constants/Rules.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/jobs/JobBaseData.h"
#include "ground/data/tables/sets/JobType.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Room.h"
#include "user/records/AppearanceValue.h"

using enum ITEM_POS;

namespace {

int LevelFor(const OwnedItem& item) {
    int level = KindOf(item).level;
    for (const OwnedItem::Option& each : item.options) {
        const OptionData* option = SampleTable<&OptionData::option_id>().Find(each.id);
        if (option && static_cast<OptionType>(option->option_type) == OptionType::PUT_LMT_LV)
            level -= option->option_default_value + each.roll * option->option_value_rate;
    }
    return std::max(1, level);
}

bool NeedsBothHands(const OwnedItem& weapon) {
    using enum ItemBaseType;
    const ItemBaseType type{KindOf(weapon).item_type};
    return type != ONE_HAND_SWORD && type != BLUNT_WEAPON && type != WAND && type != SHORT_SWORD;
}

OwnedItem* WornAt(OwnedCharacter& character, ITEM_POS place) {
    const auto found = std::ranges::find(character.items, place, &OwnedItem::position);
    return found == character.items.end() ? nullptr : &*found;
}

} // namespace

bool SuitsJob(JobBaseType wanted, JobBaseType job) {
    if (wanted == JobBaseType::ALL || wanted == job) return true;
    return CommonUtil::CompareToJob(job, wanted) &&
           JobType::GetJobType(job)->primaryWeaponSet == JobType::GetJobType(wanted)->primaryWeaponSet;
}

bool IsMadeFor(const ItemData_DB& kind, const OwnedCharacter& character) {
    return (kind.item_gender == 0 || kind.item_gender == character.gender) &&
           SuitsJob(JobBaseType{kind.item_job}, JobBaseType{character.job});
}

GiftData PrizeFor(const OwnedCharacter& character, GiftData prize) {
    const auto& items = SampleTable<&ItemData_DB::item_id>("ItemData");
    const auto& kinds = SampleTable<&ItemData_DB::item_type>("ItemData");
    const ItemData_DB* given = prize.Kind() == E_GIFT_TYPE::ITEM ? items.Find(prize.gift) : nullptr;
    if (!given || Constants::GetItemPosByItemType(int{given->item_type}) != WEAPON || IsMadeFor(*given, character))
        return prize;
    const auto strength = [](const ItemData_DB& weapon) { return weapon.item_value_min + weapon.item_value_max; };
    const auto rank = [](const ItemData_DB& weapon) { return std::pair(weapon.add_power, weapon.level); };
    const ItemData_DB* first = items.Find(SampleTable<&JobBaseData::job>().Find(character.job)->base_weapon);
    const ItemData_DB* own = nullptr;
    for (const ItemData_DB& each : kinds.All(first->item_type))
        if (strength(each) >= strength(*given) && each.add_power >= given->add_power &&
            (!own || rank(each) < rank(*own)))
            own = &each;
    if (own) prize.gift = own->item_id;
    return prize;
}

void TakeOff(OwnedCharacter& character, ITEM_POS place) {
    OwnedItem* worn = WornAt(character, place);
    if (!worn) return;
    worn->position = INVEN;
    if (place == WEAPON) TakeOff(character, C_WEAPON); // a weapon costume fits only one kind of weapon
}

namespace {

void CheckThatItSuits(OwnedCharacter& character, const OwnedItem& item) {
    const ItemData_DB& kind = KindOf(item);
    if (!IsMadeFor(kind, character)) throw Refused{ResultCode::NOT_VALUE};
    if (LevelFor(item) > character.level) throw Refused{ResultCode::LEVEL_CUT};
    if (ItemBaseType{kind.item_type} != ItemBaseType::COSTUME_WEAPON) return;
    const OwnedItem* weapon = WornAt(character, WEAPON);
    if (!weapon || KindOf(*weapon).item_type != kind.cweapon_item_type) throw Refused{ResultCode::NOT_VALUE};
}

bool Suits(OwnedCharacter& character, const OwnedItem& item) {
    try {
        CheckThatItSuits(character, item);
        return true;
    } catch (const Refused&) {
        return false;
    }
}

void Wear(OwnedCharacter& character, OwnedItem& item, ITEM_POS place) {
    const OwnedItem* before = WornAt(character, place);
    if (place == WEAPON && before && KindOf(*before).item_type != KindOf(item).item_type) TakeOff(character, C_WEAPON);
    if (before) WornAt(character, place)->position = INVEN;
    item.position = place;
    if (place == WEAPON && NeedsBothHands(item)) TakeOff(character, SHIELD);
    const OwnedItem* weapon = WornAt(character, WEAPON);
    if (place == SHIELD && weapon && NeedsBothHands(*weapon)) TakeOff(character, WEAPON);
}

/// Shows the others the item, and the wearer's new maximum HP.
void Tell(User& user, const Protocol* command, const OwnedItem& item, int look) {
    OwnedCharacter& character = PlayedBy(user);
    character.hp = std::min(character.hp, character.MaxHp());
    if (const Room* room = Room::Find(user))
        room->Tell(command, Keys({{"1", character.cid}, {"2", item.id}, {"3", look}, {"4", item.grinding},
                                  {"h", character.MaxHp()}}), &user);
}

} // namespace

void TakeOffWhatDoesntSuit(OwnedCharacter& character) {
    for (const OwnedItem& item : character.items)
        if (item.position > COS_INVEN && !Suits(character, item)) TakeOff(character, item.position);
    character.hp = std::min(character.hp, character.MaxHp());
}

void PutOn(User& user, OwnedItem& item) {
    OwnedCharacter& character = PlayedBy(user);
    const ITEM_POS place = Constants::GetItemPosByItemType(int{KindOf(item).item_type});
    if (place == INVEN || item.position > COS_INVEN) throw Refused{ResultCode::NOT_VALUE};
    CheckThatItSuits(character, item);
    Wear(character, item, place);
    Tell(user, Protocol::RESULT_EQUIP_ITEM, item, AppearanceValue{KindOf(item).item_appear, item.Dye()}.Word());
}

COMMAND(REQUEST_EQUIP_ITEM) {
    const OwnedCharacter& character = PlayedBy(user);
    OwnedItem& item = PlayedBy(user).Item(request.GetLong("1"));
    PutOn(user, item);
    reply.PutByte("0", ResultCode::SUCCESS->Key);
    reply.PutInt("1", character.cid);
    reply.PutInt("2", item.id);
}

COMMAND(REQUEST_UNEQUIP_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& item = character.Item(request.GetLong("1"));
    if (item.position <= COS_INVEN) throw Refused{ResultCode::NOT_VALUE};
    TakeOff(character, item.position);
    Tell(user, Protocol::RESULT_UNEQUIP_ITEM, item, 0);
    reply.PutByte("0", ResultCode::SUCCESS->Key);
    reply.PutInt("1", character.cid);
}

COMMAND(REQUEST_DESTROY_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    const auto& serials = request.GetLongArray("1");
    for (const int64_t serial : serials) character.Item(serial);
    std::erase_if(character.items, [&](const OwnedItem& item) { return std::ranges::count(serials, item.serial) > 0; });
}
