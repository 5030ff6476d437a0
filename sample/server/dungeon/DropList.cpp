#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "sample/files/SampleTables.h"
#include "sample/server/User.h"
#include "sample/server/field/fight/Finds.h"

// The items and pets found in the dungeon. If it has no items, the materials of all maps.
COMMAND(DUNGEON_REWARD_LIST) {
    constexpr uint8_t material = 29;
    const DungeonData* dungeon = SampleTable<&DungeonData::dungeon_id>().Find(request.GetInt("1"));
    if (!dungeon) throw Refused{ResultCode::NOT_EXISTS};
    const int place = Finds::PlaceOf(*dungeon);
    const auto drops = std::make_shared<GSArray>();
    const auto add = [&](E_GIFT_TYPE kind, int id) {
        drops->AddGSObject(Keys({{"1", static_cast<uint8_t>(kind)}, {"2", id}}));
    };
    for (const ItemData_DB& item : SampleTable<&ItemData_DB::item_id>("ItemData").Rows())
        if (Finds::IsAt(item, place)) add(E_GIFT_TYPE::ITEM, item.item_id);
    if (drops->Size() == 0)
        for (const ItemData_DB& item : SampleTable<&ItemData_DB::item_type>("ItemData").All(material))
            add(E_GIFT_TYPE::ITEM, item.item_id);
    for (const PetBookData_DB& pet : SampleTable<&PetBookData_DB::pet_id>("PetBookData").Rows())
        if (Finds::IsAt(pet, place)) add(E_GIFT_TYPE::PET, pet.pet_id);
    reply.PutGSArray("1", drops);
}
