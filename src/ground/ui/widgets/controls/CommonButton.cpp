#include "ground/ui/widgets/controls/CommonButton.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/text/layout/CommonButtonCreateData.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUITweenItem.h"

COMPONENT(CommonButton);

using BlockOption = E_COMMON_BUTTON_BLOCK_OPTION;
static constexpr float D_BLOCK_COLOR = 0.4f;

void CommonButton::NameFields(Fields& f) {
    f("g_Style", g_Style);
    f("blockedSprite", blockedSprite);
    f.Optional("m_btnButton", m_btnButton);
    f.Optional("m_spriteButton", m_spriteButton);
    f.Optional("m_collButton", m_collButton);
    f.Optional("m_textName", m_textName);
    f.Optional("g_TextLayout", g_TextLayout);
    f.Optional("m_sprite", m_sprite);
}

// Not only in OnWake, as the owner wakes first and may use the button immediately.
void CommonButton::FindParts() {
    if (std::exchange(partsFound, true)) return;
    if (!m_btnButton) m_btnButton = Object().Get<Kit2dUIItem>();
    if (!m_collButton) m_collButton = Object().Get<BoxCollider>();
    if (!m_spriteButton) m_spriteButton = Object().Get<Kit2dSprite>();
    if (!m_textName && !g_TextLayout) m_textName = Object().GetInChildren<CustomTextMesh>(true);
    if (!m_textName && g_TextLayout) m_textName = g_TextLayout->g_TextMesh;
    if (!g_TextLayout && m_textName) g_TextLayout = m_textName->Object().Get<CommonTextLayout>();
}

void CommonButton::OnWake() {
    FindParts();
    if (!m_Style) SetStyle();
}

void CommonButton::Init(Life owner, std::function<void()> onClick) {
    OnDestory();
    InitWithObservable();
    if (onClick) m_OnClickEvent = m_btnButton->OnClick.Add(owner, std::move(onClick));
}

void CommonButton::Init(Life owner, std::function<void(Ref<Kit2dUIItem>)> onClick) {
    OnDestory();
    InitWithObservable();
    if (onClick) m_OnClickEvent_Item = m_btnButton->OnClickUIItem.Add(owner, std::move(onClick));
}

void CommonButton::InitWithObservable() {
    SetStyle(g_Style);
    SetBlock(false);
}

void CommonButton::OnDestory() {
    if (!m_btnButton) return;
    if (m_OnClickEvent) m_btnButton->OnClick.Remove(std::exchange(m_OnClickEvent, 0));
    if (m_OnClickEvent_Item) m_btnButton->OnClickUIItem.Remove(std::exchange(m_OnClickEvent_Item, 0));
}

bool CommonButton::TakeStyle(E_COMMON_BUTTON_STYLE style) {
    FindParts();
    if (style == E_COMMON_BUTTON_STYLE::COMMON_NONE || !m_spriteButton) return false;
    g_Style = style;
    m_Style = &CommonButtonStyle::GetStyle(style);
    return true;
}

void CommonButton::SetStyle(E_COMMON_BUTTON_STYLE style) {
    if (TakeStyle(style)) m_spriteButton->SetSprite(m_Style->m_strBaseSpriteName);
}

void CommonButton::SetStyle() {
    if (TakeStyle(g_Style) && !m_bBlocked) m_spriteButton->SetSprite(m_Style->m_strBaseSpriteName);
}

void CommonButton::SetBlock(bool blocked) {
    if (!m_Style) TakeStyle(g_Style);
    if (blocked == m_bBlocked || (blocked && m_Style && m_Style->m_eBlockOption == BlockOption::NONE)) return;
    m_bBlocked = blocked;
    SetBlock();
}

void CommonButton::SetBlock() {
    FindParts();
    SetBlockDisplay(m_bBlocked);
    if (m_Style) SetTextStyle(m_bBlocked ? m_Style->m_eBlockTextStyle : m_Style->m_eBaseTextStyle);
    if (m_collButton) m_collButton->SetEnabled(!m_bBlocked);
}

