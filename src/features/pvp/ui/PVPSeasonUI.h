#pragma once
#include "features/pvp/ui/PVPRewardUI.h"
#include "ground/net/RequestGuard.h"

class CommonButton;
class CustomArea;
class CustomTextMesh;
class PVPMainUI;

/// The season and the player's rank, with buttons to enter a match, to see the rewards, and to collect the player's own
/// reward after the season. Empty until the main window's data has loaded.
class PVPSeasonUI : public Component {
public:
    Ref<PVPMainUI> mainUI;
    Ref<CustomArea> rankHighlight, rankPointHighlight, honorPointHighlight, buttonHighlight; // meant for guides

    void SetView(); // called when the data has loaded
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void ClearScreen();
    void Draw();
    void DrawSeason(bool isRunning);
    bool HasEnded(); // if so, tells the player
    void StartPVP();
    void ShowRankingReward();
    void GetReward(); // requests the player's reward from the server
    Ref<PVPRewardUI> RewardUI();

    Ref<PVPRewardUI> rewardViewPrefab, rewardUI;
    Ref<PVPRewardPopupView> rewardPopupView;
    Ref<CustomTextMesh> seasonTitle, seasonDate, myRanking, myPoints, honorPoints, dailyHonorPoints, textMaxHonorPoint;
    Ref<SceneObject> content, isMaxIcon;
    Ref<CommonButton> m_btnGameStart, m_btnRewardList, m_btnGetReward;
    std::vector<PVPRewardUI::PVPRewardData> rewardList; // loaded once
    RequestGuard rewardListRequest, rewardRequest;
};
