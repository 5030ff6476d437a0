#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/HotPackages.h"
#include "sample/server/social/Chat.h"

/// A character that was dead when its player left the game revives in town.
static void ReviveAtJoin(World& world, OwnedCharacter& character) {
    const int town = Room::OfMap(world, character.map).map.return_map_index;
    if (town) character.PlaceAtBase(town);
    character.hp = character.MaxHp();
}

/// Default values that the client requires. Features overwrite them.
static void PutBlanks(GSObject& record) {
    for (const char* key : {"24", "27", "28", "56", "66", "68"}) record.PutInt(key, 0);
    for (const char* key : {"29", "69"}) record.PutShort(key, 0);
    for (const char* key : {"57", "58", "67"}) record.PutLong(key, 0);
    for (const char* key : {"59", "60", "61", "62", "80", "81"}) record.PutByte(key, 0);
    record.PutByteArray("by", std::make_shared<ByteArray>(std::vector<uint8_t>(35)));
}

COMMAND(JOIN_GAME_MAP) {
    Belongings& own = Belongings::Of(user);
    OwnedCharacter& character = own.Character(request.GetInt("1"));
    if (character.deletableAt) throw Refused{ResultCode::NOT_EXISTS};
    PlaceOutside(character);
    if (!SampleTable<&MapInfoData::Map>().Find(character.map)) character.PlaceAtBase(OwnedCharacter().map);
    ChooseCharacter(user, character.cid);
    if (character.hp <= 0) ReviveAtJoin(user.world, character);
    // an arena match allows more health, and the server may have stopped during one
    character.hp = std::min(character.hp, character.MaxHp());
    const Room& room = Room::OfMap(user.world, character.map, ChannelOf(user));
    if (character.x == room.map.base_x && character.y == room.map.base_y) // where everyone arrives
        character.x = room.PlaceFor(user, character.x, character.y);

    const auto pets = std::make_shared<GSArray>(), items = std::make_shared<GSArray>();
    for (const OwnedPet& pet : own.pets)
        if (pet.cid == character.cid) pets->AddGSObject(WireRecords::EquippedPet(pet));
    for (const OwnedItem& item : character.items) items->AddGSObject(WireRecords::PackedItem(item));
    const auto record = WireRecords::Playing(character);
    PutBlanks(*record);
    record->PutGSArray("23", pets);
    record->PutInt("54", character.jobExp);
    reply.PutGSObject("1", record);
    reply.PutGSArray("2", items);
    FieldHook::Run(FieldHook::Join, user, reply);
    TellOfPinnedNotice(user, request, reply);
    if (request.ContainsKey("5")) TellOfHotPackages(user, reply);

    const auto contents = request.ContainsKey("2") ? Keys({{"9", true}}) : Keys({}); // the user is following the party
    user.AfterReply(
        [&user, &character, contents] { Room::Enter(user, character.map, character.x, character.y, contents); });
}
