#pragma once
#include "game/events/AccountGuideAchieveInfo.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class ClaimButton;
class CommonButton;
class CustomTextMesh;
class CustomUIProgressBar;
class GiftSlots;

/// A goal of the guide.
class GuideAchieveSlot : public Component {
public:
    using Goal = AccountGuideAchieveInfo::Goal;
    std::function<void(const Goal&)> getAction, expAction;
    Ref<SceneObject> card; // parent of the visible parts; the slot keeps its place when this is hidden
    void Init(const Goal& goal);
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Goal goal;
    Ref<CustomTextMesh> levelTMesh, titleTMesh, descTMesh, progressTMesh;
    Ref<GiftSlots> rewards;
    Ref<CustomUIProgressBar> progressBar;
    Ref<ClaimButton> getBtn;
    Ref<CommonButton> experianceBtn; // opens the goal's window or leads to its NPC
    Ref<SceneObject> shade;
};

/// The guide's goals, six per page.
class GuideAchieveUI : public OrvaneUIWindow {
public:
    using Goal = AccountGuideAchieveInfo::Goal;
    static constexpr int PerPage = 6;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

    /// Goals with a claimable reward first, claimed ones last.
    static std::vector<Goal> Sorted(std::vector<Goal> goals);

private:
    void Refresh(bool moveToStartPage);
    void RenderPage();
    void Turn(int pages);
    void GetReward(const Goal& goal); // requests the goal's reward from the server
    void Experiance(const Goal& goal);
    void ExecTrigger(const QuestData& quest);
    void WalkTo(const QuestData& quest);

    std::vector<Goal> goals;
    int curPage = 0;
    std::vector<Ref<GuideAchieveSlot>> slotList;
    std::vector<int> uiKeysForHideGuideAchieve; // goals (GuideTriggers.h) whose windows hide this one
    // During the nightmare event, these NPCs are replaced by one of two NPCs on another map.
    std::vector<int> morhIDs;
    int nightmareMapIndex = 0, blackMorpID = 0, whiteMorpID = 0;

    Ref<GuideAchieveSlot> slotTemplate;
    Ref<SceneObject> slots;
    Ref<CommonButton> leftBtn, rightBtn;
    Ref<CustomTextMesh> pageTMesh;
};
