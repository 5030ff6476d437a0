#include "game/character/motion/SocialMotionSlot.h"

#include "engine/Clock.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/social/SocialMotionData.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(SocialMotionSlot);

using enum E_SOCIALSLOT_STATE;
using enum E_SOCIALSLOT_TYPE;

static constexpr int TextOwned = 260050, TextEmpty = 262382, TextNotOwned = 262383, TextForOthers = 262384,
                     TextWaiting = 262385, TextJoin = 262386;
static constexpr int IconFrames = 2;
static constexpr float HoldTime = 0.5f, BubbleSpeed = 0.5f;
static constexpr Vector3 FieldScale{0.09f, 0.09f, 1};

void SocialMotionSlot::NameFields(Fields& f) {
    f("m_btnIcon", m_btnIcon);
    f("m_spriteMainIcon", m_spriteMainIcon);
    f("m_spriteOptionState", m_spriteOptionState);
    f("m_sprtieBackGround_Main", m_sprtieBackGround_Main);
    f("m_spriteIcon_Loop", m_spriteIcon_Loop);
    f("m_spriteIcon_Duo", m_spriteIcon_Duo);
    f("m_spriteMask", m_spriteMask);
    f("m_spriteEquip", m_spriteEquip);
    f("m_textDuoEffect", m_textDuoEffect);
    f("m_textName", m_textName);
}

void SocialMotionSlot::OnWake() {
    m_btnIcon->OnDown.Add(this, [this] { downAt = Clock::RealTime(); });
    m_btnIcon->OnClick.Add(this, [this] {
        if (const auto click = m_ClickEvent) click(); // a copy, as the handler may replace m_ClickEvent
    });
}

void SocialMotionSlot::Init(const SocialMotionData* data, E_SOCIALSLOT_STATE state, E_SOCIALSLOT_TYPE type,
                            std::function<void()> click) {
    m_Data = data;
    m_eState = state;
    m_eType = type;
    m_ClickEvent = std::move(click);
    slotPage = 0;
    Repaint();
}

bool SocialMotionSlot::bHoldOn() const { return Clock::RealTime() - downAt >= HoldTime; }

void SocialMotionSlot::SetState(E_SOCIALSLOT_STATE state) {
    m_eState = state;
    Repaint();
}

void SocialMotionSlot::CheckBaned() {
    const auto own = FindOwnData();
    if (m_Data && own && !m_Data->CheckAvaliable(own->Gender)) SetState(BANED);
}

std::string SocialMotionSlot::m_strState() const {
    switch (m_eState) {
    case OPEN: return GameObjectUtils::ColorForm(cText::GetText(TextOwned), HexColor::Green);
    case EMPTY: return GameObjectUtils::ColorForm(cText::GetText(TextEmpty), HexColor::Green);
    case LOCK: return cText::GetText(TextNotOwned);
    case BANED: return GameObjectUtils::ColorForm(cText::GetText(TextForOthers), HexColor::Red);
    }
    return "";
}

// Appearance.

const char* SocialMotionSlot::Background() const {
    constexpr const char *white = "c_window_99", *yellow = "c_window_100", *pink = "scene_window_119",
                         *blue = "scene_window_120";
    if (m_bEquip || m_bSelected) return yellow;
    if (m_eType != INVENTORY_SLOT || !m_Data || m_eState == EMPTY) return white;
    return m_Data->social_goods_type == 1 ? pink : m_Data->social_goods_type == 2 ? blue : white;
}

void SocialMotionSlot::Repaint() {
    const bool isBubble = m_eType == FIELD_MAIN || m_eType == FIELD_WAIT, isListed = m_eType == INVENTORY_SLOT;
    const bool isClosed = m_eState == LOCK || m_eState == BANED;
    if (isBubble) Object().SetLocalScale(FieldScale);
    m_btnIcon->SetEnabled(m_eType != FIELD_MAIN && !(m_eType == QUICK_SLOT && m_eState == BANED));

    m_sprtieBackGround_Main->Object().SetActive(!isBubble);
    m_sprtieBackGround_Main->SetSprite(Background());
    m_spriteMask->SetActive(isListed && isClosed);
    m_spriteEquip->SetActive(isListed && m_eState == OPEN && m_bEquip);
    m_spriteOptionState->Object().SetActive(!isBubble && (m_eState == BANED || (m_eState == LOCK && !isListed)));
    m_spriteOptionState->SetSprite(m_eState == BANED ? "c_icon_58" : "c_icon_50");

    m_textName->SetText(isListed && m_Data ? m_Data->m_strSocialName() : "");
    m_spriteIcon_Loop->SetActive(!isBubble && m_Data && m_Data->m_eLoopType() == E_SOCIAL_MOTION_LOOP_TYPE::LOOP);
    const bool isDuo = m_Data && m_Data->m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::DUO;
    m_spriteIcon_Duo->SetActive(!isBubble && isDuo);
    const int hint = IsOwnCharacter(m_nOwnerCid) ? TextWaiting : TextJoin;
    m_textDuoEffect->SetText(m_eType == FIELD_WAIT && isDuo ? cText::GetText(hint) : "");

    if (isBubble) PlaySpriteAnimation(BubbleSpeed);
    else StopSpriteAnimation();
}

// Shows one of the icon's two frames.

void SocialMotionSlot::ShowIcon(int frame) {
    shownFrame = frame;
    const bool hasIcon = m_Data && !m_Data->m_strSpriteName().empty();
    m_spriteMainIcon->Object().SetActive(hasIcon && m_eState != EMPTY);
    if (hasIcon)
        m_spriteMainIcon->SetSprite(OrvaneUIManager::Instance()->g_SocialMotionCollectionData(),
                                    m_Data->m_strSpriteName() + "_" + std::to_string(frame));
}

void SocialMotionSlot::PlaySpriteAnimation(float secondsAFrame) {
    m_fSpriteAniSpeed = secondsAFrame;
    ShowIcon(0);
}

void SocialMotionSlot::StopSpriteAnimation() {
    m_fSpriteAniSpeed = 0;
    ShowIcon(0);
}

void SocialMotionSlot::OnFrame() {
    if (m_fSpriteAniSpeed <= 0) return;
    const int frame = static_cast<int>(Clock::Time() / m_fSpriteAniSpeed) % IconFrames;
    if (frame != shownFrame) ShowIcon(frame);
}
