#pragma once
#include "game/skills/SkillTreeNode.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;

/// One skill, and the one step that it can take: to be learned or raised, or what it still requires.
class SkillTreeDetailUI : public OrvaneUIPopup {
public:
    Ref<Kit2dSprite> m_spriteSkillIcon, m_spriteElemental;
    Ref<CustomTextMesh> m_textSkillName, m_textSkillDesc;
    Ref<CustomTextMesh> m_textMainDesc; // what it requires: a level, other skills, a weapon

    Ref<SceneObject> skillPointAmount, enchantPointAmount; // what the step takes
    Ref<CustomTextMesh> m_textPoint, enchantPointText;

    Ref<SceneObject> m_ActivatedView;
    Ref<CustomTextMesh> currentLevelText, nextLevelText, m_textNeedLevel_B;
    Ref<CommonButton> m_btnLevelUp;

    Ref<SceneObject> m_RequireView; // with up to two skills to learn first
    Ref<SceneObject> parentSkillA, parentSkillB;
    Ref<Kit2dSprite> m_spriteParentSkill_A, m_spriteParentSkill_B;
    Ref<CustomTextMesh> m_textParentSkill_A, m_textParentSkill_B;

    Ref<SceneObject> m_CanActivateView;
    Ref<CommonButton> m_btnActivate;

    std::shared_ptr<SkillTreeNode> m_Node;

    void Repaint();
    void ShowPopup(); // offers to put a newly learned skill on a button

    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void AddEvents() override;
    void ClearEvents() override;

private:
    void Follow(); // the tree may have been built anew
    void ShowHead();
    void ShowWeapon();
    void ShowActivated();
    void ShowRequired();
    void MakeSuccessEffect();
    void ActiveSuccessEffect();

    Ref<SceneObject> skillEnchantEffect;
};
