#pragma once
#include "engine/DateTime.h"
#include "features/craft/MakeService.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;

/// A main tab or one of its sub tabs.
struct CraftTab {
    int textID;
    bool isSelected, hasQuest; // hasQuest: whether a quest asks for a recipe on this tab
    std::function<void()> onTouch;
};

class DirectCraftUITabButton : public Component, public IWrapContentChild<CraftTab> {
public:
    void SetData(const CraftTab& newTab) override;
    void NameFields(Fields& f) override;

private:
    void OnClick();

    CraftTab tab;
    Ref<SceneObject> activeObj, deactiveObj, questNoticeMark;
    std::vector<Ref<CustomTextMesh>> nameTexts; // for the active and inactive look
};

/// A recipe in the grid.
struct CraftItem {
    MakeInfo info;
    bool isSelected, hasQuest;
    std::function<void()> onTouch;
};

class DirectCraftUIItemButton : public Component, public IWrapContentChild<CraftItem> {
public:
    void SetData(const CraftItem& newItem) override;
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

    /// The remaining time of the recipe; empty if it has expired.
    static std::string RemainingTime(TimeSpan left);

private:
    void OnClick();
    void ShowMakeLimit();
    void UpdateTimerText();

    CraftItem item;
    float timer = 1; // seconds until the next update of the time
    Ref<CommonSlot> slot;
    Ref<SceneObject> slotRoot, selectionMask, lockMask, remainTimePanel, questNoticeMark;
    Ref<CustomTextMesh> nameText, remainTimeText, remainMakeCountText;
};
