#include "sample/server/guild/Neighbours.h"

#include "sample/server/guild/Guilds.h"

namespace {

struct Neighbour {
    const char *guild, *master;
    uint8_t type; // 0 neutral, 1 chaos, 2 harmony
    int exp;
};
constexpr Neighbour Neighbours[] = {
    {"Night Owls", "Orla", 1, 41'000},   {"Old Oak", "Berta", 2, 36'500},     {"Iron Kettle", "Hugo", 0, 30'400},
    {"Red Foxes", "Vira", 1, 26'000},    {"River Song", "Nalin", 2, 22'300},  {"Lantern Road", "Tove", 0, 18'200},
    {"Thunder Six", "Kolya", 1, 15'800}, {"Green Thumbs", "Pia", 2, 13'000},  {"Stray Dice", "Milo", 0, 11'500},
    {"Black Anvil", "Ragna", 1, 9'900},  {"Cloud Nine", "Yuki", 2, 8'100},    {"Copper Coin", "Silas", 0, 7'000},
    {"Wild Boars", "Greta", 1, 5'900},   {"Moss and Stone", "Ivo", 2, 4'800}, {"Paper Boats", "Lena", 2, 3'900},
    {"Last Round", "Boris", 1, 3'100},   {"Honey Pot", "Mabel", 0, 2'400},    {"Silver Thread", "Anouk", 2, 1'900},
    {"Bone Dice", "Casper", 1, 1'300},   {"Morning Dew", "Selma", 2, 800},    {"Half Moon", "Jonas", 0, 450},
    {"Sparks", "Ines", 1, 210},          {"Acorns", "Theo", 0, 90},           {"Snow Globe", "Freya", 2, 20},
};
constexpr const char* Members[] = {"Ada", "Benno", "Cleo", "Dario", "Elin", "Falk", "Gwen", "Henk",
                                   "Imke", "Jasper", "Kaja", "Lorin"};
/// The text ids for the simulated guilds.
constexpr int FirstIntroduction = 989001, BandIntroduction = 989025, BandNotice = 989026, FirstPost = 989101,
              Posts = 12;

/// Creates a character that never plays.
OwnedCharacter& Settle(World& world, Belongings& own, const char* name, int number) {
    OwnedCharacter& made =
        own.AddCharacter(world, name, static_cast<uint8_t>(1 + number % 4), static_cast<uint8_t>(1 + number % 2));
    made.level = static_cast<int16_t>(5 + number * 7 % 55);
    return made;
}

GuildEmblem NeighbourEmblem(int number, uint8_t type) {
    GuildEmblem emblem;
    emblem.type = type;
    const int round = number / 8; // changes the emblem after every eight guilds, so that no two are alike
    emblem.bg = number & 7;
    emblem.icon = (number * 3 + round * 3 + 1) & 7;
    emblem.bgColor = (number * 5 + round + 2) & 7;
    emblem.iconColor = (emblem.bgColor + 4) & 7;
    return emblem;
}

constexpr long long FromVisitToVisit = 7'000'000; // milliseconds

/// Simulates activity up to now: the members were online recently and the day before, and have donated.
void LiveOn(World& world, const Belongings& neighbours) {
    const long long now = world.Now(), today = ServerDay(world);
    for (ServerGuild& guild : Guilds::In(world).all) {
        int visits = 0;
        for (ServerGuild::Member& member : guild.members) {
            if (std::ranges::count(neighbours.characters, member.cid, &OwnedCharacter::cid) == 0) continue;
            member.seenAt = now - visits++ * FromVisitToVisit;
            for (const long long day : {ServerDayAt(member.seenAt), today - 1}) guild.attendance[day].insert(member.cid);
        }
        if (visits == 0) continue;
        guild.donations.try_emplace(today, guild.exp / 100 % 170);
        guild.donations.try_emplace(today - 1, guild.exp / 70 % 230);
    }
}

} // namespace

void SettleGuilds(World& world, int leaderCid) {
    Guilds& guilds = Guilds::In(world);
    Belongings& own = world.OwnAccount("guilds").Of<Belongings>();
    if (own.uid) return LiveOn(world, own);
    own.uid = 900'001;
    int number = 0;
    for (const Neighbour& each : Neighbours) {
        const int master = Settle(world, own, each.master, ++number).cid;
        ServerGuild& guild =
            guilds.Found(world, master, each.guild, NeighbourEmblem(number, each.type), FirstIntroduction + number - 1);
        guild.exp = each.exp;
        guild.members.front().cropTotalExp = each.exp / 90;
    }

    ServerGuild& guild = guilds.Found(world, leaderCid, "Brookfield Band", NeighbourEmblem(30, 0), BandIntroduction);
    guild.notice = BandNotice;
    guild.admitsAtOnce = true;
    guild.exp = 900;
    guild.points = 1500;
    guild.donations[ServerDay(world)] = 120;
    for (int i = 0; i < std::ssize(Members); i++) {
        const int cid = Settle(world, own, Members[i], ++number).cid;
        guild.members.push_back({.cid = cid,
                                 .position = i == 0 ? eGuildPosition::ViceMaster : eGuildPosition::Member,
                                 .joinedAt = world.Now() - number * DayLength,
                                 .donated = number * 37 % 400,
                                 .cropTotalExp = number * 13 % 90});
    }
    for (int i = Posts; i-- > 0;) {
        const auto& writer = guild.members[1 + static_cast<size_t>(i) % std::size(Members)];
        guild.Write(world, FindCharacter(world, writer.cid), FirstPost + i);
        guild.posts.front().time -= i * FromVisitToVisit; // the author's last visit
    }
    LiveOn(world, own);
}
