#include "game/hud/notices/PaperLine.h"

#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(PaperLine);

static constexpr int SameText = 263127, RiseText = 263128, FallText = 263129;

void PaperLine::InitPos() {
    m_vStartPosRightValue = m_textRightValue->Object().LocalPosition();
    m_vStartPosArrow = m_spriteArrow->Object().LocalPosition();
    if (m_spriteBackGround) m_fPaperWidth = m_spriteBackGround->Dimensions().x / PixelsPerUnit;
}

void PaperLine::ShowArrow(int change) {
    m_spriteArrow->Object().SetActive(change != 0);
    GameObjectUtils::SetArrowIcon(m_spriteArrow, change > 0);
}

void PaperLine::InitByBattlePower(int nDamage, int nPlusDamage) {
    m_textLeftValue->Object().SetActive(false);
    const int text = nPlusDamage > 0 ? RiseText : nPlusDamage < 0 ? FallText : SameText;
    m_textRightValue->SetText(FilledText(text, {{ReplacingValueType::VALUE, Format("{0:n0}", nDamage)},
                                                {ReplacingValueType::BONUS, Format("{0:n0}", nPlusDamage)}}));
    ShowArrow(nPlusDamage);
    const Vector3 toCentre{(m_textRightValue->g_TextMesh->GetTextMeshWidth() - m_fPaperWidth) / 2, 0, 0};
    m_textRightValue->Object().SetLocalPosition(m_vStartPosRightValue + toCentre);
    m_spriteArrow->Object().SetLocalPosition(m_vStartPosArrow + toCentre);
}

void PaperLine::Init(float fWidth_Pixel, const std::string& strLeftValue, const std::string& strRightValue,
                     float fSpace) {
    const float half = fWidth_Pixel / PixelsPerUnit / 2 - fSpace;
    const Vector3 at = m_textLeftValue->Object().LocalPosition();
    m_textLeftValue->Object().SetLocalPosition({-half, at.y, at.z});
    m_textRightValue->Object().SetLocalPosition({half, at.y, at.z});
    m_textLeftValue->SetText(strLeftValue);
    m_textRightValue->SetText(strRightValue);
    ShowArrow(0);
}

void PaperLine::Init(float fWidth_Pixel, const std::string& strLeftValue, int nDamage, int nPlusDamage, float fSpace) {
    using GameObjectUtils::ColorForm;
    std::string value = Format("{0:n0}", nDamage);
    // The spaces leave room for the arrow.
    if (nPlusDamage > 0) value += " " + ColorForm(Format("(+{0:n0}      )", nPlusDamage), HexColor::DarkGreen);
    if (nPlusDamage < 0) value += " " + ColorForm(Format("({0:n0}      )", nPlusDamage), HexColor::Red);
    Init(fWidth_Pixel, strLeftValue, value, fSpace);
    ShowArrow(nPlusDamage);
}

float PaperLine::GetWIdth() const {
    return std::max(m_textLeftValue->g_TextMesh->GetTextMeshWidth(), m_textRightValue->g_TextMesh->GetTextMeshWidth());
}

float PaperLine::GetHeight() const {
    return std::max(m_textLeftValue->g_TextMesh->GetTextMeshHeight(),
                    m_textRightValue->g_TextMesh->GetTextMeshHeight());
}

void PaperLine::NameFields(Fields& f) {
    f("m_textLeftValue", m_textLeftValue);
    f("m_textRightValue", m_textRightValue);
    f("m_spriteArrow", m_spriteArrow);
    f.Optional("m_spriteBackGround", m_spriteBackGround);
}
