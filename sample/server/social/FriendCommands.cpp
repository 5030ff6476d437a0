#include "engine/Text.h"
#include "sample/server/account/Alarms.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/social/FriendPoints.h"
#include "sample/server/social/Friendships.h"

static constexpr size_t PageSize = 10;
static constexpr long long Day = 24 * 3'600'000;

static Friendships& All(User& user) { return user.world.Of<Friendships>(); }

/// A player in the format of the friend lists; `seq` is the number of the friend request.
static Record Described(User& user, const Known& player, int seq = 0) {
    const OwnedCharacter& c = *player.character;
    Friendships& all = All(user);
    const long long now = user.world.Now(), next = all.nextPoint[{PlayedBy(user).cid, c.cid}];
    const bool isOn = WhoPlays(user.world, c.cid);
    const auto seen = all.lastSeen.find(c.cid);
    const auto record = Keys({{"0", seq}, {"1", player.own->uid}, {"2", c.cid}, {"3", c.name}, {"4", c.job},
                              {"5", c.level}, {"6", std::string()}, {"8", static_cast<uint8_t>(isOn)},
                              {"10", static_cast<int64_t>(std::max(0LL, next - now))}, {"g", c.gender},
                              {"po", Figures(c).battlePower}});
    if (!isOn && seen != all.lastSeen.end()) record->PutLong("9", now - seen->second);
    return record;
}

static std::shared_ptr<GSArray> Described(User& user, const std::vector<int>& cids) {
    const auto players = std::make_shared<GSArray>();
    for (const int cid : cids)
        if (const Known player = FindCharacter(user.world, cid)) players->AddGSObject(Described(user, player));
    return players;
}

// Finding players. The villagers are simulated characters that never play.

static constexpr const char* Villagers = "villagers";

static void SettleVillagers(World& world) {
    static constexpr struct {
        const char* name;
        uint8_t job, gender;
        int16_t level;
    } villagers[] = {{"Maren", 1, 2, 8},   {"Oswin", 2, 1, 14}, {"Tilda", 3, 2, 21}, {"Bram", 4, 1, 27},
                     {"Linnea", 2, 2, 33}, {"Rufus", 1, 1, 38}, {"Hedda", 4, 2, 46}, {"Alaric", 3, 1, 55}};
    Account& account = world.OwnAccount(Villagers);
    Belongings& own = account.Of<Belongings>();
    if (own.uid) return;
    own.uid = 900'000;
    for (const auto& each : villagers) own.AddCharacter(world, each.name, each.job, each.gender).level = each.level;
}

COMMAND(FRIEND_SEARCH) {
    const Known found = FindCharacter(user.world, [&](const OwnedCharacter& each) {
        return request.ContainsKey("1") ? Text::EqualsIgnoreCase(each.name, request.GetString("1"))
                                        : each.cid == request.GetInt("2");
    });
    if (found) reply.PutGSObject("1", Described(user, found));
}

/// Other simulated characters exist only for rankings and guilds.
static bool MayBeMet(const std::string& id, const Account& account) {
    return id == Villagers || !account.password.empty();
}

COMMAND(FRIEND_RANDOM) {
    SettleVillagers(user.world);
    const int own = PlayedBy(user).cid;
    std::vector<int> others;
    for (auto& [id, account] : user.world.accounts) {
        if (&account == user.account || !MayBeMet(id, account)) continue;
        for (const OwnedCharacter& each : account.Of<Belongings>().characters)
            if (!All(user).Are(own, each.cid) && !All(user).HasAsked(each.cid, own)) others.push_back(each.cid);
    }
    if (others.size() > PageSize) others.resize(PageSize);
    reply.PutGSArray("1", Described(user, others));
}

// Friendships

static void CheckRoom(User& user, int other) {
    Friendships& all = All(user);
    if (all.of[PlayedBy(user).cid].size() >= Friendships::Most) throw Refused{ResultCode::MY_FRIEND_COUNT_IS_FULL};
    if (all.of[other].size() >= Friendships::Most) throw Refused{ResultCode::FRIENDS_FRIEND_COUNT_IS_FULL};
}

/// Tells the player who has asked that the request was accepted.
static void TellOfYes(World& world, int asker, int other) {
    constexpr int befriendedText = 985321;
    if (User* user = WhoPlays(world, asker)) user->Send(Protocol::RESULT_FRIEND_PROC_RESPONSE, Keys({{"1", other}}));
    TellOfFriend(world, asker, befriendedText, *FindCharacter(world, other).character);
}

static void SayYes(World& world, int own, int other) {
    Friendships& all = world.Of<Friendships>();
    std::erase_if(all.requests, [=](const Friendships::Request& each) {
        return (each.from == other && each.to == own) || (each.from == own && each.to == other);
    });
    all.Begin(own, other);
    for (const int cid : {own, other})
        if (all.AskedOf(cid).empty())
            FindCharacter(world, cid).character->Of<Alarms>().Set(ServerAlarmContentsType::FriendRequest, false);
    TellOfYes(world, other, own);
}

/// Villagers accept after some minutes, each after a different time.
static void AwaitAnswer(World& world, const Friendships::Request& request) {
    if (FindCharacter(world, request.to).account != &world.OwnAccount(Villagers)) return;
    const double minutes = 2 + request.to % 8;
    world.After(minutes * 60, {}, [&world, request] {
        const Friendships& all = world.Of<Friendships>();
        const auto friends = all.of.find(request.from);
        if (!all.HasAsked(request.from, request.to)) return;
        if (friends == all.of.end() || friends->second.size() < Friendships::Most)
            SayYes(world, request.to, request.from);
    });
}

