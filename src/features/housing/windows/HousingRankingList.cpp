#include "features/housing/windows/HousingRankingList.h"

#include "game/Window.h"

COMPONENT(HousingRankingList);

void HousingRankingList::NameFields(Fields& f) {
    f("scroll", scroll);
    f("rowTemplate", rowTemplate);
}

void HousingRankingList::OnDestroy() {
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(showing);
}

void HousingRankingList::Show(const HousingRanking::Rows& rows) {
    const auto pool = SlotPoolManager::Instance();
    pool->MemorizeInstanceList(showing);
    Add(rows);
    pool->RemoveMemorizeList(rowTemplate);
}

void HousingRankingList::Add(const HousingRanking::Rows& rows) {
    for (const HousingRankingData& data : rows) {
        const auto row = showing.emplace_back(SlotPoolManager::Instance()->GetInstance(rowTemplate));
        row->Object().SetParent(scroll->contentContainer, false);
        row->Object().SetLayerOfTree(Object().layer);
        row->onEnterClicked = onEnterClicked;
        row->SetData(data);
        SlotPoolManager::UpdateUIItem(row->GetPoolButtonList());
    }
}
