#pragma once
#include "engine/Tween.h"
#include "features/growth/skilltree/SkillTreeEquipSlot.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;

/// Assigns job skills to the three skill buttons on the HUD, and removes them.
class SkillTreeEquipUI : public OrvaneUIWindow {
public:
    enum class E_UI_MODE : int { NONE = 0, EQUIP = 1 }; // EQUIP: waiting for the player to choose a box

    Ref<Kit2dUIToggleButtonGroup> m_SideTap; // one tab per page of the skill tree
    Ref<CommonButton> m_btnBack, m_btnSkillEquip, m_btnCancleMode;
    Ref<SkillTreeEquipSlot> m_SlotTepmlate;
    Ref<SkillTreeEquipBox> m_BoxTepmlate;
    Ref<SceneObject> m_trSlotHolder, m_ObjectArrow, chosenInfo; // chosenInfo: parent of the selected skill's details
    std::vector<Ref<SceneObject>> m_trSkillSlotHolder;
    Ref<CustomTextMesh> m_textSkillName, m_textSkillDesc;
    Ref<Kit2dSprite> m_spriteSkill_Icon, m_spriteElemental;
    Ref<Kit2dUIScrollableArea> m_ScrollArea;
    Ref<SceneObject> ArrowRoot, TopArrow, BottomArrow;

    std::vector<Ref<SkillTreeEquipSlot>> m_SlotList;     // of the visible page
    std::vector<Ref<SkillTreeEquipBox>> m_SkillSlotList; // the three boxes
    Ref<SkillTreeEquipSlot> m_CurrSlot;                  // null if the page has no skill for a button
    E_UI_MODE m_eUIMode{};
    int m_nCurrPage = 1;

    static void Open(const SkillTreeNode& node); // opens the window with this skill selected

    void Repaint_Page(int nPageIndex);
    /// Rebuilds the list, which destroys `target`.
    void SelectSlot(Ref<SkillTreeEquipSlot> target);
    Ref<SkillTreeEquipSlot> FindSlot(const SkillTreeNode& node) const;
    void SelectSkillSlot(int nPos); // starts at 0
    void ChangeUIMode(E_UI_MODE mode);
    void OnClickEquip();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void AddEvents() override;
    void ClearEvents() override;
    void OnDestroy() override;

private:
    void Repaint(); // selects the first skill of page 1
    void ShowNode(const SkillTreeNode& node);
    void SelectFirst();
    void Choose(Ref<SkillTreeEquipSlot> slot);
    void Repaint_CurrSlot();
    void Repaint_Input();
    void SetArrow(float scrollPos);

    SkillTreeEquipSlot::Node watched; // the selected skill
    Tween topArrowSeq, bottomArrowSeq;
};
