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
    Ref<SceneObject> card; // what shows; hidden, it leaves its place free
    void Init(const Goal& goal);
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Goal goal;
    Ref<CustomTextMesh> levelTMesh, titleTMesh, descTMesh, progressTMesh;
    Ref<GiftSlots> rewards;
    Ref<CustomUIProgressBar> progressBar;
    Ref<ClaimButton> getBtn;
    Ref<CommonButton> experianceBtn; // leads to what the goal is about
    Ref<SceneObject> shade;
};

/// The open goals of the guide, six to a page.
class GuideAchieveUI : public OrvaneUIWindow {
public:
    using Goal = AccountGuideAchieveInfo::Goal;
    static constexpr int PerPage = 6;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

    /// What can be claimed first, what was claimed last.
    static std::vector<Goal> Sorted(std::vector<Goal> goals);

private:
    void Refresh(bool moveToStartPage);
    void RenderPage();
    void Turn(int pages);
    void GetReward(const Goal& goal); // takes it from the server
    void Experiance(const Goal& goal);
    void ExecTrigger(const QuestData& quest);
    void WalkTo(const QuestData& quest);

    std::vector<Goal> goals;
    int curPage = 0;
    std::vector<Ref<GuideAchieveSlot>> slotList;
    std::vector<int> uiKeysForHideGuideAchieve; // windows that it makes room for
    // While the nightmare lasts, these NPCs stand elsewhere as one of two.
    std::vector<int> morhIDs;
    int nightmareMapIndex = 0, blackMorpID = 0, whiteMorpID = 0;

    Ref<GuideAchieveSlot> slotTemplate;
    Ref<SceneObject> slots;
    Ref<CommonButton> leftBtn, rightBtn;
    Ref<CustomTextMesh> pageTMesh;
};
