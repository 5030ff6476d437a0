/*
 * Handles what members do inside their guild: attendance, donation rewards, quests, skills and the
 * shop, and also the ranking of all guilds. Except for the ranking, each command builds an
 * OwnGuild, which refuses players without a guild and renews the member's daily fields before they
 * are read. Attendance and donations are stored under the number of the server day, so yesterday's
 * figures stay readable and need no reset at midnight.
 */
#include "ground/data/tables/guild/GuildAttendanceRewardData.h"
#include "ground/data/tables/guild/GuildDonateRewardData.h"
#include "ground/data/tables/guild/GuildQuestData.h"
#include "ground/data/tables/guild/GuildShopData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/shop/ProductLimits.h"

// Attendance, donations, quests, skills and the shop

static int AttendedOn(const OwnGuild& own, long long day) {
    // Uses find instead of operator[], so that asking about a day without attendance adds no empty
    // entry to the map.
    const auto found = own->attendance.find(day);
    return found == own->attendance.end() ? 0 : static_cast<int>(found->second.size());
}

// True for a plain member who joined on the current server day. The attendance reward is measured
// by yesterday, when such a member was not yet here. Higher positions are not held back.
static bool IsNew(World& world, const ServerGuild::Member& member) {
    return member.position == eGuildPosition::Member && ServerDayAt(member.joinedAt) == ServerDay(world);
}

COMMAND(GUILD_ATTEND_INFO) {
    const OwnGuild own(user);
    const long long today = ServerDay(user.world);
    reply.PutInt("1", AttendedOn(own, today - 1));
    reply.PutInt("2", AttendedOn(own, today));
    reply.PutBool("3", own->attendance[today].contains(own.self.cid));
    reply.PutBool("4", own.self.tookAttendanceReward);
}

COMMAND(GUILD_USER_ATTEND) {
    const OwnGuild own(user);
    // The set holds a cid once, so a second attendance on the same day inserts nothing and is
    // refused without changing the count.
    if (!own->attendance[ServerDay(user.world)].insert(own.self.cid).second)
        throw Refused{ResultCode::PROC_GUILD_REWARD_DAY};
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_USER_ATTEND_REWARD) {
    const OwnGuild own(user);
    const int attended = AttendedOn(own, ServerDay(user.world) - 1);
    const GuildAttendanceRewardData* best = nullptr;
    // Finds the highest member_count that was reached, whatever the order of the rows. With rows
    // for 5, 10 and 20 and 12 members attending, the row for 10 wins. With 4 attending, none is
    // found and the request is refused.
    for (const GuildAttendanceRewardData& row : SampleTable<&GuildAttendanceRewardData::reward_type>().All(0))
        if (row.member_count <= attended && (!best || best->member_count < row.member_count)) best = &row;
    if (!best || own.self.tookAttendanceReward || IsNew(user.world, own.self))
        throw Refused{ResultCode::PROC_GUILD_REWARD_DAY};
    const GiftData gift(best->gift_type, best->gift, best->item_count);
    // Asked before Pay, because the gift itself can take up the last free place. Without room the
    // gift still goes to Pay, but the reply leaves out key 1.
    const bool hasRoom = HasRoomFor(user, gift);
    const auto given = Pay(user, {gift});
    own.self.tookAttendanceReward = true;
    if (hasRoom) reply.PutGSObject("1", given->GetGSObject(0));
}

COMMAND(GUILD_DAILY_DONATE_REWARD) {
    const OwnGuild own(user);
    const GuildDonateRewardData* next = nullptr;
    // Steps are claimed in order: after two rewards today, only the row with step 3 matches. At
    // the end of the table nothing matches and the request is refused.
    for (const GuildDonateRewardData& row : SampleTable<&GuildDonateRewardData::guild_attr>().All(own->emblem.type))
        if (row.donate_reward_step == own.self.donationRewards + 1) next = &row;
    // The client has to name the points of the step it claims, so a request meant for a step with
    // other points is refused. The donations compared are those of the whole guild today, not of
    // this member.
    if (!next || next->donate_point != request.GetInt("1") ||
        own->donations[ServerDay(user.world)] < next->donate_point)
        throw Refused{ResultCode::NOT_VALUE};
    const auto given = Pay(user, {{next->gift_type, next->gift, next->item_count}});
    own.self.donationRewards++;
    for (const auto& [key, value] : *given->GetGSObject(0)) reply.Put(key, value); // the reply has the format of a gain
}

