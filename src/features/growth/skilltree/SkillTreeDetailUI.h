#pragma once
#include "game/skills/SkillTreeNode.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;

/// The details of a skill, with the one thing that the player can do next: learn it, raise its level, or meet its
/// requirements.
class SkillTreeDetailUI : public OrvaneUIPopup {
public:
    Ref<Kit2dSprite> m_spriteSkillIcon, m_spriteElemental;
    Ref<CustomTextMesh> m_textSkillName, m_textSkillDesc;
    Ref<CustomTextMesh> m_textMainDesc; // what is required to learn the skill: a level, other skills, a weapon

    Ref<SceneObject> skillPointAmount, enchantPointAmount; // the price of learning the skill or raising its level
    Ref<CustomTextMesh> m_textPoint, enchantPointText;

    Ref<SceneObject> m_ActivatedView;
    Ref<CustomTextMesh> currentLevelText, nextLevelText, m_textNeedLevel_B;
    Ref<CommonButton> m_btnLevelUp;

    Ref<SceneObject> m_RequireView; // shows up to two skills that must be learned first
    Ref<SceneObject> parentSkillA, parentSkillB;
    Ref<Kit2dSprite> m_spriteParentSkill_A, m_spriteParentSkill_B;
    Ref<CustomTextMesh> m_textParentSkill_A, m_textParentSkill_B;

    Ref<SceneObject> m_CanActivateView;
    Ref<CommonButton> m_btnActivate;

    std::shared_ptr<SkillTreeNode> m_Node;

    void Repaint();
    void ShowPopup(); // offers to assign a newly learned skill to a button

    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void AddEvents() override;
    void ClearEvents() override;

private:
    void Follow(); // updates m_Node, since the skill tree may have been rebuilt
    void ShowHead();
    void ShowWeapon();
    void ShowActivated();
    void ShowRequired();
    void MakeSuccessEffect();
    void ActiveSuccessEffect();

    Ref<SceneObject> skillEnchantEffect;
};