void CommonButton::SetBlockDisplay(bool blocked) {
    FindParts();
    if (!m_spriteButton) return;
    if (!m_Style) {
        const bool shown = m_spriteButton->SpriteName() == blockedSprite;
        if (blockedSprite.empty() || blocked == shown) return;
        if (blocked) freeSprite = m_spriteButton->SpriteName();
        return m_spriteButton->SetSprite(blocked ? blockedSprite : freeSprite);
    }
    if (m_Style->m_eBlockOption == BlockOption::SPRITE)
        m_spriteButton->SetSprite(blocked ? m_Style->m_strBlockSpriteName : m_Style->m_strBaseSpriteName);
    constexpr Color grey{D_BLOCK_COLOR, D_BLOCK_COLOR, D_BLOCK_COLOR, 1};
    // Also removes the tint of an earlier style.
    if (m_Style->m_eBlockOption == BlockOption::COLOR || (!blocked && m_spriteButton->Color() == grey))
        m_spriteButton->SetColor(blocked ? grey : Color{});
}

void CommonButton::SetTextStyle(E_COMMON_TEXTLAYOUT_STYLE textStyle) {
    FindParts();
    if (g_TextLayout) g_TextLayout->SetStyle(textStyle, 1);
}

void CommonButton::SetText(const std::string& text) {
    FindParts();
    if (g_TextLayout) g_TextLayout->SetText(text, false);
    else if (m_textName) m_textName->SetText(text);
}

void CommonButton::SetText(int textId) {
    FindParts();
    if (g_TextLayout) g_TextLayout->SetText(textId, false);
}

void CommonButton::SetIcon(const std::string& spriteName) {
    if (m_sprite) m_sprite->SetSprite(spriteName);
}

void CommonButton::SetBackground(const std::string& spriteName) {
    FindParts();
    if (m_spriteButton) m_spriteButton->SetSprite(spriteName);
}

void CommonButton::SetActive(bool active) { Object().SetActive(active); }
bool CommonButton::activeSelf() const { return Object().ActiveSelf(); }

Vector2 CommonButton::GetAddSizeByBoxCollider() {
    FindParts();
    return m_collButton->size.XY();
}

std::vector<Ref<Kit2dUIItem>> CommonButton::GetPoolButtonList() {
    FindParts();
    return {m_btnButton};
}

void CommonButton::InitByData(const CommonButtonCreateData& data) {
    using enum E_COMMON_BUTTON_DATA_TYPE;
    FindParts();
    m_eInitType = data.m_eType;
    m_CreateData = std::make_shared<CommonButtonCreateData>(data);
    if (m_eInitType == COLLIDER) {
        Object().SetLocalPosition({});
        m_collButton->size = {data.m_fWidth, data.m_fHeight, 0};
        m_collButton->center = {data.m_fOffsetX, data.m_fOffsetY, 0};
    } else if (m_eInitType == SPRITE || m_eInitType == HITBOX) {
        Object().SetLocalPosition({data.m_fOffsetX, data.m_fOffsetY, 0.1f});
        m_collButton->size = {data.m_fWidth * 0.95f, data.m_fHeight * 1.5f, 0};
        const Vector2 pixels = m_collButton->size.XY() * PixelsPerUnit;
        m_spriteButton->SetDimensions(pixels);
        if (const auto sliced = As<Kit2dSlicedSprite>(m_spriteButton); sliced && sliced->CurrentSprite()) {
            const Vector2 edge = sliced->CurrentSprite()->size * (pixels.x >= 20 ? 0.4f : 0);
            sliced->SetBorder({.left = edge.x, .bottom = edge.y, .right = edge.x, .top = edge.y});
        }
    }
    if (m_eInitType == HITBOX) {
        m_spriteButton->SetColor({1, 1, 1, 0.5f});
        m_spriteButton->SetAnchor(SpriteAnchor::LowerCenter);
        Object().SetLocalScale({0.01f, 0.01f, 1});
    }
    if (const auto tween = Object().Get<Kit2dUITweenItem>()) tween->SetupStartingSize();
}
