#include "sample/server/account/Belongings.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/jobs/JobBaseData.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/User.h"
#include "sample/server/account/ItemOptions.h"
#include "sample/server/account/Owner.h"

namespace {

/// The last numbers given out.
struct Numbers {
    int uid = 0, cid = 100;
    int64_t serial = 5'000'000'000; // more than 32 bits, to reveal clients that cut off the rest
};

template <class T, class Key>
T& Having(std::list<T>& all, Key T::*member, Key key) {
    const auto found = std::ranges::find(all, key, member);
    if (found == all.end()) throw Refused{ResultCode::NOT_EXISTS};
    return *found;
}

} // namespace

const CharStatusData& OwnedCharacter::Status() const {
    const auto* row = SampleTable<&CharStatusData::Key>().Find(CharStatusData::KeyOf(JobBaseType{job}, level));
    if (!row) throw Refused{ResultCode::NOT_VALUE};
    return *row;
}
int OwnedCharacter::MaxMp() const { return Status().energy; }

const ItemData_DB& KindOf(const OwnedItem& item) {
    return *SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id);
}

bool OwnedItem::HasRow() const { return !id || SampleTable<&ItemData_DB::item_id>("ItemData").Find(id); }
bool OwnedPet::HasRow() const { return !id || SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(id); }

static bool IsCostume(const ItemData_DB* kind) {
    return kind && ItemDataManager::IsCostume(ItemBaseType{kind->item_type});
}
static bool IsCostume(const OwnedItem& item) {
    return IsCostume(SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id));
}
int OwnedItem::Pieces() const { return IsCostume(*this) ? 1 : count; }
int16_t OwnedItem::Dye() const { return IsCostume(*this) ? count : int16_t{}; }

void OwnedCharacter::PlaceAtBase(int mapIndex) {
    const MapInfoData* row = SampleTable<&MapInfoData::Map>().Find(mapIndex);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    map = mapIndex;
    x = row->base_x;
    y = row->base_y;
}

const OwnedItem* OwnedCharacter::Worn(ITEM_POS position) const {
    const auto found = std::ranges::find(items, position, &OwnedItem::position);
    return found == items.end() ? nullptr : &*found;
}

OwnedItem& OwnedCharacter::Item(int64_t serial) { return Having(items, &OwnedItem::serial, serial); }

OwnedItem& OwnedCharacter::Give(World& world, int itemId, int16_t count) {
    const ItemData_DB* kind = SampleTable<&ItemData_DB::item_id>("ItemData").Find(itemId);
    if (!kind) throw Refused{ResultCode::NOT_EXISTS};
    for (OwnedItem& stack : items)
        if (stack.id == itemId && kind->max_count > 1 && stack.count + count <= kind->max_count) {
            stack.count += count;
            return stack;
        }
    count = IsCostume(kind) ? int16_t{} : std::max(count, int16_t{1});
    return items.emplace_back(OwnedItem{.serial = ++world.Of<Numbers>().serial, .id = itemId, .count = count});
}

OwnedItem& OwnedCharacter::Gain(World& world, int itemId, int16_t count) {
    OwnedItem& gained = Give(world, itemId, count);
    if (KindOf(gained).item_rand_option_count > 0) ChooseOptions(gained);
    return gained;
}

void OwnedCharacter::UseUp(OwnedItem& stack, int pieces) {
    const int held = stack.Pieces();
    if (pieces > held) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    if (pieces == held) items.remove_if([&](const OwnedItem& each) { return &each == &stack; });
    else stack.count = static_cast<int16_t>(stack.count - pieces);
}

Belongings& Belongings::Of(User& user) {
    Belongings& own = user.account->Of<Belongings>();
    if (own.uid == 0) own.uid = ++user.world.Of<Numbers>().uid;
    return own;
}

OwnedCharacter& Belongings::Character(int cid) { return Having(characters, &OwnedCharacter::cid, cid); }
OwnedPet& Belongings::Pet(int64_t serial) { return Having(pets, &OwnedPet::serial, serial); }

OwnedPet& Belongings::GivePet(World& world, int petId) {
    const PetBookData_DB* kind = SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(petId);
    if (!kind) throw Refused{ResultCode::NOT_EXISTS};
    return pets.emplace_back(OwnedPet{.serial = ++world.Of<Numbers>().serial,
                                      .id = static_cast<int16_t>(petId),
                                      .skill = kind->skill_id}); // `attribute` is set when the pet evolves
}

OwnedCharacter& Belongings::AddCharacter(World& world, std::string name, uint8_t job, uint8_t gender) {
    const JobBaseData* start = nullptr;
    for (const JobBaseData& row : SampleTable<&JobBaseData::job>().All(job))
        if (row.sex == gender) start = &row;
    if (!start) throw Refused{ResultCode::NOT_VALUE};

    OwnedCharacter made;
    made.cid = ++world.Of<Numbers>().cid;
    made.name = std::move(name);
    made.job = job;
    made.gender = gender;
    made.face = static_cast<uint8_t>(start->base_face);
    made.hair = static_cast<uint8_t>(start->base_hair);
    made.hairColor = start->base_hair_color;
    made.madeAt = world.Now();
    for (auto& [id, account] : world.accounts)
        if (account.Kept<Belongings>() == this) made.Of<Owner>() = {&world, &account};
    made.hp = made.MaxHp();
    made.PlaceAtBase(made.map);
    if (start->base_weapon) made.Give(world, start->base_weapon).position = ITEM_POS::WEAPON;
    if (start->base_armor) made.Give(world, start->base_armor).position = ITEM_POS::ARMOR;
    for (const int item : {start->base_item_1, start->base_item_2, start->base_item_3})
        if (item) made.Give(world, item);
    if (mainCid == 0) mainCid = made.cid;
    return characters.emplace_back(std::move(made));
}
