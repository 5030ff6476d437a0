#include "sample/server/account/Alarms.h"

#include "sample/server/field/Room.h"

ON_FIELD(Contents, TellWhatIsNew) {
    message.PutInt("7", user.account->Of<Alarms>().Bits() | PlayedBy(user).Of<Alarms>().Bits());
}
