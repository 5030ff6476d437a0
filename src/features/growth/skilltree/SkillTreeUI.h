#pragma once
#include "features/growth/skilltree/SkillTreeSlot.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonPoolObject;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;

/// The playing character's skill tree, a page at a time. Lines lead to what a skill requires.
class SkillTreeUI : public OrvaneUIWindow {
public:
    Ref<Kit2dUIToggleButtonGroup> m_SideTap; // a tab a page
    Ref<CommonButton> m_btnBack, m_btnEquipSkill, m_btnReset;
    Ref<SkillTreeSlot> m_SlotTepmlate;
    Ref<SceneObject> m_trSlotHolder, m_trLineHolder;
    Ref<Kit2dUIScrollableArea> m_ScrollArea;
    std::vector<Ref<SceneObject>> skillUpMark; // on each tab

    std::vector<Ref<SkillTreeSlot>> m_SlotList; // of the page that shows

    void GoToPage(int page); // from 1
    void RepaintFirstPage() { Reapint_Page(1); }
    void RedrawWholePage();
    Ref<SkillTreeSlot> GetSlot(int nGroupId) const; // by position; absent if there is none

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
    bool isTurning = false; // by code, not by a finger
};