ON_WAKE(AwaitAnswers) {
    for (const Friendships::Request& each : world.Of<Friendships>().requests) AwaitAnswer(world, each);
}

COMMAND(FRIEND_REQUEST) {
    const Known asked = FindCharacter(user.world, [&](const OwnedCharacter& each) {
        return request.ContainsKey("3") ? Text::EqualsIgnoreCase(each.name, request.GetString("3"))
                                        : each.cid == request.GetInt("2");
    });
    if (!asked || asked.account == user.account) throw Refused{ResultCode::NOT_EXISTS};
    const int own = PlayedBy(user).cid, other = asked.character->cid;
    if (All(user).Are(own, other)) throw Refused{ResultCode::ALREADY_FRIEND};
    CheckRoom(user, other);
    if (All(user).HasAsked(own, other)) return;
    if (!All(user).HasAsked(other, own)) {
        All(user).Ask(user.world, own, other);
        return AwaitAnswer(user.world, All(user).requests.back());
    }
    SayYes(user.world, own, other);
    user.AfterReply([=, &user] { TellOfYes(user.world, own, other); }); // both players have asked each other
}

COMMAND(FRIEND_REQUEST_LIST) {
    const auto players = std::make_shared<GSArray>();
    for (const auto& each : All(user).AskedOf(PlayedBy(user).cid))
        if (const Known player = FindCharacter(user.world, each.from))
            players->AddGSObject(Described(user, player, each.seq));
    PlayedBy(user).Of<Alarms>().Set(ServerAlarmContentsType::FriendRequest, false);
    reply.PutGSArray("1", players);
}

COMMAND(FRIEND_REQUEST_PROC) {
    Friendships& all = All(user);
    const int own = PlayedBy(user).cid;
    const auto asked = std::ranges::find(all.requests, request.GetInt("1"), &Friendships::Request::seq);
    if (asked == all.requests.end() || asked->to != own) throw Refused{ResultCode::NOT_EXISTS};
    const int other = asked->from;
    if (!request.GetBool("2")) {
        all.requests.erase(asked);
        return;
    }
    CheckRoom(user, other);
    SayYes(user.world, own, other);
}

COMMAND(FRIEND_LIST) {
    const std::vector<int>& friends = All(user).of[PlayedBy(user).cid];
    const int number = request.GetByte("1");
    if (number == 0) { // only friends who are online
        std::vector<int> listed;
        std::ranges::copy_if(friends, std::back_inserter(listed), [&](int cid) { return WhoPlays(user.world, cid); });
        return reply.PutGSArray("1", Described(user, listed));
    }
    const auto [page, hasNext] = PageOf(friends, number - 1, PageSize);
    reply.PutGSArray("1", Described(user, {page.begin(), page.end()}));
    if (request.ContainsKey("2")) reply.PutByte("2", static_cast<uint8_t>(friends.size()));
    if (hasNext) reply.PutByte("3", 1);
    reply.PutInt("4", PlayedBy(user).Of<Alarms>().Bits());
}

COMMAND(FRIEND_DELETE) {
    const int own = PlayedBy(user).cid, other = request.GetInt("2");
    if (!All(user).Are(own, other)) throw Refused{ResultCode::NOT_EXISTS};
    uint8_t& left = FriendPoints::Of(user).farewellsLeft;
    if (left == 0) throw Refused{ResultCode::DAILY_TRY_LIMIT};
    left--;
    All(user).End(own, other);
    if (User* former = WhoPlays(user.world, other))
        former->Send(Protocol::FRIEND_REQUEST_DELETE_RESPONSE, Keys({{"1", own}}));
}

// Friend points, sent by mail

static void MailPoint(World& world, const OwnedCharacter& from, const Known& to) {
    constexpr int friendly = 100936, sentText = 985324;
    GiftData point(E_GIFT_TYPE::BUDDY_POINT, 0, 1);
    point.senderName = from.name;
    point.contents_id = friendly;
    SendLetter(world, *to.account, point);
    TellOfFriend(world, to.character->cid, sentText, from, ServerAlarmContentsType::MailBuddy);
}

/// Simulated players send one back.
static bool SendPoint(User& user, int other) {
    const OwnedCharacter& own = PlayedBy(user);
    long long& next = All(user).nextPoint[{own.cid, other}];
    uint8_t& left = FriendPoints::Of(user).sendsLeft;
    const Known player = FindCharacter(user.world, other);
    if (!player || left == 0 || next > user.world.Now()) return false;
    next = user.world.Now() + Day;
    left--;
    MailPoint(user.world, own, player);
    if (!player.account->Kept<ReadLanguage>())
        MailPoint(user.world, *player.character, FindCharacter(user.world, own.cid));
    return true;
}

COMMAND(FRIEND_POINT_SEND) {
    const int other = request.GetInt("2");
    if (!All(user).Are(PlayedBy(user).cid, other)) throw Refused{ResultCode::NOT_EXISTS};
    if (!SendPoint(user, other)) throw Refused{ResultCode::DAILY_TRY_LIMIT};
    Happened(user, Deeds::FriendPoint);
    reply.PutLong("1", Day);
}

COMMAND(FRIEND_POINT_SEND_ALL) {
    std::vector<int> sent;
    for (const int cid : All(user).of[PlayedBy(user).cid])
        if (SendPoint(user, cid)) sent.push_back(cid);
    if (!sent.empty()) Happened(user, Deeds::FriendPoint, static_cast<int>(sent.size()));
    reply.PutLong("1", Day);
    reply.PutInt("3", static_cast<int>(sent.size()));
    reply.PutIntArray("2", sent);
}
