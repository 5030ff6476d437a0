#include "sample/server/field/Megaphone.h"

#include "sample/server/field/Room.h"

void Megaphone(User& user, const std::string& text, bool luxury) {
    const OwnedCharacter& caller = PlayedBy(user);
    const auto message = Keys({{"1", caller.cid}, {"2", caller.name}, {"3", caller.job}, {"4", caller.gender},
                               {"5", text}, {"6", uint8_t{luxury}}});
    Room::Of(user).Tell(Protocol::REQUEST_MEGA_PHONE, message);
}
