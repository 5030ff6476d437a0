#pragma once
#include "engine/DateTime.h"
#include "features/craft/MakeService.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;

/// A main tab or one of its sub tabs.
struct CraftTab {
    int textID;
    bool isSelected, hasQuest; // a quest asks for something below it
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
    std::vector<Ref<CustomTextMesh>> nameTexts; // of both looks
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

    /// What is left of its period; "" once that is over.
    static std::string RemainingTime(TimeSpan left);

private:
    void OnClick();
    void ShowMakeLimit();
    void UpdateTimerText();

    CraftItem item;
    float timer = 1; // seconds to the next look at the clock
    Ref<CommonSlot> slot;
    Ref<SceneObject> slotRoot, selectionMask, lockMask, remainTimePanel, questNoticeMark;
    Ref<CustomTextMesh> nameText, remainTimeText, remainMakeCountText;
};
