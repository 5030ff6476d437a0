/*
 * Runs the guild's one crop from seed to harvest. Fruits raise its experience, accelerants bring
 * its end nearer, and the harvest then stays open for an hour. endsAt is the end of growth until
 * isHarvest is set, and the end of the harvest afterwards. No timer is involved: an expired
 * harvest is dropped when Stands is next called, so commands that work on the crop go through
 * Stands or Growing first.
 */
#include "ground/data/tables/guild/GuildCropsData.h"
#include "ground/data/tables/guild/GuildCropsExpData.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/sets/ItemType.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/guild/Guilds.h"

// The crop that a guild grows together: planted, fed, sped up, and harvested in its dungeon

namespace {

constexpr long long Minute = 60'000, HarvestTime = 60 * Minute;
// Sent to the other members as the kind of change. Fed also goes out for speeding up and giving
// up, so receivers cannot take it to mean that experience was added.
enum Change : uint8_t { Fed = 0, Planted = 10, Opened = 11 };

// Rounds down and does not go below 0: 1999 milliseconds left give 1, and 999 give 0.
int64_t SecondsLeft(World& world, const ServerCrop& crop) { return std::max(0LL, crop.endsAt - world.Now()) / 1000; }

/// Whether there is a crop. It is removed at the end of its harvest.
bool Stands(World& world, ServerGuild& guild) {
    // Only a harvest expires. A crop that has finished growing stays until someone opens its
    // harvest or gives it up. The reset ends the life of the crop, so references to it must be
    // taken after this call.
    if (guild.crop && guild.crop->isHarvest && guild.crop->endsAt <= world.Now()) guild.crop.reset();
    return guild.crop.has_value();
}

// Refuses when there is no crop and also once the harvest has begun. The returned reference is
// valid until the crop is reset or replaced.
ServerCrop& Growing(World& world, ServerGuild& guild) {
    if (!Stands(world, guild) || guild.crop->isHarvest) throw Refused{ResultCode::GUILD_CROPS_INFO_CHANGE};
    return *guild.crop;
}

// True when no level needs more experience than the crop has, so the highest NeedExp is the limit.
// A crop without level rows counts as full grown.
bool IsFullGrown(const ServerCrop& crop) {
    const auto levels = SampleTable<&GuildCropsExpData::CropsID>().All(crop.id);
    return std::ranges::none_of(levels, [&](const GuildCropsExpData& level) { return level.NeedExp > crop.exp; });
}

/// How many of these fruits the crop can still use. Others may have fed it since the player chose.
int MostUseful(const ServerCrop& crop, const ItemData_DB& fruit) {
    int missing = 0;
    for (const GuildCropsExpData& level : SampleTable<&GuildCropsExpData::CropsID>().All(crop.id))
        missing = std::max(missing, level.NeedExp - crop.exp);
    // At least 1, since a fruit with the value 0 would otherwise cause a division by zero below.
    const int exp = std::max<int>(fruit.item_value_min, 1);
    // Rounds up, so that the last fruit may go past the goal: with 25 missing and 10 for a fruit,
    // (25 + 9) / 10 gives 3.
    return (missing + exp - 1) / exp;
}

/// Takes `count` of an item of that type. Returns its table row, and what is left.
std::pair<const ItemData_DB*, Record> Use(User& user, const Request& request, const ItemType* type, int count) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& item = character.Item(request.GetLong("1"));
    const ItemData_DB& kind = KindOf(item);
    if (ItemType::GetByKey(kind.item_type) != type) throw Refused{ResultCode::NOT_VALUE};
    // The count can come from the client. A negative one would pass the second test and leave more
    // pieces than before, so it must be at least 1.
    if (count < 1 || item.Pieces() < count) throw Refused{ResultCode::NOT_VALUE};
    // What is left is described from a copy, before UseUp changes the item, so the result does not
    // depend on what becomes of an emptied stack. Using 3 of 5 describes 2, and using all
    // describes 0.
    OwnedItem rest = item;
    rest.count = static_cast<int16_t>(item.Pieces() - count);
    const Record left = WireRecords::PackedItem(rest);
    character.UseUp(item, count);
    return {&kind, left};
}

