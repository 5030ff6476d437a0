#pragma once
#include "features/craft/direct/DirectCraftButtons.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <optional>

class CheckBox;
class CustomUIProgressBar;
class MakeInfoPanel;
class NumberPadUI;

/// Crafting anywhere, without an NPC: recipes with `npc_id` 0, on two levels of tabs, whose numbers are text ids. The
/// request can select a recipe with "TARGET_MAKE_DATA_ID". To craft several pieces, the window sends one request for
/// each.
class DirectCraftUI : public OrvaneUIPopup {
public:
    struct FilterOption {
        bool showCraftable = false;  // only recipes that the hero can craft now
        bool showHigherTier = false; // no equipment of a lower grade than the hero wears
    };
    static bool Passes(const MakeData& recipe, const FilterOption& filter);

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    /// Crafting several pieces, one after another.
    struct Run {
        const MakeData* recipe;
        int targetCount, craftedCount = 0;
        float elapsedTime = 0;
        bool isSent = false;
    };

    void OnLoadMakeInfos(const std::vector<MakeInfo>& infos);
    bool IsAskedFor(const std::function<bool(const MakeData&)>& which) const;
    std::vector<int> SubTabsOf(int mainTab) const;

    void SelectTabs(int mainTab, int subTab);
    void UpdateItemList();
    void Draw(bool fromTheTop);
    void SetShowingMakeInfo(const MakeData* recipe); // null or an unlisted recipe clears the selection
    const MakeInfo* Showing() const;

    int CalcMaxCount() const;
    void SetCount(int count);
    void Minus() { SetCount(countToCraft - 1); }
    void Plus() { SetCount(countToCraft + 1); }
    void OnClickCount();
    void OnClickFilter();
    void OnCloseFilterPopup();

    void OnClickClose();
    void OnClickCraft();
    void RequestMakeItem(int count);
    void RequestCraft(std::function<void(bool isMade)> listener);
    void StartRun(int count);
    void ShowProgress(float progress);
    void StopContinousCrafting();
    void OnClickCancelCrafting();
    bool IsLocked() const { return !guard.IsOpen(); }

    RequestGuard guard;
    std::vector<MakeInfo> makeInfoList, curShowingMakeInfoList;
    std::vector<MakeService::QuestWish> questNotices;
    int curSelectedMainTab = 0, curSelectedSubTab = 0; // text ids, not indices
    const MakeData* curShowing = nullptr;
    FilterOption filterOption;
    int countToCraft = 1;
    std::optional<Run> run;
    float craftTime = 2.5f;
    int maxCraftCount = 100; // for recipes without a limit

    Ref<WrapContent> mainTabScroll, subTabScroll, itemScroll;
    IWrapContentHelper<DirectCraftUITabButton, CraftTab> mainTabs, subTabs;
    IWrapContentHelper<DirectCraftUIItemButton, CraftItem> items;
    Ref<MakeInfoPanel> makeInfoPanel;
    Ref<SceneObject> emptyPage, emptyText, countPanel, filterPopup, numberPadPopup, craftingProgressPopup, slotPos;
    Ref<CustomTextMesh> countText, progressName, progressText;
    Ref<CheckBox> higherTierCheck, craftableCheck;
    Ref<NumberPadUI> numberPadUI;
    Ref<CustomUIProgressBar> progressBar;
    Ref<CommonSlot> progressSlot;
};
