#include "sample/server/account/PetBook.h"

#include "ground/data/tables/pets/PetBookData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Room.h"

static std::shared_ptr<ByteArray> Packed(const std::map<int16_t, uint8_t>& book) {
    const auto bytes = std::make_shared<ByteArray>();
    for (const auto [id, value] : book) {
        bytes->WriteShort(id);
        bytes->WriteByte(value);
    }
    return bytes;
}

COMMAND(REQUEST_PET_BOOK_LIST) { reply.PutByteArray("1", Packed(user.account->Of<PetBook>().levels)); }

COMMAND(REQUEST_REGISTER_PET_BOOK) {
    const auto& ids = request.GetShortArray("1");
    for (const int16_t id : ids)
        if (!SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(id)) throw Refused{ResultCode::NOT_EXISTS};
    for (const int16_t id : ids) user.account->Of<PetBook>().levels.try_emplace(id, 1);
}
