#pragma once
#include "engine/DateTime.h"
#include "features/housing/windows/HousingRankingList.h"
#include "features/pvp/ranking/RankingContentWindow.h"
#include "ground/net/RequestGuard.h"

#include <optional>

class Kit2dUIToggleButtonGroup;
struct LikeSeasonData;

/// The rankings of houses, a tab of the ranking window. Loaded pages are kept while that window is open.
class MyRoomRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override;
    void DeActivate() override { isActivated = false; }
    void NameFields(Fields& f) override;

private:
    void ChangePage(HousingRankingType page);
    void ShowHotListPage();
    void ShowLikeListPage();
    void Notice(int text); // 0 hides it
    void ReqHotListPage();
    void ReqLikeListPage();
    void StartSeason();
    bool Shows(HousingRankingType page) const { return isActivated && rankingType == page; }

    Ref<Kit2dUIToggleButtonGroup> tabs;
    Ref<HousingRankingList> hotListContent, likeRankingContent;
    Ref<SceneObject> seasonDates;
    Ref<CustomTextMesh> rankingUINoticeText, startDateText, endDateText;

    HousingRankingType rankingType{};
    bool isActivated = false;
    std::optional<HousingRanking::Rows> hotList;
    HousingRanking::LikePages liked;
    std::optional<HousingRankingData> ownHouse;
    const LikeSeasonData* likeSeasonData = nullptr; // null if there is no current season
    RequestGuard hotRequest, likeRequest;
};
