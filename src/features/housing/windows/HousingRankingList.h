#pragma once
#include "features/housing/windows/HousingRanking.h"

class Kit2dUIScrollableArea;

/// The lines of a ranking of houses.
///     "list": {"like": "Kit/List", "RowsInSight": {}, "HousingRankingList": {}}
class HousingRankingList : public Component {
public:
    using Enter = std::function<void(int uid, int cid, const std::string& name)>;
    Enter onEnterClicked;
    void Show(const HousingRanking::Rows& rows); // in place of those shown
    void Add(const HousingRanking::Rows& rows);
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<HousingRankingTemplate> rowTemplate;
    std::vector<Ref<HousingRankingTemplate>> showing;
};
