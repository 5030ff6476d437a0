#pragma once
#include "engine/Component.h"
#include "game/skills/SkillTreeNode.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
class StyleView;

/// A job skill, either in the list of skills or in a box for a button.
class SkillTreeEquipSlot : public Component {
public:
    using Node = std::shared_ptr<SkillTreeNode>;
    using OnSelect = std::function<void(Ref<SkillTreeEquipSlot>)>;
    static constexpr int Columns = 3;

    float D_SPACE = 10; // distance between the skills in the list
    Ref<CustomTextMesh> m_textLevel;
    Ref<Kit2dSprite> m_spriteLock, m_spriteEquiped, m_spriteLevel, m_spriteIcon, m_spriteElemental, m_spriteSelected;
    Ref<Kit2dSprite> m_spriteNewIcon; // may be null
    Ref<CommonButton> m_btnMain;

    int m_nIndex = 0;
    bool IsSelected = false;
    Node m_NodeData; // null if the box is empty

    void Init(Node node, int nIndex, OnSelect onSelect);
    void Repaint();
    void SetSelect(bool selected); // selecting a new skill removes its "new" mark
    void NameFields(Fields& f) override;

private:
    OnSelect m_OnSelectSlot;
};

/// One of the three boxes for the job skill buttons.
class SkillTreeEquipBox : public Component {
public:
    using OnClick = std::function<void(Ref<SkillTreeEquipBox>)>;

    Ref<SkillTreeEquipSlot> m_SlotTemplate;
    Ref<SceneObject> m_trSlotHolder;
    Ref<StyleView> m_StyleView; // empty or filled
    Ref<CustomTextMesh> m_strName, m_strInfo;
    Ref<CommonButton> m_btnMain;
    Ref<SceneObject> m_Selected;

    int m_nIndex = 0; // starts at 0
    SkillTreeEquipSlot::Node m_NodeData;
    Ref<SkillTreeEquipSlot> m_EquipSlot;

    void Init(SkillTreeEquipSlot::Node node, int nIndex, OnClick onClick);
    void SetSelect(bool selected) { m_Selected->SetActive(selected); }
    void NameFields(Fields& f) override;
};
