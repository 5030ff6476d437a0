#include "ground/ui/widgets/controls/StyleButton_Title.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/styles/ButtonStyle.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(StyleButton_Title);

void StyleButton_Title::NameFields(Fields& f) {
    f("m_spriteBackground", m_spriteBackground);
    f("m_btnTitle", m_btnTitle);
    f("m_textTitle", m_textTitle);
}

void StyleButton_Title::OnWake() {
    m_btnTitle->OnClick.Add(this, [this] {
        if (m_Action) m_Action(m_nIndex, &Object());
    });
}

void StyleButton_Title::Init(const ButtonStyle& style, int nIndex, Ref<SceneObject> parent, Vector3 position,
                             const std::string& title, Action action) {
    m_nIndex = nIndex;
    m_Action = std::move(action);
    Object().SetParent(parent, false);
    Object().SetLocalPosition(position);
    Object().SetActive(true);
    if (!style.m_strSpriteName.empty()) m_spriteBackground->SetSprite(style.m_strSpriteName);
    m_spriteBackground->Object().SetLocalPosition(style.m_vSpritePos);
    m_textTitle->SetText(style.Colored(title));
    m_textTitle->Object().SetLocalPosition(style.m_vTextPos);
}