void TellOfCrop(User& user, const ServerGuild& guild, Change change) {
    guild.Tell(user.world, Protocol::REQUEST_GUILD_CROPS_CHANGE, Keys({{"1", static_cast<uint8_t>(change)}}),
               PlayedBy(user).cid);
}

Record Entry(World& world, const ServerGuild::Member& member) {
    const OwnedCharacter& c = *FindCharacter(world, member.cid).character;
    return Keys({{"1", c.cid}, {"2", c.name}, {"3", c.job}, {"4", c.gender}, {"5", c.level}, {"6", member.cropExp},
                 {"7", member.cropTotalExp}});
}

// Does not sort: the members are listed in the order given, so callers sort them first.
std::shared_ptr<GSArray> RankedByCrop(World& world, std::vector<ServerGuild::Member> members) {
    const auto listed = std::make_shared<GSArray>();
    for (const ServerGuild::Member& each : members) listed->AddGSObject(Entry(world, each));
    return listed;
}

} // namespace

COMMAND(REQUEST_GUILD_CROPS_INFO) {
    const OwnGuild own(user);
    if (Stands(user.world, own.guild)) {
        const ServerCrop& crop = *own->crop;
        // Key 1 is missing when no crop stands. Its first value is 1 during growth and 2 during
        // the harvest.
        reply.PutGSObject("1", Keys({{"1", static_cast<uint8_t>(crop.isHarvest ? 2 : 1)}, {"2", crop.season},
                                     {"3", crop.id}, {"4", own->cropTotalExp}, {"5", crop.exp},
                                     {"6", SecondsLeft(user.world, crop)}}));
    }
    const bool hasBroughtIn = own->crop && own->crop->broughtInBy.contains(own.self.cid);
    reply.PutGSObject("2", Keys({{"1", own.self.cropExp}, {"2", own.self.cropTotalExp}, {"h", hasBroughtIn}}));
    auto members = own->members;
    std::erase_if(members, [](const ServerGuild::Member& each) { return each.cropTotalExp == 0; });
    // Ordered by the total over all crops, which planting does not reset, and not by the share in
    // the current one.
    std::ranges::stable_sort(members, std::greater(), &ServerGuild::Member::cropTotalExp);
    reply.PutGSObject("3", Keys({{"1", static_cast<int>(members.size())}, {"2", RankedByCrop(user.world, members)}}));
}

COMMAND(REQUEST_GUILD_CROPS_RANK) { // the reply above already contains all ranks
    reply.PutInt("1", static_cast<int>(OwnGuild(user)->members.size()));
    reply.PutGSArray("2", std::make_shared<GSArray>());
    reply.PutBool("3", false);
}

COMMAND(REQUEST_GUILD_CROPS_SEED) {
    const OwnGuild own(user, eGuildPosition::ViceMaster);
    if (Stands(user.world, own.guild)) throw Refused{ResultCode::GUILD_CROPS_INFO_CHANGE};
    const auto [kind, left] = Use(user, request, ItemType::SEED_ITEM, 1);
    const auto* row = SampleTable<&GuildCropsData::CropID>().Find(kind->item_value_min);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    // CompleteTime is in minutes: 90 puts endsAt 5,400,000 milliseconds from now. The season goes
    // up by one with each planting.
    own->crop = {
        .id = row->CropID, .season = ++own->cropSeason, .endsAt = user.world.Now() + row->CompleteTime * Minute};
    // cropExp is a member's share in one crop and starts again with it. cropTotalExp goes on.
    for (ServerGuild::Member& each : own->members) each.cropExp = 0;
    reply.PutGSObject("1", left);
    reply.PutInt("2", own->crop->id);
    reply.PutInt("3", own->crop->season);
    reply.PutInt("4", 0);
    reply.PutByte("5", 1);
    reply.PutLong("6", SecondsLeft(user.world, *own->crop));
    TellOfCrop(user, own.guild, Planted);
}

