#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/UserPetSlot.h"

static constexpr Color White{1, 1, 1, 1};

static void Hide(std::initializer_list<Ref<Component>> parts) {
    for (const auto& part : parts) part->Object().SetActive(false);
}

static void ShowText(Ref<CustomTextMesh> label, const ISlotShowableData::TextStyle& style) {
    if (!style.text) return;
    label->Object().SetActive(true);
    label->SetText(*style.text);
    label->SetColor(style.topColor, style.lowerColor);
}

void CommonSlot::SetDefault() {
    CommonSlotUIView& v = *m_UIView;
    ReleaseEffects();
    Stop(timerCoroutine);
    Object().SetLocalScale(restScale);
    v.m_MainSlot->SetActive(true);
    v.m_spriteBackground_Far->Object().SetActive(true);
    v.m_spriteBackground_Far->SetColor(White);
    v.m_itemText->SetText("");
    v.m_itemText->SetColor(White);
    ShowEventBuff(false);
    Hide({v.m_spriteBackground_Grade, v.m_spriteIcon_Grade, v.m_spriteIcon_TargetItem, v.m_textLeftBottom,
          v.m_textRightBottom, v.m_itemText, v.m_equip, v.m_btnCancle, v.enchantableIcon, v.lowerRightBackPanel});
    for (const auto& mark : {v.m_mask, v.m_objNewIcon, v.m_lock, v.m_select, v.m_add, v.m_upArrow, v.m_downArrow})
        mark->SetActive(false);
    for (const auto& mark : v.m_constraints) mark->SetActive(false);
    v.centerText.Hide();
    ShowSlotText({});
}

bool CommonSlot::BeginDrawing(bool hasContent) {
    if (hasContent) SetDefault();
    else m_UIView->m_MainSlot->SetActive(false);
    return hasContent;
}

void CommonSlot::Show(Item data) {
    m_eSlotType = E_SLOT_TYPE::ITEM;
    Show(Showable(data && data->m_Data ? std::make_shared<UserItemSlot>(data) : nullptr));
}

void CommonSlot::Show(Pet data) {
    m_eSlotType = E_SLOT_TYPE::PET;
    Show(Showable(data && data->m_PetData() ? std::make_shared<UserPetSlot>(data) : nullptr));
}

void CommonSlot::Show(Showable data) {
    m_ShowableData = data;
    if (!BeginDrawing(data != nullptr)) return;
    CommonSlotUIView& v = *m_UIView;
    SetFxOutLine(data->GetFXOutlineStyle());
    SetSoulEffect(data->NeedEffect() ? E_SOUL_EFFECT_OPTION::ACTIVE : E_SOUL_EFFECT_OPTION::NONE);
    if (const auto frame = data->GetBackgroundStyle()) ShowFrame(*frame);
    ShowBadge(data->GetGradeStyle());
    if (const auto icon = data->GetIconStyle(); icon.collection) ShowIcon(icon);
    else ShowIcon(data->GetIconStyleByName());

    if (const auto center = data->GetCenterTextStyle(); center.text)
        v.centerText.Show(*center.text, center.topColor, center.lowerColor);
    ShowText(v.m_textLeftBottom, data->GetLowerLeftTextStyle());
    ShowText(v.m_textRightBottom, data->GetLowerRightTextStyle());
    if (data->ActivateEventBuff && v.m_textRightBottom->Object().ActiveSelf()) ShowEventBuff(true);
    ShowText(v.m_itemText, data->GetOverSlotLowerCenterTextStyle());
    if (const auto timer = data->GetTimerStyle(); timer.doTimer)
        StartTimerText(timer.timerTextFormat, timer.remainTime, timer.timerEndText);

    v.m_objNewIcon->SetActive(data->ShowDeco_New());
    v.m_lock->SetActive(data->ShowDeco_Lock());
    v.m_equip->Object().SetActive(data->ShowDeco_Equiped());
    SetMask(data->ShowDeco_Mask());
    SetArrow(data->ShowDeco_Arrow());
    v.enchantableIcon->Object().SetActive(data->IsShowEnchantable());
    v.lowerRightBackPanel->Object().SetActive(data->IsShowLowerRightBackPanel());
    SetBlock(!data->IsClickable());
}

