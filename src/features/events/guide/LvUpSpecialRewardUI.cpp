/*
 * Shows the goals that reward a level, one at a time, and claims their rewards. Init alone fills
 * the list, sorted by level, and picks the starting page; paging, claiming and a change of the
 * highest level then only redraw the current goal. The list may be empty, also before Init, so
 * UpdateView must not run without a check, as it reads the goal at the current page.
 */
#include "features/events/guide/GuideAchieveWidgets.h"
#include "game/Window.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/windows/Follow.h"

/// The rewards for levels, one per page.
class LvUpSpecialRewardUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override {
        OrvaneUIPopup::Init(data, bInitLocalPos);
        goals = GuideAchieveInfo().GetUserGQInfoList();
        std::erase_if(goals, [](const Goal& goal) { return !goal->IsOfLevel(); });
        // Goals for the same level keep the order they have in the account's list.
        std::ranges::stable_sort(goals, {}, [](const Goal& goal) { return goal->Data->quest_complete_count_01; });
        // Opens at the lowest level whose reward can be claimed. If there is none, for example
        // because all are claimed, it starts at the first page.
        const auto first = std::ranges::find_if(goals, CanGetReward);
        page = first == goals.end() ? 0 : static_cast<int>(first - goals.begin());
        if (!goals.empty()) UpdateView();
    }
    void OnWake() override {
        prev->Init(this, [this] { ChangeIndex(-1); });
        next->Init(this, [this] { ChangeIndex(1); });
        rewardButton->Init(this, &LvUpSpecialRewardUI::Claim);
        // A higher level can make the shown reward claimable while the window is open, so the
        // button has to be drawn again.
        Follow(this, [] { return AccountDataManager::Instance()->GetMostLevel(); }, [this] {
            if (!goals.empty()) UpdateView();
        });
    }
    /// If there are no goals, closes only in the next frame, since the caller may still subscribe to OnClose.
    void OnFrame() override {
        if (goals.empty()) return Close();
        // During a map process only the panel is hidden. The window stays open and keeps its page.
        Panel->SetActive(!GameSettingsManager::Instance()->IsDuringMapProcess());
    }
    void NameFields(Fields& f) override {
        OrvaneUIPopup::NameFields(f);
        f("Panel", Panel);
        f("titleText", titleText);
        f("descText", descText);
        f("rewards", rewards);
        f("prev", prev);
        f("next", next);
        f("rewardButton", rewardButton);
    }

private:
    using Goal = AccountGuideAchieveInfo::Goal;
    // Init, the button and Claim share this test, so a button shown as ready matches what Claim
    // accepts.
    static bool CanGetReward(const Goal& goal) {
        return !goal->IsRewarded &&
               goal->Data->quest_complete_count_01 <= AccountDataManager::Instance()->GetMostLevel();
    }

    void UpdateView() {
        const Goal& goal = goals.at(page);
        titleText->SetText(cText::GetText(goal->Data->name_id));
        descText->SetText(cText::GetText(goal->Data->quest_desc_id));
        rewards->Show(goal->Data->GetRewards());
        prev->SetActive(page > 0);
        // With 5 goals, the last page is 4, and 4 + 1 < 5 fails, so the button is hidden.
        next->SetActive(page + 1 < std::ssize(goals));
        rewardButton->Show(goal->IsRewarded     ? ClaimButton::Taken
                           : CanGetReward(goal) ? ClaimButton::Ready
                                                : ClaimButton::NotYet);
    }
    void ChangeIndex(int by) {
        // A step past either end changes nothing, which keeps the page a valid index.
        if (page + by < 0 || page + by >= std::ssize(goals)) return;
        page += by;
        UpdateView();
    }
    void Claim() {
        const Goal& goal = goals.at(page);
        // Tested again at the tap, whatever state the button shows. The page stays after the
        // claim, and the redraw marks the reward as taken.
        if (CanGetReward(goal) && AccountGuideAchieveInfo::CheckRoom(goal->Data->GetRewards()))
            GuideAchieveInfo().RequestRewardToServer(goal, Bound(this, [this] { UpdateView(); }));
    }

    std::vector<Goal> goals;
    int page = 0;
    Ref<SceneObject> Panel;
    Ref<CustomTextMesh> titleText, descText;
    Ref<GiftSlots> rewards;
    Ref<CommonButton> prev, next;
    Ref<ClaimButton> rewardButton;
};

// The class is defined in this .cpp and has no header, so this has to come after it.
COMPONENT(LvUpSpecialRewardUI);
