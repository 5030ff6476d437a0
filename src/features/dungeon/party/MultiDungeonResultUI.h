#pragma once
#include "features/dungeon/party/DungeonResultRequests.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class Kit2dSprite;
class MultiDungeonResult_RankingUI;
class MultiDungeonResult_RewardSelectUI;

/// The end of a party dungeon: fireworks, then the ranking, then the reward cards. Each screen opens the next.
class MultiDungeonResultUI : public OrvaneUIWindow {
public:
    UIState UIState_Default{0, "기본화면"}, UIState_Ranking{1, "순위화면"}, UIState_RewardSelect{2, "보상선택화면"};

    void OnWake() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    Routine FadeIn(DungeonRewards rewardList);
    float fadeInSpeed = 3; // added to the opacity (0 to 255) every hundredth of a second
    Ref<Kit2dSprite> AlphaBack;
    Ref<MultiDungeonResult_RankingUI> rankingUI;
    Ref<MultiDungeonResult_RewardSelectUI> rewardSelectUI;
};
