#pragma once
#include "engine/Component.h"
#include "ground/net/RequestGuard.h"

class CustomTextMesh;
class InfiniteTowerRankItem;
class Kit2dUIScrollableArea;
class RecordReader;

/// The season's climbers, ten a page; the next page comes when the list is dragged to its end.
class InfiniteTowerRanking : public Component {
public:
    void Show(const RecordReader& info); // what the server tells of the tower
    void Clear();
    void setRankList(const RecordReader& reply); // a page more

    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void CheckScroll();
    void LoadMore();
    void ShowNearRows(); // the others cost nothing

    int rankPage = -1; // the last one loaded; -1: there is no more
    RequestGuard loading;
    float rowHeight = 1, shownValue = -1;
    Ref<Kit2dUIScrollableArea> area;
    Ref<InfiniteTowerRankItem> own, rankTemplate;
    Ref<CustomTextMesh> RefreshTimeText;
    std::vector<Ref<InfiniteTowerRankItem>> rankItems;
};