COMMAND(REQUEST_GUILD_CROPS_GROWTH_UP) {
    const OwnGuild own(user);
    ServerCrop& crop = Growing(user.world, own.guild);
    if (IsFullGrown(crop)) throw Refused{ResultCode::NOT_VALUE};
    // Caps the request, so that surplus fruits stay with the player: of 10 offered, only 3 are
    // taken if 3 complete the crop. The item's type is checked afterwards, in Use.
    const int most = MostUseful(crop, KindOf(PlayedBy(user).Item(request.GetLong("1"))));
    const int count = std::min(request.GetInt("2"), most);
    const auto [kind, left] = Use(user, request, ItemType::FRUIT_ITEM, count);
    const int exp = kind->item_value_min * count;
    // The crop's and the member's current experience belong to this crop, while the two totals
    // outlast it. All four must rise by the same amount.
    crop.exp += exp;
    own->cropTotalExp += exp;
    own.self.cropExp += exp;
    own.self.cropTotalExp += exp;
    own->Donate(user.world, own.self.cid, kind->item_value_max * count);
    reply.PutGSObject("1", left);
    reply.PutInt("2", crop.exp);
    reply.PutInt("3", own->cropTotalExp);
    TellOfCrop(user, own.guild, Fed);
}

COMMAND(REQUEST_GUILD_CROPS_SPEED_UP) {
    const OwnGuild own(user);
    ServerCrop& crop = Growing(user.world, own.guild);
    // The new end is only worked out here. It is stored after Use has taken the item, so a refusal
    // changes nothing.
    const long long endsAt = crop.endsAt - KindOf(PlayedBy(user).Item(request.GetLong("1"))).item_value_min * Minute;
    const auto* row = SampleTable<&GuildCropsData::CropID>().Find(crop.id);
    // At least MinCompleteTime must remain. With a minimum of 30 minutes and an accelerant of 60,
    // a crop with 100 left keeps 40 and passes, while one with 80 would keep 20 and is refused.
    if (!row || endsAt < user.world.Now() + row->MinCompleteTime * Minute) throw Refused{ResultCode::NOT_VALUE};
    const auto [kind, left] = Use(user, request, ItemType::ACCELERANT_ITEM, 1);
    crop.endsAt = endsAt;
    own->Donate(user.world, own.self.cid, kind->item_value_max);
    reply.PutGSObject("1", left);
    reply.PutInt("2", Guilds::In(user.world).coins[own.self.cid]);
    reply.PutInt("3", own->points);
    reply.PutLong("4", SecondsLeft(user.world, crop));
    TellOfCrop(user, own.guild, Fed);
}

COMMAND(REQUEST_GUILD_CROPS_GIVE_UP) {
    const OwnGuild own(user, eGuildPosition::ViceMaster);
    // Called for its refusal alone: without a crop, or during a harvest, there is nothing to give
    // up.
    Growing(user.world, own.guild);
    own->crop.reset();
    TellOfCrop(user, own.guild, Fed);
}

COMMAND(REQUEST_GUILD_CROPS_HARVEST) {
    const OwnGuild own(user, eGuildPosition::ViceMaster);
    ServerCrop& crop = Growing(user.world, own.guild);
    // Only the time decides. A crop that is not full grown can be harvested too.
    if (crop.endsAt > user.world.Now()) throw Refused{ResultCode::NOT_VALUE};
    crop.isHarvest = true;
    crop.endsAt = user.world.Now() + HarvestTime;
    TellOfCrop(user, own.guild, Opened);
}

// This command type has no automatic reply, but the client expects one.
COMMAND(REQUEST_GUILD_CROPS_TOTAL_RANK) {
    std::vector<ServerGuild::Member> everybody;
    for (const ServerGuild& guild : Guilds::In(user.world).all)
        for (const ServerGuild::Member& each : guild.members)
            if (each.cropTotalExp > 0) everybody.push_back(each);
    std::ranges::stable_sort(everybody, std::greater(), &ServerGuild::Member::cropTotalExp);
    // The page number is used as sent, without lowering it by one. The list has members of all
    // guilds, copied, so sorting does not touch the guilds.
    const auto [page, hasNext] = PageOf(everybody, request.GetInt("1"), 10);
    const auto listed = RankedByCrop(user.world, {page.begin(), page.end()});
    user.Send(Protocol::REQUEST_GUILD_CROPS_TOTAL_RANK, Keys({{"2", listed}, {"3", hasNext}}));
}
