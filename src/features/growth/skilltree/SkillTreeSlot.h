#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"
#include "game/skills/SkillTreeNode.h"
#include "ground/ui/widgets/lists/ISlot.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
class StyleView;

/// A skill on a page of the skill tree. Tapping it opens its details.
class SkillTreeSlot : public Component, public ISlot {
public:
    static constexpr float D_SPACE = 20; // distance between slots

    Ref<StyleView> m_StyleView; // styles: E_SKILLTREE_SLOT_STYLE
    Ref<CustomTextMesh> m_textLevel, m_textRequireLevel;
    Ref<Kit2dSprite> m_spriteIcon, m_spriteElemental;
    Ref<CommonButton> m_btnBackGround;
    std::vector<Ref<SceneObject>> m_ActiveMaskList, m_PassiveMaskList;
    Ref<SceneObject> skillUpMark, recommendataionMark; // animated: these marks jump up and down while they are visible

    E_SKILLTREE_SLOT_STYLE m_Style{};
    std::shared_ptr<SkillTreeNode> m_NodeData;

    void Init(std::shared_ptr<SkillTreeNode> node);
    void Repaint();
    void OnClickSlot();

    void OnDestroyInPoolMng() override { ClearEvents(); }
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    void RepaintLevel();
    void ChangeStyle();
    void ClearEvents();

    Vector3 skillUpButtonStartPos, recommendataionMarkStartPos;
};
