#pragma once
#include "features/dungeon/party/DungeonMember.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"
#include "ground/ui/widgets/effects/UIAnimations.h"

/// A row of the ranking.
class Dungeon_Result_Slot : public Component {
public:
    void Init(const DungeonRewardMember& member);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> rank, playerName, killCount, Damage;
    Ref<SceneObject> myEffect; // highlights the player's own row
};

/// Ranks the members by damage. The template defines a chain of animations; the last one counts down to the cards.
class MultiDungeonResult_RankingUI : public OrvaneUIBase, public IUIAnimMessageListner {
public:
    void SetScreen(const OpenRequest& data) override;
    void SendAnimationMessage(const std::string& animationName, const std::string& message) override;
    void NameFields(Fields& f) override;

private:
    void ShowGameTime();

    Ref<class MultiDungeonResultUI> resultUI;
    DungeonRewards rewardMemberList;
    Ref<CustomTextMesh> titleText, GameTimeText, remainTimeText;
    std::vector<Ref<Dungeon_Result_Slot>> resultSlotArr;
    Ref<AlphaValueAnimation> titleShowingAnimation;
    Ref<TimeTextAnimation> remainTimeAnimation;
};
