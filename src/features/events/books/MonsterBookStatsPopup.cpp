/*
 * Adds up the bonuses of the registered monsters by stat and shows a row for each sum. The sums
 * are calculated anew at each Activate, so an open popup doesn't follow later registrations.
 */
#include "features/events/books/MonsterBookStatsPopup.h"

#include "features/events/books/MonsterBookCounts.h"
#include "game/Window.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"

COMPONENT(StatTemplate);
COMPONENT(MonsterBookStatsPopup);

void StatTemplate::NameFields(Fields& f) {
    f("m_optionName", m_optionName);
    f("m_optionValue", m_optionValue);
}

void StatTemplate::Init(OptionType option, int value) {
    m_optionName->SetText(Constants::GetOptionNameByOptionType(option));
    m_optionValue->SetText(Constants::GetOptionValueText(option, value));
}

void MonsterBookStatsPopup::NameFields(Fields& f) {
    stats.NameFields(f, "m_scrollArea", "m_statTemplate");
    f("emptyTMesh", emptyTMesh);
    f.Action("DeActivate", &MonsterBookStatsPopup::DeActivate);
}

std::vector<std::pair<OptionType, int>> MonsterBookStatsPopup::CalculateMonsterBook() {
    std::vector<std::pair<OptionType, int>> totals;
    for (const MonsterBookData& row : MonsterBookDataManager::Instance()->MonsterBookDataList()) {
        const int count = MonsterBookCount(row);
        // Skipped before the search, so a stat without registrations gets no row, and an empty
        // result means that nothing is registered.
        if (count <= 0) continue;
        // A linear search in a vector keeps the stats in the order in which they first appear; a
        // map would sort them by option.
        auto total = std::ranges::find(totals, row.StatOption(), &std::pair<OptionType, int>::first);
        // Continues with the iterator from insert, since growing the vector can invalidate the old
        // one. Two rows of the same stat with bonuses of 3 and 5 end up as one entry of 8.
        if (total == totals.end()) total = totals.insert(totals.end(), {row.StatOption(), 0});
        total->second += row.Bonus(count);
    }
    return totals;
}

void MonsterBookStatsPopup::Activate() {
    const auto totals = CalculateMonsterBook();
    stats.Fill(totals, [](StatTemplate& stat, const auto& total) { stat.Init(total.first, total.second); });
    emptyTMesh->Object().SetActive(totals.empty());
    Object().SetActive(true);
}

void MonsterBookStatsPopup::DeActivate() { Object().SetActive(false); }
