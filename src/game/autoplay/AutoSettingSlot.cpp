#include "game/autoplay/AutoSettingSlot.h"

#include "engine/Format.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/autoplay/PlayerAutoSettings.h"
#include "game/character/combat/attacks/ACharacterAttack.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/pets/CommonUtilPets.h"

COMPONENT(AutoSettingSlot);

static constexpr int PriorityText = 263138, SlotsInARow = 3;

static std::string HpCaption(float part) { return Format("HP {0}%", static_cast<int>(std::lround(part * 100))); }

void AutoSettingSlot::NameFields(Fields& f) {
    f("m_fWidth", m_fWidth);
    f("m_spriteIcon", m_spriteIcon);
    f("m_spritePriorityBackGround", m_spritePriorityBackGround);
    f("m_btnPriority", m_btnPriority);
    f("m_btnHpCondition", m_btnHpCondition);
    f("m_btnPriorityList", m_btnPriorityList);
    f("m_btnHpConditionList", m_btnHpConditionList);
    f("m_PriorityBlock", m_PriorityBlock);
    f("m_PriorityPopup", m_PriorityPopup);
    f("m_HpConditionPopup", m_HpConditionPopup);
}

void AutoSettingSlot::Init(const SkillData* skill, int nIndex, int nCid) {
    const auto settings = PlayerAutoSettings::Instance()->GetAutoSettings(nCid);
    Object().SetActive(skill && settings);
    if (!skill || !settings) return;
    m_CurrAutoSetting = {settings, &settings->m_AutoSettingList.at(static_cast<size_t>(nIndex))};
    SkillAutoSetting& setting = *m_CurrAutoSetting;
    for (auto* changed : {&setting.OnChangeHpCondition, &setting.OnChangePriority, &setting.OnFixPriority}) {
        changed->RemoveOwner(this);
        changed->Add(this, [this](SkillAutoSetting&) { Repaint(); });
    }
    CommonUtil::SetSkillSprite(m_spriteIcon, skill);
    Repaint();
    Object().SetLocalPosition({m_fWidth * static_cast<float>(nIndex % SlotsInARow) / PixelsPerUnit, 0, -1});

    m_btnPriority->Init(this, &AutoSettingSlot::OnClickPriority);
    m_btnHpCondition->Init(this, &AutoSettingSlot::OnClickHpCondition);
    for (int number = 1; const auto& button : m_btnPriorityList) {
        button->Init(this, [this, number] {
            m_CurrAutoSetting->SetPriority(number);
            HidePopups();
        });
        button->SetText(std::to_string(number++));
    }
    for (int index = 0; const auto& button : m_btnHpConditionList) {
        button->Init(this, [this, index] {
            m_CurrAutoSetting->SetHpCondition(index);
            HidePopups();
        });
        button->SetText(HpCaption(SkillAutoSetting::m_fHpConditionList.at(static_cast<size_t>(index++))));
    }
    HidePopups();
}

void AutoSettingSlot::Repaint() {
    const int rank = m_CurrAutoSetting->GetPriority();
    m_btnPriority->SetText(FilledText(PriorityText, {{"{rank}", rank}}));
    m_btnHpCondition->SetText(HpCaption(m_CurrAutoSetting->GetHpConditionPercent()));
}

void AutoSettingSlot::HidePopups() {
    m_PriorityPopup->SetActive(false);
    m_HpConditionPopup->SetActive(false);
}

// Centres a popup above its slot. On a portrait screen, the popups are as wide as the window, and centred in the
// window.
void AutoSettingSlot::CentreChoices(SceneObject& popup, float center) const {
    const float middle = IsUpright() ? m_fWidth / PixelsPerUnit - Object().LocalPosition().x : 0;
    const Vector3 at = popup.LocalPosition();
    popup.SetLocalPosition({middle - center * popup.LocalScale().x, at.y, at.z});
}

void AutoSettingSlot::OnClickHpCondition() {
    OnHpConditionClick();
    m_HpConditionPopup->SetActive(true);
    CentreChoices(*m_HpConditionPopup, 0);
}

void AutoSettingSlot::OnClickPriority() {
    OnPriorityClick();
    if (const auto attack = ACharacterAttack::OfPlayer()) ShowPriorityPopup(attack->GetAutoPriority());
}

void AutoSettingSlot::ShowPriorityPopup(int nNumber) {
    constexpr float buttonPixels = 90;
    const float count = static_cast<float>(nNumber);
    m_PriorityPopup->SetActive(true);
    CentreChoices(*m_PriorityPopup, 6 * count - 30); // the popup grows to the right
    for (int i = 0; const auto& button : m_btnPriorityList) button->SetActive(i++ < nNumber);
    for (int i = 1; const auto& block : m_PriorityBlock) block->SetActive(i++ < nNumber);
    m_spritePriorityBackGround->SetDimensions({buttonPixels * count, m_spritePriorityBackGround->Dimensions().y});
}