void CommonSlot::ShowFrame(std::string_view name) {
    m_UIView->m_spriteBackground_Grade->Object().SetActive(true);
    SetSprite(m_UIView->m_spriteBackground_Grade, name);
}

void CommonSlot::ShowBadge(std::string_view name) {
    const auto badge = m_UIView->m_spriteIcon_Grade;
    badge->Object().SetActive(!name.empty());
    if (badge->Collection()->Find(name)) badge->SetSprite(name);
}

/// If the icon isn't in its collection, the sprite is hidden, as it would still show the previous contents.
template <class Key>
static void ShowOn(Ref<Kit2dSprite> sprite, const ISlotShowableData::Icon<Key>& icon) {
    const bool found = icon.collection && icon.collection->Find(icon.sprite);
    sprite->Object().SetActive(found);
    if (!found) return;
    sprite->SetSprite(icon.collection, icon.sprite);
    CommonSlot::SetSprite(sprite, icon.sprite);
}

void CommonSlot::ShowIcon(const ISlotShowableData::Icon<int>& icon) { ShowOn(m_UIView->m_spriteIcon_TargetItem, icon); }

void CommonSlot::ShowIcon(const ISlotShowableData::Icon<std::string>& icon) {
    ShowOn(m_UIView->m_spriteIcon_TargetItem, icon);
}

void CommonSlot::SetSprite(Ref<Kit2dSprite> sprite, std::string_view name) {
    if (const auto* found = sprite->Collection()->Find(name)) SetSprite(sprite, found->id);
}

void CommonSlot::SetSprite(Ref<Kit2dSprite> sprite, int id) {
    if (!sprite->Collection()->IsValidSpriteId(id)) return;
    sprite->SetSprite(id);
    const Vector3 middle = sprite->GetBounds().center;
    sprite->Object().SetLocalPosition({-middle.x, -middle.y, sprite->Object().LocalPosition().z});
}

void CommonSlot::ShowEventBuff(bool on) {
    if (!m_UIView || !m_UIView->m_textRightBottom || !m_UIView->m_buffArrow) return;
    const float scale = on ? 1.5f : 1;
    m_UIView->m_textRightBottom->SetColor(on ? Color{0.56f, 0.68f, 0.32f, 1} : White);
    m_UIView->m_textRightBottom->Object().SetLocalScale({scale, scale, scale});
    m_UIView->m_buffArrow->SetActive(on);
}

std::string CommonSlot::GetFxPath(E_OUTLINE_OPTION option) {
    switch (option) {
    case E_OUTLINE_OPTION::RAINBOW: return "UI_FX_ItemSlot_Costume";
    case E_OUTLINE_OPTION::YELLOW: return "UI_FX_ItemSlot_Yellow";
    case E_OUTLINE_OPTION::RED: return "UI_FX_ItemSlot_Red";
    case E_OUTLINE_OPTION::BLUE: return "UI_FX_ItemSlot_Blue";
    default: return "";
    }
}

static void Release(Ref<SceneObject>& effect, const std::string& path) {
    if (!effect) return;
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstance(effect, path);
    effect = nullptr;
}

void CommonSlot::ReleaseEffects() {
    Release(m_fxOutline, fxOutlinePath);
    Release(m_SoulEffect, GetSoulPath());
    m_eOutLineOption = E_OUTLINE_OPTION::NONE;
    m_eSoulEffectOption = E_SOUL_EFFECT_OPTION::NONE;
}

void CommonSlot::SetFxOutLine(E_OUTLINE_OPTION option) {
    m_eOutLineOption = option;
    if (m_fxOutline) m_fxOutline->SetActive(false);
    if (option == E_OUTLINE_OPTION::NONE) return;
    Release(m_fxOutline, fxOutlinePath);
    fxOutlinePath = GetFxPath(option);
    const Ref frame = &m_UIView->m_spriteBackground_Grade->Object();
    m_fxOutline = CreateSlotEffect(fxOutlinePath, frame);
}

void CommonSlot::SetSoulEffect(E_SOUL_EFFECT_OPTION option) {
    m_eSoulEffectOption = option;
    const bool on = option == E_SOUL_EFFECT_OPTION::ACTIVE;
    if (m_SoulEffect) m_SoulEffect->SetActive(on);
    else if (on) m_SoulEffect = CreateSlotEffect(GetSoulPath(), m_UIView->m_MainSlot);
}

