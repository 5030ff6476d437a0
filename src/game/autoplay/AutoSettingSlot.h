#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

class CommonButton;
class Kit2dSprite;
class SkillAutoSetting;
struct SkillData;

/// One skill in the auto settings, with its priority and its HP condition. Tapping the priority or the condition opens
/// a popup with the choices.
class AutoSettingSlot : public Component {
public:
    Signal<> OnHpConditionClick, OnPriorityClick; // raised before the popup opens

    void Init(const SkillData* skill, int nIndex, int nCid); // a null skill hides the slot
    void HidePopups();
    void NameFields(Fields& f) override;

private:
    void Repaint();
    void ShowPriorityPopup(int nNumber);
    /// Centres a popup above the slot. `center` is the middle of the popup's content.
    void CentreChoices(SceneObject& popup, float center) const;
    void OnClickPriority();
    void OnClickHpCondition();

    float m_fWidth = 100; // pixels from one slot to the next
    Ref<Kit2dSprite> m_spriteIcon, m_spritePriorityBackGround;
    Ref<CommonButton> m_btnPriority, m_btnHpCondition;
    std::vector<Ref<CommonButton>> m_btnPriorityList, m_btnHpConditionList;
    std::vector<Ref<SceneObject>> m_PriorityBlock; // separators between the buttons
    Ref<SceneObject> m_PriorityPopup, m_HpConditionPopup;
    std::shared_ptr<SkillAutoSetting> m_CurrAutoSetting;
};
