/*
 * Fills a button from a ButtonStyle and reports presses with the number given to Init. The click
 * handler reads the number and the callback at the time of the press, so a later Init changes both
 * without attaching a new handler. A style must be set before a title, because the title takes its
 * colour from it.
 */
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
    f.Optional("m_spriteEdge", m_spriteEdge);
    f.Optional("m_spriteHightlight", m_spriteHightlight);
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
    SetStyle(style);
    SetTitle(title);
}

void StyleButton_Title::SetStyle(const ButtonStyle& style) {
    // Only the address is kept, so the style must live at least until the last SetTitle.
    m_eStyle = &style;
    if (!style.m_strSpriteName.empty()) m_spriteBackground->SetSprite(style.m_strSpriteName);
    m_spriteBackground->Object().SetLocalPosition(style.m_vSpritePos);
    m_textTitle->Object().SetLocalPosition(style.m_vTextPos);
}

void StyleButton_Title::SetTitle(const std::string& title) { m_textTitle->SetText(m_eStyle->Colored(title)); }

void StyleButton_Title::SetEdge(StatCircleStatus status) {
    // Indexed by the status, so the order must follow the enum: GET, which is 2, picks
    // c_window_144.
    constexpr const char* sprites[] = {"c_window_146", "c_window_145", "c_window_144"};
    if (m_spriteEdge) m_spriteEdge->SetSprite(sprites[static_cast<int>(status)]);
}

void StyleButton_Title::SetHighlight(bool on) {
    if (m_spriteHightlight) m_spriteHightlight->SetActive(on);
}
