#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/costume/CostumeBook.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/field/Room.h"

static constexpr size_t PageSize = 20;

void CollectLooks(CostumeBook& book, size_t costumes) {
    for (const auto& kind : SampleTable<&ItemData_DB::item_id>("ItemData").Rows()) {
        if (costumes == 0) return;
        if (kind.book_set_id == 0 || kind.book_reg_max == 0) continue;
        book.Add(kind, 0, kind.book_score_min);
        costumes--;
    }
}

/// Simulated players who only collect costumes.
static void SettleCollectors(World& world) {
    static constexpr const char* names[] = {"Ada",  "Bram", "Cleo", "Dorn", "Edda", "Finn", "Gwen", "Hugo", "Ilse",
                                            "Joss", "Kara", "Lenz", "Mila", "Nils", "Orla", "Pell", "Quin", "Rhea",
                                            "Sven", "Tara", "Udo",  "Vera", "Wim",  "Xena", "Yoni", "Zora"};
    if (world.accounts.contains("collector Ada")) return;
    int uid = 920'000;
    for (const char* name : names) {
        Account& account = world.OwnAccount("collector " + std::string(name));
        Belongings& own = account.Of<Belongings>();
        own.uid = ++uid;
        own.mainCid = own.AddCharacter(world, name, 1, 1 + uid % 2).cid;
        const int place = uid - 920'000;
        CollectLooks(account.Of<CostumeBook>(), static_cast<size_t>(10 - place / 3));
        account.Of<CostumeBook>().score += 5 * (27 - place); // as if pieces had been registered repeatedly
    }
}

struct Collector {
    Belongings* own;
    int score;
};

/// Everyone with points, best first.
static std::vector<Collector> Ranking(World& world) {
    SettleCollectors(world);
    std::vector<Collector> all;
    for (auto& [id, account] : world.accounts)
        if (const int score = account.Of<CostumeBook>().score;
            score > 0 && !account.Of<Belongings>().characters.empty())
            all.push_back({&account.Of<Belongings>(), score});
    std::ranges::stable_sort(all, std::ranges::greater(), &Collector::score);
    return all;
}

/// The user's rank; 0: none.
static int RankOf(User& user) {
    if (user.account->Of<CostumeBook>().score == 0) return 0;
    const auto all = Ranking(user.world);
    return static_cast<int>(std::ranges::find(all, &Belongings::Of(user), &Collector::own) - all.begin()) + 1;
}

COMMAND(REQUEST_COSTUME_BOOK_RANK) {
    const auto all = Ranking(user.world);
    const auto [page, hasNext] = PageOf(all, request.GetInt("1"), PageSize);
    const auto rows = std::make_shared<GSArray>();
    for (const Collector& each : page) {
        const auto& [own, score] = each;
        const auto main = std::ranges::find(own->characters, own->mainCid, &OwnedCharacter::cid);
        const OwnedCharacter& character = main != own->characters.end() ? *main : own->characters.front();
        rows->AddGSObject(Keys(
            {{"1", own->uid}, {"2", character.cid}, {"3", PlaceIn(all, each)}, {"5", score}, {"6", character.name}}));
    }
    reply.PutGSArray("1", rows);
    reply.PutBool("2", hasNext);
    reply.PutInt("3", RankOf(user));
}

static uint8_t Glow(User& user) { return static_cast<uint8_t>(std::min(RankOf(user), 255)); }

ON_FIELD(Join, TellOfCostumeRank) { message.PutByte("c_r", Glow(user)); }
ON_FIELD(Describe, ShowCostumeRank) { message.GetGSObject("a")->PutByte("c_r", Glow(user)); }
