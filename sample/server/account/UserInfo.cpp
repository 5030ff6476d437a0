#include "sample/server/User.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/quests/Quests.h"

namespace {

constexpr uint8_t TutorialDone = 14;
constexpr int ZoneHours = 9;
constexpr long long Hour = 3'600'000, Day = 24 * Hour;

void Zeros(ByteArray& block, size_t count) { block.Bytes.resize(block.Bytes.size() + count); }

/// Whoever builds a feature writes its values in place of the zeros.
std::shared_ptr<ByteArray> AccountBlock(const Belongings& own, const PortalQuests& portals, long long now) {
    auto bytes = std::make_shared<ByteArray>();
    ByteArray& block = *bytes;
    block.WriteInt(own.uid);
    block.WriteByte(own.slots);
    Zeros(block, 1);
    block.WriteInt(own.freeDia);
    Zeros(block, 10); // friends
    Zeros(block, 8);  // the next slot for a pet
    block.WriteInt(own.mileage);
    block.WriteInt(own.mainCid);
    Zeros(block, 4);  // honour
    Zeros(block, 16); // the account's board
    block.WriteByte(TutorialDone);
    portals.WriteTo(block);
    Zeros(block, 18); // the house
    Zeros(block, 12); // rewards for playing and resting
    Zeros(block, 17); // free pet draws
    block.WriteInt(static_cast<int>(Day - (now + ZoneHours * Hour) % Day));
    Zeros(block, 5);      // daily missions
    Zeros(block, 65);     // goal events
    Zeros(block, 2);      // packages
    block.WriteShort(20); // storage slots
    block.WriteShort(20); // pet slots
    block.WriteLong(now);
    Zeros(block, 3); // attendance
    block.WriteLong(own.blueDia);
    Zeros(block, 12); // free dice, and what is not used
    Zeros(block, 2);  // today's trades
    block.WriteInt(own.firstVisits);
    Zeros(block, 8);  // the free draw for blue diamonds
    Zeros(block, 35); // the nightmare season
    Zeros(block, 20); // guide quests
    block.WriteInt(own.paidDia);
    block.WriteByte(ZoneHours);
    Zeros(block, 8);    // until the channel may be changed
    block.WriteByte(1); // no review is asked for
    return bytes;
}

} // namespace

COMMAND(USER_INFO) {
    const Belongings& own = Belongings::Of(user);
    const auto main = std::ranges::find(own.characters, own.mainCid, &OwnedCharacter::cid);
    reply.PutByteArray("1", AccountBlock(own, user.account->Of<PortalQuests>(), user.world.Now()));
    reply.PutString("2", main == own.characters.end() ? "" : main->name);
    reply.PutByteArray("ad", std::make_shared<ByteArray>());
}
