#include "features/housing/windows/HousingRankingList.h"

COMPONENT(HousingRankingList);

void HousingRankingList::Show(const HousingRanking::Rows& houses) {
    list.Fill(houses, [this](HousingRankingTemplate& row, const HousingRankingData& house) {
        row.onEnterClicked = onEnterClicked;
        row.SetData(house);
    });
}
