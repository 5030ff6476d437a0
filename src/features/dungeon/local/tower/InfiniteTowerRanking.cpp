#include "features/dungeon/local/tower/InfiniteTowerRanking.h"

#include "engine/Format.h"
#include "engine/Pixels.h"
#include "features/dungeon/local/tower/InfiniteTowerRankItem.h"
#include "game/Window.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/net/Protocol.h"

COMPONENT(InfiniteTowerRanking);

static constexpr int RefreshText = 264316, LastPage = 10;

void InfiniteTowerRanking::NameFields(Fields& f) {
    f("rankScrollArea", area);
    f("RankTemplate", own);
    f("rankTemplate", rankTemplate);
    f("RefreshTimeText", RefreshTimeText);
    InPixels(f, "rowHeight", rowHeight);
}

void InfiniteTowerRanking::OnWake() { area->OnScrollRelease.Add(this, &InfiniteTowerRanking::CheckScroll); }

void InfiniteTowerRanking::Clear() {
    for (const auto& row : std::exchange(rankItems, {})) Destroy(Ref(&row->Object()));
    area->SetContentLength(0);
    area->SetValue(0);
    shownValue = rankPage = -1;
}

void InfiniteTowerRanking::Show(const RecordReader& info) {
    Clear();
    const UserCharacterData& me = OwnData();
    const auto clears = info.Objects("2");
    int time = 0;
    for (const Record& clear : clears) time += clear->GetInt("4");
    own->SetRankData(info.Or("r", -1), me.Name(), me.CID, me.UID, static_cast<int>(clears.size()), time);

    rankPage = 1;
    setRankList(info);
    const double age = static_cast<double>(info.Get<int64_t>("t"));
    const DateTime made = DateTime::Now().AddMilliseconds(30'000 - age); // rounded to the nearest minute
    RefreshTimeText->SetText(rankItems.empty() ? "" : Format(cText::GetText(RefreshText), made.Hour(), made.Minute()));
}

/// Calculates the time from the score, in hundredths of a second; 0 or less if unknown.
static int TimeOf(int floors, int score) {
    const auto& stages = InfiniteTowerDataManager::Instance()->GetMonsterTowerList();
    if (floors < 1 || floors > std::ssize(stages) || stages[floors - 1]->clear_time_rate == 0) return 0;
    int allowed = 0;
    for (int i = 0; i < floors; i++) {
        score -= stages[i]->clear_point_add;
        allowed += stages[i]->floor_settime;
    }
    return allowed * 100 - score / stages[floors - 1]->clear_time_rate;
}

void InfiniteTowerRanking::setRankList(const RecordReader& reply) {
    struct Climber {
        int16_t floor;
        int rank, score, cid, uid;
        std::string name;
    };
    std::vector<Climber> climbers;
    for (const Record& record : reply.Objects("a")) {
        Climber each{};
        RecordReader("a climber", *record)("4", each.floor)("r", each.rank)("6", each.score)("3", each.name)(
            "2", each.cid)("1", each.uid);
        climbers.push_back(each);
    }
    std::ranges::stable_sort(climbers, {}, &Climber::rank);
    for (const Climber& each : climbers) {
        const auto row = Instantiate(rankTemplate, area->contentContainer);
        row->Object().SetLocalPosition({0, -rowHeight * (static_cast<float>(rankItems.size()) + 0.5f), 0});
        row->SetRankData(each.rank, each.name, each.cid, each.uid, each.floor, TimeOf(each.floor, each.score));
        rankItems.push_back(row);
    }
    area->SetContentLength(rowHeight * static_cast<float>(rankItems.size()));
    shownValue = -1;
}

void InfiniteTowerRanking::CheckScroll() {
    constexpr float end = 0.999f;
    const bool showsAll = area->ContentLength() <= area->VisibleAreaLength();
    if (showsAll || area->Value() >= end) LoadMore();
}

void InfiniteTowerRanking::LoadMore() {
    if (rankPage < 1) return;
    if (rankPage >= LastPage) {
        rankPage = -1;
        return;
    }
    loading.Ask(Protocol::REQUEST_MONSTER_TOWER_RANK_PAGE, Keys({{"1", rankPage + 1}}), {},
                [this](const RequestGuard::Answer& answer) {
                    if (!answer || rankPage < 1) return;
                    const size_t before = rankItems.size();
                    setRankList({"a page of climbers", *answer.reply});
                    rankPage = rankItems.size() > before ? rankPage + 1 : -1;
                });
}

void InfiniteTowerRanking::OnFrame() {
    if (area->Value() != shownValue) ShowNearRows();
}

void InfiniteTowerRanking::ShowNearRows() {
    shownValue = area->Value();
    const float scrolled = shownValue * std::max(area->ContentLength() - area->VisibleAreaLength(), 0.f);
    for (size_t i = 0; i < rankItems.size(); i++) {
        const float top = rowHeight * static_cast<float>(i) - scrolled;
        rankItems[i]->Object().SetActive(top > -2 * rowHeight && top < area->VisibleAreaLength() + rowHeight);
    }
}
