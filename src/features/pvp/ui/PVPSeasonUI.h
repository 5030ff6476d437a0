#pragma once
#include "features/pvp/ui/PVPRewardUI.h"
#include "ground/net/RequestGuard.h"

class CommonButton;
class CustomArea;
class CustomTextMesh;
class PVPMainUI;

/// The season, the player's place in it, and the three ways on: into a match, to the list of rewards, and the own
/// reward once the season is over. It is blank until the main window's data has come.
class PVPSeasonUI : public Component {
public:
    Ref<PVPMainUI> mainUI;
    Ref<CustomArea> rankHighlight, rankPointHighlight, honorPointHighlight, buttonHighlight; // for the guide

    void SetView(); // the data is there
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void ClearScreen();
    void Draw();
    void DrawSeason(bool isRunning);
    bool HasEnded(); // and says so
    void StartPVP();
    void ShowRankingReward();
    void GetReward(); // takes it from the server
    Ref<PVPRewardUI> RewardUI();

    Ref<PVPRewardUI> rewardViewPrefab, rewardUI;
    Ref<PVPRewardPopupView> rewardPopupView;
    Ref<CustomTextMesh> seasonTitle, seasonDate, myRanking, myPoints, honorPoints, dailyHonorPoints, textMaxHonorPoint;
    Ref<SceneObject> content, isMaxIcon;
    Ref<CommonButton> m_btnGameStart, m_btnRewardList, m_btnGetReward;
    std::vector<PVPRewardUI::PVPRewardData> rewardList; // fetched once
    RequestGuard rewardListRequest, rewardRequest;
};
