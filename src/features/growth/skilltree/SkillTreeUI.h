#pragma once
#include "features/growth/skilltree/SkillTreeSlot.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonPoolObject;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;

/// The hero's skill tree, one page at a time. Lines connect each skill with those that it requires.
class SkillTreeUI : public OrvaneUIWindow {
public:
    Ref<Kit2dUIToggleButtonGroup> m_SideTap; // one tab per page
    Ref<CommonButton> m_btnBack, m_btnEquipSkill, m_btnReset;
    Ref<SkillTreeSlot> m_SlotTepmlate;
    Ref<SceneObject> m_trSlotHolder, m_trLineHolder;
    Ref<Kit2dUIScrollableArea> m_ScrollArea;
    std::vector<Ref<SceneObject>> skillUpMark; // one on each tab

    std::vector<Ref<SkillTreeSlot>> m_SlotList; // of the visible page

    void GoToPage(int page); // pages start at 1
    void RepaintFirstPage() { Reapint_Page(1); }
    void RedrawWholePage();
    Ref<SkillTreeSlot> GetSlot(int nGroupId) const; // the skill at that position; null if there is none

    void OnClickBackButton() { Close(); }
    void OnClickReset();
    void OnClickEquip();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void AddEvents() override;
    void ClearEvents() override;
    void Close() override;

private:
    int SelectedPage() const;
    void UpdatePageTab();
    void Reapint_Page(int page);
    void ReturnPieces();
    void MeasurePage();
    void DrawLines();
    void DrawLines(const SkillTreeSlot& child, const SkillTreeSlot& parent);

    std::vector<Ref<CommonPoolObject>> m_LineList;
    bool isTurning = false; // while code changes the tab, not the player
};
