#pragma once
#include "engine/Component.h"
#include "ground/net/RequestGuard.h"

class CustomTextMesh;
class InfiniteTowerRankItem;
class Kit2dUIScrollableArea;
class RecordReader;

/// The season's ranking, ten players per page. Dragging the list to its end loads the next page.
class InfiniteTowerRanking : public Component {
public:
    void Show(const RecordReader& info); // info: the server's reply about the tower
    void Clear();
    void setRankList(const RecordReader& reply); // adds a page

    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void CheckScroll();
    void LoadMore();
    void ShowNearRows(); // rows that aren't visible are left out, to save time

    int rankPage = -1; // the last page loaded; -1: there are no more pages
    RequestGuard loading;
    float rowHeight = 1, shownValue = -1;
    Ref<Kit2dUIScrollableArea> area;
    Ref<InfiniteTowerRankItem> own, rankTemplate;
    Ref<CustomTextMesh> RefreshTimeText;
    std::vector<Ref<InfiniteTowerRankItem>> rankItems;
};
