#include "sample/server/items/Storage.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/Charge.h"

int Storage::Size() const { return Basis(BasisType::STORAGE_DEFAULT_SLOT) + bought; }

namespace {

/// Moves an item onto a stack that has room for all of it, or else into a free slot.
const OwnedItem& Move(int64_t serial, std::list<OwnedItem>& from, std::list<OwnedItem>& to, int room,
                      const ResultCode* whenFull) {
    const auto item = std::ranges::find(from, serial, &OwnedItem::serial);
    if (item == from.end()) throw Refused{ResultCode::NOT_EXISTS};
    const auto* kind = SampleTable<&ItemData_DB::item_id>("ItemData").Find(item->id);
    for (OwnedItem& stack : to) {
        if (stack.id != item->id || kind->max_count <= 1 || stack.count + item->count > kind->max_count) continue;
        stack.count += item->count;
        from.erase(item);
        return stack;
    }
    if (room <= 0) throw Refused{whenFull};
    to.splice(to.end(), from, item);
    return to.back();
}

const OwnedPet& Move(int64_t serial, std::list<OwnedPet>& from, std::list<OwnedPet>& to, int room,
                     const ResultCode* whenFull) {
    const auto pet = std::ranges::find(from, serial, &OwnedPet::serial);
    if (pet == from.end()) throw Refused{ResultCode::NOT_EXISTS};
    if (room <= 0) throw Refused{whenFull};
    to.splice(to.end(), from, pet);
    return to.back();
}

std::shared_ptr<GSArray> Only(const Record& record) {
    const auto array = std::make_shared<GSArray>();
    array->AddGSObject(record);
    return array;
}

int64_t Serial(const Request& request) { return request.GetLongArray("1").at(0); }

} // namespace

ACCOUNT_BLOCK(StorageSlots, WriteStorageSlots) { block.WriteShort(user.account->Of<Storage>().bought); }

COMMAND(REQUEST_STORAGE_LIST) {
    const auto entries = std::make_shared<GSArray>();
    const auto add = [&](const Record& record, uint8_t kind) {
        record->PutByte("9", kind);
        entries->AddGSObject(record);
    };
    const Storage& storage = user.account->Of<Storage>();
    for (const OwnedItem& item : storage.items) add(WireRecords::PackedItem(item), 1);
    for (const OwnedPet& pet : storage.pets) add(WireRecords::PackedPet(pet), 2);
    reply.PutGSArray("1", entries);
}

COMMAND(REQUEST_STORAGE_PUT_ITEM) {
    Storage& storage = user.account->Of<Storage>();
    OwnedCharacter& character = PlayedBy(user);
    const OwnedItem& item = character.Item(Serial(request));
    const auto* kind = SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id);
    if (item.position > ITEM_POS::COS_INVEN || !kind->enable_storage) throw Refused{ResultCode::NOT_VALUE};
    const OwnedItem& stored =
        Move(item.serial, character.items, storage.items, storage.Free(), ResultCode::IS_MAX_SIZE);
    reply.PutGSArray("1", Only(Keys({{"1", stored.serial}, {"2", stored.count}})));
}

COMMAND(REQUEST_STORAGE_GET_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    const OwnedItem& taken = Move(Serial(request), user.account->Of<Storage>().items, character.items,
                                  FreeBagSlots(character), ResultCode::NOT_ENOUGH_INVENTORY);
    reply.PutGSArray("1", Only(WireRecords::PackedItem(taken)));
}

COMMAND(REQUEST_STORAGE_PUT_PET) {
    Storage& storage = user.account->Of<Storage>();
    Belongings& own = Belongings::Of(user);
    if (own.Pet(Serial(request)).cid != 0) throw Refused{ResultCode::NOT_VALUE};
    const OwnedPet& stored = Move(Serial(request), own.pets, storage.pets, storage.Free(), ResultCode::IS_MAX_SIZE);
    reply.PutGSArray("1", Only(Keys({{"1", stored.serial}})));
}

COMMAND(REQUEST_STORAGE_GET_PET) {
    Belongings& own = Belongings::Of(user);
    const OwnedPet& taken = Move(Serial(request), user.account->Of<Storage>().pets, own.pets, FreePetSlots(own),
                                 ResultCode::NOT_ENOUGH_PET_INVENTORY);
    reply.PutGSArray("1", Only(WireRecords::PackedPet(taken)));
}

COMMAND(STORAGE_EXPAND) {
    Storage& storage = user.account->Of<Storage>();
    const int step = Basis(BasisType::STORAGE_EXPAND_INCREAD_SLOT);
    if (storage.Size() >= Basis(BasisType::STORAGE_MAX_SLOT)) throw Refused{ResultCode::IS_MAX_SIZE};
    const int price = std::min(
        Basis(BasisType::STORAGE_EXPAND_DIA) + storage.bought / step * Basis(BasisType::STORAGE_EXPAND_INCREAD_DIA_2),
        Basis(BasisType::STORAGE_EXPAND_INCREAD_DIA_1));
    Charge(user, ePayType::DIA, price);
    storage.bought += static_cast<int16_t>(step);
    reply.PutInt("3", price);
    reply.PutShort("2", static_cast<int16_t>(storage.Size()));
}