void CommonSlot::SetFxOutLine() {
    auto earned = E_OUTLINE_OPTION::NONE;
    if (m_Data_Item && m_Data_Item->m_nNo != 0) earned = UserItemSlot(m_Data_Item).GetFXOutlineStyle();
    if (m_Data_Pet && m_Data_Pet->m_nSeq != 0) earned = UserPetSlot(m_Data_Pet).GetFXOutlineStyle();
    SetFxOutLine(earned != E_OUTLINE_OPTION::NONE ? earned : m_eOutLineOption);
    SetSoulEffect(m_eSoulEffectOption);
}

void CommonSlot::StartTimerText(const std::string& format, float remainTime, const std::string& endText) {
    Stop(timerCoroutine);
    if (remainTime > 0)
        timerCoroutine =
            CoroutineManager::Instance()->AddCoroutine(this, TimerTextCoroutine(format, remainTime, endText));
    else if (!endText.empty()) m_UIView->centerText.Show(endText);
}

/// `format` contains "{0}" for the seconds. Without it, the time is written in words.
Routine CommonSlot::TimerTextCoroutine(std::string format, float remainTime, std::string endText) {
    const auto passed = [begin = Clock::RealTime()] { return Clock::RealTime() - begin; };
    // uses the clock, as the phone may have been asleep
    for (double seconds = 0; seconds < remainTime; seconds = std::round(passed())) {
        const int left = static_cast<int>(remainTime - seconds);
        m_UIView->centerText.Show(
            format.empty() ? TimeWords::Lasting(TimeSpan(0, 0, left))
                           : TextLocalizerExtensions::GetReplacer(format).AddValue("{0}", left).Replace());
        co_yield CoroutineManager::Wait(static_cast<float>(seconds + 1 - passed()));
    }
    if (endText.empty()) m_UIView->centerText.Hide();
    else m_UIView->centerText.Show(endText);
}

void CommonSlot::SetItemCount(int count) {
    if (count >= 2) ShowText(m_UIView->m_textRightBottom, {Format("{0:n0}", count)});
}

void CommonSlot::ShowSlotText(const std::vector<std::string>& text) {
    for (size_t i = 0; i < m_UIView->slotTexts.size(); i++) {
        const auto line = m_UIView->slotTexts[i];
        const auto plate = line->Object().Parent();
        plate->SetActive(i < text.size());
        if (i >= text.size()) continue;
        line->SetText(text[i]);
        const float y = text.size() == 1 ? 0 : i == 0 ? 2.5f : -2.5f;
        if (text.size() <= 2) plate->SetLocalPosition({0, y, -0.01f});
    }
}

void CommonSlot::SetEnchant(bool setTier) {
    m_UIView->m_spriteIcon_Grade->Object().SetActive(setTier);
    if (m_SoulEffect) m_SoulEffect->SetActive(setTier);
    m_UIView->m_objNewIcon->SetActive(false);
}

void CommonSlot::SetSuperLevelUp() {
    SetEnchant(true);
    Hide({m_UIView->m_equip, m_UIView->m_textLeftBottom, m_UIView->m_textRightBottom});
    const SceneObject& frame = m_UIView->m_spriteBackground_Grade->Object();
    for (int i = 0; i < frame.ChildCount(); i++) frame.Child(i)->SetActive(false);
}

void CommonSlot::SetBasePetIcon() {
    SetSprite(m_UIView->m_spriteBackground_Grade, "slot_window_6");
    Hide({m_UIView->m_spriteIcon_Grade, m_UIView->m_textLeftBottom, m_UIView->m_textRightBottom, m_UIView->m_equip});
    m_UIView->m_objNewIcon->SetActive(false);
    m_UIView->m_lock->SetActive(false);
}

void CommonSlot::SetTwoHandedSecondarySolt() {
    Hide({m_UIView->m_spriteBackground_Grade});
    m_UIView->m_spriteBackground_Far->SetColor({1, 0.4f, 0.4f, 1});
}

void CommonSlot::ShowEnhancedPetSkill() {
    if (m_Data_Pet && m_Data_Pet->m_nFinalSkillLevel() > 0)
        ShowText(m_UIView->m_textRightBottom, {m_Data_Pet->m_strFinalSkillLevel()});
}
