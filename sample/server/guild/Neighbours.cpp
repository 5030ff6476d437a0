#include "sample/server/guild/Neighbours.h"

#include "sample/server/guild/Guilds.h"

namespace {

struct Neighbour {
    const char *guild, *master, *introduction;
    uint8_t type; // 0 neutral, 1 chaos, 2 harmony
    int exp;
};
constexpr Neighbour Neighbours[] = {
    {"Night Owls", "Orla", "We hunt when others sleep.", 1, 41'000},
    {"Old Oak", "Berta", "Slow, but firm.", 2, 36'500},
    {"Iron Kettle", "Hugo", "Tea first, dragons later.", 0, 30'400},
    {"Red Foxes", "Vira", "Quick hands, light feet.", 1, 26'000},
    {"River Song", "Nalin", "Come and fish with us.", 2, 22'300},
    {"Lantern Road", "Tove", "Nobody walks home alone.", 0, 18'200},
    {"Thunder Six", "Kolya", "Six of us. Room for more.", 1, 15'800},
    {"Green Thumbs", "Pia", "Our carrots are the biggest.", 2, 13'000},
    {"Stray Dice", "Milo", "We'll see how it goes.", 0, 11'500},
    {"Black Anvil", "Ragna", "Forged, not found.", 1, 9'900},
    {"Cloud Nine", "Yuki", "Friendly people, all levels.", 2, 8'100},
    {"Copper Coin", "Silas", "We buy and sell everything.", 0, 7'000},
    {"Wild Boars", "Greta", "Run first, think later.", 1, 5'900},
    {"Moss and Stone", "Ivo", "Gatherers and gardeners.", 2, 4'800},
    {"Paper Boats", "Lena", "We like it calm.", 2, 3'900},
    {"Last Round", "Boris", "One more fight before bed.", 1, 3'100},
    {"Honey Pot", "Mabel", "Sweet, but we sting.", 0, 2'400},
    {"Silver Thread", "Anouk", "Costumes are our thing.", 2, 1'900},
    {"Bone Dice", "Casper", "Bring your own luck.", 1, 1'300},
    {"Morning Dew", "Selma", "Early birds welcome.", 2, 800},
    {"Half Moon", "Jonas", "Newly founded, and curious.", 0, 450},
    {"Sparks", "Ines", "Small fires grow.", 1, 210},
    {"Acorns", "Theo", "We begin at level one.", 0, 90},
    {"Snow Globe", "Freya", "Shake us up!", 2, 20},
};
constexpr const char* Members[] = {"Ada", "Benno", "Cleo", "Dario", "Elin", "Falk", "Gwen", "Henk",
                                   "Imke", "Jasper", "Kaja", "Lorin"};
constexpr const char* Posts[] = {"Who comes along to the cellar tonight?", "I have spare twigs, just ask.",
                                 "Thanks for the help with the king!", "Don't forget to attend, please.",
                                 "The carrots need feeding.", "Selling a hat, friends pay less.",
                                 "Back from my holidays!", "Is anybody good with bees?", "High five in the town at noon.",
                                 "New here. Hello!", "I found a star sword!", "See you tomorrow."};

/// They live far away, and never play.
OwnedCharacter& Settle(World& world, Belongings& own, const char* name, int number) {
    OwnedCharacter& made = own.AddCharacter(world, name, static_cast<uint8_t>(1 + number % 4), static_cast<uint8_t>(1 + number % 2));
    made.level = static_cast<int16_t>(5 + number * 7 % 55);
    return made;
}

GuildEmblem EmblemOf(int number, uint8_t type) {
    GuildEmblem emblem;
    emblem.type = type;
    const int round = number / 8; // no two are alike
    emblem.bg = number & 7;
    emblem.icon = (number * 3 + round * 3 + 1) & 7;
    emblem.bgColor = (number * 5 + round + 2) & 7;
    emblem.iconColor = (emblem.bgColor + 4) & 7;
    return emblem;
}

} // namespace

void SettleGuilds(World& world, int leaderCid) {
    Guilds& guilds = Guilds::In(world);
    Belongings& own = world.accounts["guilds"].Of<Belongings>();
    if (own.uid) return;
    own.uid = 900'001;
    const long long today = ServerDay(world);
    int number = 0;
    for (const Neighbour& each : Neighbours) {
        const int master = Settle(world, own, each.master, ++number).cid;
        ServerGuild& guild = guilds.Found(world, master, each.guild, EmblemOf(number, each.type), each.introduction);
        guild.exp = each.exp;
        guild.donations = {{today, each.exp / 100 % 170}, {today - 1, each.exp / 70 % 230}};
        guild.members.front().cropTotalExp = each.exp / 90;
    }

    ServerGuild& guild = guilds.Found(world, leaderCid, "Brookfield Band", EmblemOf(30, 0),
                                      "We take everybody. Come in, the kettle is on!");
    guild.notice = "Welcome! Attend every day, and look at the crop.";
    guild.admitsAtOnce = true;
    guild.exp = 900;
    guild.points = 1500;
    guild.donations[today] = 120;
    for (const char* name : Members) {
        const int cid = Settle(world, own, name, ++number).cid;
        guild.members.push_back({.cid = cid, .position = name == Members[0] ? eGuildPosition::ViceMaster : eGuildPosition::Member,
                                 .joinedAt = world.Now() - number * DayLength, .seenAt = world.Now() - number * DayLength / 9,
                                 .donated = number * 37 % 400, .cropTotalExp = number * 13 % 90});
        guild.attendance[number % 3 ? today - 1 : today].insert(cid);
    }
    for (size_t i = std::size(Posts); i-- > 0;) {
        const auto& writer = guild.members[1 + i % std::size(Members)];
        guild.Write(world, FindCharacter(world, writer.cid), Posts[i]);
        guild.posts.front().time -= static_cast<long long>(i) * 7'000'000;
    }
}
