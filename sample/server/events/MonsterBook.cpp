#include "sample/server/events/MonsterBook.h"

#include "ground/data/tables/monsters/MonsterBookData.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/improve/Forging.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/shop/Charge.h"

static const MonsterBookData* BookRow(int id) { return SampleTable<&MonsterBookData::book_id>().Find(id); }

COMMAND(REQUEST_MONSTER_BOOK_LIST) {
    const auto bytes = std::make_shared<ByteArray>();
    for (const auto [id, count] : PlayedBy(user).Of<MonsterBook>().counts) {
        bytes->WriteShort(id);
        bytes->WriteByte(count);
    }
    reply.PutByteArray("1", bytes);
}

ON_FIELD(Join, StampTheMonsterBook) {
    message.GetGSObject("1")->PutInt("26", PlayedBy(user).Of<MonsterBook>().updateKey);
}

COMMAND(REQUEST_GET_MONSTER_BOOK) {
    OwnedCharacter& character = PlayedBy(user);
    MonsterBook& book = character.Of<MonsterBook>();
    const int id = request.GetInt("1"), price = request.GetInt("4");
    const MonsterBookData* row = BookRow(id);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    const auto key = static_cast<int16_t>(id);
    const int count = book.counts.contains(key) ? book.counts[key] : 0;
    if (count >= row->sucess_max) throw Refused{ResultCode::NOT_VALUE};

    bool success = true;
    if (price > 0) {
        if (price != row->Dia(count)) throw Refused{ResultCode::NOT_VALUE};
        Charge(user, ePayType::DIA, price);
        reply.PutInt("ud", price);
    } else {
        if (request.GetInt("3") != count) throw Refused{ResultCode::NOT_VALUE};
        TakeFrom(character, request.GetLongArray("2"), row->need_item_id, row->Cards(count));
        success = Succeeds(user, row->Chance(count) * 10);
    }
    if (success) {
        book.counts[key]++;
        Happened(user, Deeds::MonsterBookRegistration);
    }
    reply.PutBool("1", success);
    reply.PutInt("4", id);
    reply.PutInt("u", ++book.updateKey);
    if (const Room* room = Room::Find(user); room && success)
        room->Tell(Protocol::RESULT_GET_MONSTER_BOOK_OTHER, Keys({{"3", character.cid}, {"h", character.MaxHp()}}),
                   &user);
}

VETERAN(GiveMonsterCards) {
    for (const int card : {30401, 30402, 30403, 30404}) hero.Give(user.world, card, 20);
}