COMMAND(GUILD_REQUEST_MY_GUILD_DONATE_RANK) {
    const OwnGuild own(user);
    // A copy, so that filtering and sorting leave the guild's own member order alone. Members with
    // equal donations keep that order. The client's page number is lowered by one here, unlike in
    // the guild ranking.
    auto ranked = own->members;
    std::erase_if(ranked, [](const ServerGuild::Member& each) { return each.donated == 0; });
    std::ranges::stable_sort(ranked, std::greater(), &ServerGuild::Member::donated);
    const auto [page, hasNext] = PageOf(ranked, request.GetInt("1") - 1, 10);
    const auto listed = std::make_shared<GSArray>();
    for (const ServerGuild::Member& each : page) listed->AddGSObject(DescribedMember(user.world, own.guild, each));
    reply.PutBool("2", hasNext);
    reply.PutGSArray("3", listed);
}

COMMAND(GUILD_QUEST_REWARD) {
    const OwnGuild own(user);
    const auto* quest = SampleTable<&GuildQuestData::guild_quest_id>().Find(own.self.quest);
    if (!quest || own.self.questCount < quest->guild_quest_count) throw Refused{ResultCode::NOT_VALUE};
    // Donate also tells the other members, so no TellOfChange follows. The guild gets the points,
    // while the coins go to this member alone.
    own->Donate(user.world, own.self.cid, quest->guild_donate_point);
    Guilds::In(user.world).coins[own.self.cid] += quest->recv_user_point;
    // The next quest starts at once, so several can be finished in a day. A next id of 0 ends the
    // chain and is stored as -1, as FirstQuest does when a guild has no quest.
    own.self.quest = quest->next_guild_quest_id ? quest->next_guild_quest_id : -1;
    own.self.questCount = 0;
    reply.PutInt("1", quest->guild_donate_point);
    reply.PutInt("2", quest->recv_user_point);
    reply.PutInt("4", own->exp);
    reply.PutInt("6", own->points);
    reply.PutInt("7", own.self.quest);
    reply.PutInt("8", own.self.questCount);
}

// Skills

static const GuildSkillData* SkillRow(int id) { return SampleTable<&GuildSkillData::guild_skill_id>().Find(id); }

// Gives the part of the amount that the guild's skill of this type yields, or 0 without a guild or
// without the skill. It looks the guild up directly, because an OwnGuild would throw for players
// who have none.
int GuildShare(User& user, GuildSkillType type, int amount) {
    const ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid);
    // The empty iterator only gives both branches the same type. The next line tests guild first,
    // so it is not compared with the end of a map.
    const auto learned = guild ? guild->skills.find(type) : std::map<GuildSkillType, int>::const_iterator();
    return guild && learned != guild->skills.end() ? SkillRow(learned->second)->ShareOf(amount) : 0;
}

COMMAND(GUILD_SKILL_LIST) {
    std::vector<int> learned;
    for (const auto& [type, id] : OwnGuild(user)->skills) learned.push_back(id);
    reply.PutIntArray("1", learned);
}

COMMAND(GUILD_SKILL_LEVELUP) {
    const OwnGuild own(user, eGuildPosition::Master);
    const GuildSkillData* next = SkillRow(request.GetInt("1"));
    if (!next || next->SkillType() == GuildSkillType::DUMMY || next->pre_guild_skill_id == 0)
        throw Refused{ResultCode::NOT_EXISTS};
    const auto learned = own->skills.find(next->SkillType());
    const GuildSkillData* before = SkillRow(next->pre_guild_skill_id);
    // Rows form a chain through pre_guild_skill_id. The row that starts it has 0 there and cannot
    // be requested, so a guild without this type begins with the row after it. In a chain of 10,
    // 11 and 12, the first request must be for 11, and 12 is accepted once 11 is stored.
    const bool follows = learned == own->skills.end() ? before && before->pre_guild_skill_id == 0
                                                      : learned->second == next->pre_guild_skill_id;
    if (!follows || own->Level() < next->limit_min_level) throw Refused{ResultCode::NOT_VALUE};
    if (own->points < next->need_guild_point) throw Refused{ResultCode::NOT_ENOUGHT_MY_GUILD_POINT};
    // The refusals are all above, so a refused request costs no points. The map has one id for a
    // type, so the new level replaces the one before.
    own->points -= next->need_guild_point;
    own->skills[next->SkillType()] = next->guild_skill_id;
    reply.PutInt("1", next->guild_skill_id);
    reply.PutInt("2", own->points);
    own->TellOfChange(user.world, own.self.cid);
}

// The shop

