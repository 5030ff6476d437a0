#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/field/WelcomeVeteran.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/shop/GroupPurchase.h"
#include "sample/server/shop/Packages.h"

static constexpr int ZoneHours = 9;
static constexpr long long Hour = 3'600'000, Day = 24 * Hour;

ACCOUNT_BLOCK(Owner, WriteOwner) {
    block.WriteInt(Belongings::Of(user).uid);
    block.WriteByte(Belongings::Of(user).slots);
}
ACCOUNT_BLOCK(FreeDia, WriteFreeDia) { block.WriteInt(Belongings::Of(user).freeDia); }
ACCOUNT_BLOCK(PaidDia, WritePaidDia) { block.WriteInt(Belongings::Of(user).paidDia); }
ACCOUNT_BLOCK(BlueDia, WriteBlueDia) { block.WriteLong(Belongings::Of(user).blueDia); }
ACCOUNT_BLOCK(Mileage, WriteMileage) { block.WriteInt(Belongings::Of(user).mileage); }
ACCOUNT_BLOCK(MainCharacter, WriteMainCharacter) { block.WriteInt(Belongings::Of(user).mainCid); }
ACCOUNT_BLOCK(Portals, WritePortals) { user.account->Of<PortalQuests>().WriteTo(block); }
ACCOUNT_BLOCK(FirstVisits, WriteFirstVisits) { block.WriteInt(Belongings::Of(user).firstVisits); }
ACCOUNT_BLOCK(Clock, WriteClock) { block.WriteLong(user.world.Now()); }
ACCOUNT_BLOCK(Zone, WriteZone) { block.WriteByte(ZoneHours); }
ACCOUNT_BLOCK(DayEnd, WriteDayEnd) {
    block.WriteInt(static_cast<int>(Day - (user.world.Now() + ZoneHours * Hour) % Day));
}

COMMAND(USER_INFO) {
    WelcomeVeteran(user);
    if (request.ContainsKey("1")) user.account->Of<ReadLanguage>().key = request.GetByte("1");
    const Belongings& own = Belongings::Of(user);
    const auto main = std::ranges::find(own.characters, own.mainCid, &OwnedCharacter::cid);
    reply.PutByteArray("1", BlockWriter::Whole(user));
    reply.PutString("2", main == own.characters.end() ? "" : main->name);
    reply.PutByteArray("ad", Achievements::Of(user).Record());
    TellOfPackages(user, reply);
    TellOfGroupSale(user, reply);
    GreetNewDay(user);
}
