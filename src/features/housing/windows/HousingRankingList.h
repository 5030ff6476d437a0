#pragma once
#include "features/housing/windows/HousingRanking.h"
#include "ground/ui/widgets/lists/RowList.h"

/// The rows of a ranking of houses.
///     "List": {"like": "Kit/List", "RowsInSight": {},
///              "HousingRankingList": {"scroll": ".", "rowTemplate": "@Public/UI/POPUP/housing/HousingRankingRow"}}
class HousingRankingList : public Component {
public:
    using Enter = std::function<void(int uid, int cid, const std::string& name)>;
    Enter onEnterClicked;
    void Show(const HousingRanking::Rows& houses);
    void NameFields(Fields& f) override { list.NameFields(f, "scroll", "rowTemplate"); }

private:
    RowList<HousingRankingTemplate> list;
};
