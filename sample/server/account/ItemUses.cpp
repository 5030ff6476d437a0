#include "sample/server/account/ItemUses.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Room.h"

static std::map<ItemBaseType, ItemUse::Function>& Uses() {
    static std::map<ItemBaseType, ItemUse::Function> all;
    return all;
}

ItemUse::ItemUse(ItemBaseType type, Function function) { Uses().emplace(type, function); }

COMMAND(REQUEST_USE_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& item = character.Item(request.GetLong("1"));
    const auto use = Uses().find(ItemBaseType{SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id)->item_type});
    if (use == Uses().end()) throw Refused{ResultCode::NOT_USED_COMMAND};
    use->second(user, item, request, reply);
    character.UseUp(item);
}
