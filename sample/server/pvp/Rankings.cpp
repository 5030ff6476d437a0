#include "sample/server/account/Belongings.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/field/Room.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/pvp/ArenaSeason.h"
#include "sample/server/pvp/Rivals.h"

static constexpr int PageSize = 20, Best = 100;

void SettleRivals(World& world) {
    static constexpr const char* first[] = {"Al", "Ber", "Cor", "Dar", "El", "Fen", "Gar", "Hil", "Is", "Jor", "Kel"};
    static constexpr const char* last[] = {"wyn", "ric", "mund", "lia", "dor", "ven", "sa", "thas", "nor", "mar"};
    static constexpr uint8_t jobs[] = {1, 2, 3, 1, 2, 3, 4, 1, 2, 3}; // fewer explorers than others
    Belongings& own = world.OwnAccount("rivals").Of<Belongings>();
    constexpr int count = std::size(first) * std::size(last);
    if (!std::exchange(own.uid, 910'000))
        for (int i = 0; i < count; i++) {    // best first
            const int name = i * 43 % count; // uses each name once, with similar ones far apart
            const uint8_t gender = 1 + i % 2;
            OwnedCharacter& rival =
                own.AddCharacter(world, std::string(first[name / 10]) + last[name % 10], jobs[i % 10], gender);
            rival.level = static_cast<int16_t>(60 - i / 2);
        }
    for (int points = 990; OwnedCharacter & rival : own.characters) // a new season resets their points
        rival.Of<ArenaRecord>().rankPoint = std::max(0, std::exchange(points, points - 17));
}

struct Ranked {
    const Belongings* own;
    const OwnedCharacter* character;
    int power;
};

/// `type` is 0 for everyone, or else a first job, including its two advanced jobs.
static std::vector<Ranked> PowerRanking(World& world, int type) {
    SettleRivals(world);
    std::vector<Ranked> all;
    for (auto& [id, account] : world.accounts)
        for (const Belongings& own = account.Of<Belongings>(); const OwnedCharacter& each : own.characters)
            if (type == 0 || type == (each.job <= 4 ? each.job : (each.job - 3) / 2))
                all.push_back({&own, &each, Figures(each).battlePower});
    std::ranges::stable_sort(all, std::ranges::greater(), &Ranked::power);
    return all;
}

COMMAND(REQUEST_POWER_RANK_LIST) {
    const int page = request.GetInt("1");
    if (page < 1) throw Refused{ResultCode::NOT_VALUE};
    const auto ranking = PowerRanking(user.world, request.GetByte("2"));
    const auto rows = std::make_shared<GSArray>();
    for (const Ranked& each : PageOf(ranking, page - 1, PageSize).first) {
        const int place = PlaceIn(ranking, each);
        if (place > Best) break;
        const auto& [own, c, power] = each;
        rows->AddGSObject(Keys({{"1", own->uid},
                                {"2", power},
                                {"3", static_cast<int16_t>(place)},
                                {"4", c->name},
                                {"5", c->level},
                                {"6", c->gender},
                                {"7", c->job},
                                {"8", std::string()},
                                {"9", c->cid}}));
    }
    reply.PutGSArray("a", rows);
    reply.PutLong("t", user.world.Now());
    if (!request.ContainsKey("3")) return;
    const auto own =
        std::ranges::find(ranking, PlayedBy(user).cid, [](const Ranked& each) { return each.character->cid; });
    if (own == ranking.end()) return;
    const auto place = own - ranking.begin() + 1;
    reply.PutLong("r", place);
    reply.PutDouble("s", static_cast<double>(place) / static_cast<double>(ranking.size()));
}