static bool IsMet(const OwnGuild& own, const GuildShopData& product) {
    // Indexed by authority_type minus 2: type 3 reads the second entry, DEF_PER. The order
    // therefore belongs to the table's numbering and must not change.
    static constexpr GuildSkillType skills[] = {GuildSkillType::ATK_PER, GuildSkillType::DEF_PER,
                                                GuildSkillType::GOLD_PER, GuildSkillType::ITEM_SELL_ELLY_SALE,
                                                GuildSkillType::ITEM};
    // Type 1 asks for a guild level, 7 for a position and 2 to 6 for a skill level; other types
    // set no condition. The position has to be above authority_value, while an equal level is
    // enough for the guild and its skills.
    const int type = product.authority_type;
    if (type == 1) return own->Level() >= product.authority_value;
    if (type == 7) return static_cast<int>(own.self.position) > product.authority_value;
    if (type < 2 || type > 6) return true;
    const auto learned = own->skills.find(skills[type - 2]);
    return learned != own->skills.end() && SkillRow(learned->second)->guild_skill_level >= product.authority_value;
}

COMMAND(GUILD_SHOP_BUY) {
    const OwnGuild own(user);
    const auto* product = SampleTable<&GuildShopData::shop_id>().Find(request.GetInt("1"));
    if (!product) throw Refused{ResultCode::NOT_EXISTS};
    const bool isOffered = product->tendency == GuildShopData::EveryTendency || product->tendency == own->emblem.type;
    if (!isOffered || !IsMet(own, *product)) throw Refused{ResultCode::NOT_VALUE};
    const auto id = static_cast<int16_t>(product->shop_id);
    const DAY_TYPE reset{product->limit_day_type};
    // The limit and the room are looked at before Charge, so that a purchase refused by either
    // takes no payment.
    ProductLimits::Check(user, E_LIMIT_TYPE::GUILD, id, reset, product->limit_count);
    const auto goods = product->GetGiftList();
    CheckRoom(user, goods);
    Charge(user, ePayType{product->pay_type}, product->pay);
    // Purchases of products without a limit are not counted.
    if (product->limit_count > 0) ProductLimits::Used(user, E_LIMIT_TYPE::GUILD, id, reset)++;
    // A purchase also counts as a donation of guild_point, which raises the guild's points and
    // experience and the buyer's donated sum.
    own->Donate(user.world, own.self.cid, product->guild_point);
    reply.PutGSArray("1", Pay(user, goods));
}

// The guild ranking, open to everyone

static Record Ranked(World& world, const Guilds& guilds, ServerGuild& guild) {
    // Key 1 is the rank by experience among all guilds. REQUEST_GUILD_RANKS replaces it with the
    // place in its own list.
    return Keys({{"1", guilds.RankOf(guild)}, {"2", guild.id}, {"3", guild.emblem.type}, {"4", guild.name},
                 {"5", FindCharacter(world, guild.Master().cid).character->name}, {"6", guild.emblem.GetShort()},
                 {"7", guild.exp}});
}

COMMAND(REQUEST_GUILD_RANKS) {
    enum Kind : uint8_t { All = 1, OfType = 2, Hot = 3 }; // Hot: by the donations of today and yesterday
    Guilds& guilds = Guilds::In(user.world);
    const uint8_t kind = request.GetByte("1");
    std::vector<ServerGuild*> wanted;
    // Key 3 is read only for OfType. Every other kind starts from all guilds and differs at most
    // in the order.
    for (ServerGuild& each : guilds.all)
        if (kind != OfType || each.emblem.type == request.GetByte("3")) wanted.push_back(&each);
    const long long today = ServerDay(user.world);
    // For Hot, a guild with 30 today and 50 yesterday counts 80 and stands above one with 70
    // today. Reading a day with operator[] creates it as 0 if it is missing, so the guilds cannot
    // be const here.
    std::ranges::stable_sort(wanted, std::greater(), [=](ServerGuild* each) {
        return kind == Hot ? each->donations[today] + each->donations[today - 1] : each->exp;
    });
    const auto describe = [&](ServerGuild* guild) {
        const Record row = Ranked(user.world, guilds, *guild);
        // The place is counted in the whole sorted list and not in the page, so the numbers run on
        // from page to page. It also works for the player's own guild when that is on another
        // page.
        row->PutInt("1", static_cast<int>(std::ranges::find(wanted, guild) - wanted.begin()) + 1);
        return row;
    };
    const auto [page, hasNext] = PageOf(wanted, request.GetInt("2"), 10);
    const auto listed = std::make_shared<GSArray>();
    for (ServerGuild* each : page) listed->AddGSObject(describe(each));
    reply.PutInt("1", static_cast<int>(wanted.size()));
    reply.PutGSArray("2", listed);
    reply.PutBool("3", hasNext);
    ServerGuild* own = guilds.Of(PlayedBy(user).cid);
    // In a list of one type, a guild of another type has no place, and key 4 is then left out.
    if (own && std::ranges::count(wanted, own) > 0) reply.PutGSObject("4", describe(own));
}
