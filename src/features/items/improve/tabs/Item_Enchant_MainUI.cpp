/*
 * Raises the enchant level of one item by using up others as materials. The page works in two
 * phases: while enchantItem is null the list offers targets, and afterwards materials, of which
 * five can be chosen. Each change of materials recomputes destinyValue and the cost in
 * SetMaterialSlotInfo, and OnFrame moves the shown level towards it. Levels are shown from a
 * float: the whole part is the enchant count, the fraction the progress to the next. After a
 * successful reply, the effect and the result popup come before the materials are cleared.
 */
#include "features/items/improve/tabs/Item_Enchant_MainUI.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "features/items/EffectWindows.h"
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/CostHelper.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/effects/EffectManager.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/Balance.h"
#include "user/items/UserItemData.h"

COMPONENT(Item_Enchant_MainUI);

static constexpr size_t MaxMaterials = 5;
static constexpr int NothingToEnchantText = 260309;

void Item_Enchant_MainUI::NameFields(Fields& f) {
    ImproveTab::NameFields(f);
    f("SelectGO", SelectGO);
    f("enchantGO", enchantGO);
    f("materialGOs", materialGOs);
    f("equipmentName", equipmentName);
    f("enchantGauge", enchantGauge);
    f("enchantCost", enchantCost);
    f("m_btnExtract", m_btnExtract);
    f("m_btnEnchant", m_btnEnchant);
}

void Item_Enchant_MainUI::OnWake() {
    m_TargetSlot = AddSlot(enchantGO);
    for (const auto& place : materialGOs) materialSlotArr.push_back(AddSlot(place));
    m_btnEnchant->Init(this, &Item_Enchant_MainUI::SendEnchantReq);
    m_btnExtract->Init(this, &Item_Enchant_MainUI::ExtractEquipmentSlot);
}

// Selection.

bool Item_Enchant_MainUI::CheckEnchantable(const UserItemData& item) {
    return UserItemData::GetEnchantCount(&item) < UserItemData::MaxEnchantCount && item.IsEquipment() &&
           item.m_Data->m_eItemBaseType != ItemBaseType::PET_EQUIP_ITEM && !item.m_Data->DisableEnchant;
}

// Needs a target, since the item is compared with enchantItem; Fits calls it only while there is
// one.
bool Item_Enchant_MainUI::CheckMaterialItem(const UserItemData& item) const {
    if (item.isLocked() == true || item.m_nItemPos() != 0 || !item.m_Data || item.IsCostume()) return false;
    const ItemType* type = item.m_Data->m_eItemType();
    return !item.IsSame(*enchantItem) && type && type->appearanceGroup != AppearanceGroup::NONE;
}

bool Item_Enchant_MainUI::Fits(const UserItemData& item) const {
    return enchantItem ? CheckMaterialItem(item) : CheckEnchantable(item);
}

void Item_Enchant_MainUI::Choose(const Item& item) {
    if (enchantItem) return SelectMaterialItem(item);
    enchantItem = item;
    UpdateEnchantInfo();
    // The list now holds materials instead of targets, so its scroll position is not kept.
    ShowList(false);
    EffectManager::Instance()->CreateUIEffect("UI_FX_UpGrade_Select", &m_TargetSlot->Object(), false);
}

void Item_Enchant_MainUI::SelectMaterialItem(const Item& item) {
    // Deselecting comes first, so that neither the limits below nor a question stands in its way.
    if (std::ranges::count(materialItemList, item)) return RegistMaterial(item);
    // Once the chosen materials reach the highest level, one more would not raise it, even with
    // fewer than five.
    if (destinyValue >= UserItemData::MaxEnchantCount || materialItemList.size() >= MaxMaterials)
        return Notice(RefusalTexts::NoMore);
    const auto ask = [&](int text) {
        // The player may have chosen another target before confirming.
        const auto agreed = [this, item, target = enchantItem] {
            if (enchantItem == target && !std::ranges::count(materialItemList, item)) RegistMaterial(item);
        };
        OrvaneUIManager::YesNoPopup(cText::GetText(text), Bound(this, agreed));
    };
    // Only the first matching warning is shown: enchanted equipment of grade 4 that has a puzzle
    // group asks with CarriesMore alone.
    if (item->IsEquipment() && item->m_PuzzleGroupId() >= 1) ask(ImproveTexts::CarriesMore);
    else if (item->m_nEnchantCount > 0 || item->m_nGrindingCount != 0) ask(ImproveTexts::Improved);
    else if (item->m_Data->m_nItemGrade > 3 || item->m_Data->m_bIsSoul) ask(ImproveTexts::Precious);
    else RegistMaterial(item);
}

void Item_Enchant_MainUI::RegistMaterial(const Item& item) {
    if (IsLocked() || !enchantItem) return;
    const Item touched = item; // copied, since `item` may refer to an entry of this list
    const bool isAdded = std::erase(materialItemList, touched) == 0;
    if (isAdded) materialItemList.push_back(touched);
    // Marking one slot is enough here, as Fits depends on the target and not on the materials.
    listUI->SelectSlot(touched, isAdded);
    SetMaterialSlotInfo();
    isRunning = true;
}

void Item_Enchant_MainUI::Reset() {
    enchantItem = nullptr;
    materialItemList.clear();
    UpdateEnchantInfo();
}

void Item_Enchant_MainUI::ExtractEquipmentSlot() {
    if (IsLocked()) return;
    Reset();
    ShowList(false);
}

// Display.

void Item_Enchant_MainUI::UpdateEnchantInfo() {
    const bool hasItem = enchantItem != nullptr;
    for (const auto& part : {SelectGO, Ref(&m_btnExtract->Object()), Ref(&m_TargetSlot->Object())})
        part->SetActive(hasItem);
    m_TargetSlot->Init(enchantItem);
    if (hasItem) m_TargetSlot->SetEnchant(true);
    // Stops the gauge, so that ShowLevel below sets the target's present level at once.
    isRunning = false;
    SetMaterialSlotInfo();
    // A count of 3 with m_fExpPercent 0.5 gives 3.5, shown as +3 and 50%.
    ShowLevel(hasItem ? UserItemData::GetEnchantCount(enchantItem.get()) + enchantItem->m_fExpPercent : 0);
}

void Item_Enchant_MainUI::SetMaterialSlotInfo() {
    // Starts from the experience the target already has, so destinyValue is a total level and not
    // a gain.
    int exp = enchantItem ? enchantItem->m_nItemExp() : 0;
    for (size_t i = 0; i < materialSlotArr.size(); ++i) {
        const Item item = i < materialItemList.size() ? materialItemList[i] : nullptr;
        const auto& slot = materialSlotArr[i];
        if (!item) {
            slot->Init_TempSlot();
            continue;
        }
        slot->Init(item, [this](const Item& touched) {
            // the second tap would hit the next item, which has moved here
            if (!DoubleTap::IsSecondHalf()) RegistMaterial(touched);
        });
        slot->SetEnchant(true);
        exp += item->m_Data->m_nUpgradeStuffExp;
    }
    const int demand = enchantItem ? enchantItem->m_Data->m_nUpgradeDemandExp : 0;
    // With 150 experience, two materials of 100 each and a demand of 100, this is 350 / 100 = 3.5
    // levels, unless the cap is lower. A demand of 0 gives 0 instead of a division by zero.
    destinyValue = demand > 0 ? std::min<float>(static_cast<float>(exp) / demand, UserItemData::MaxEnchantCount) : 0;
    m_nCost = enchantItem ? CostHelper::ItemEnchantCost(*enchantItem, std::ssize(materialItemList)) : 0;
    enchantCost->SetText(FormatNumber(m_nCost, "n0"));
    m_btnEnchant->SetBlock(materialItemList.empty());
}

void Item_Enchant_MainUI::ShowLevel(float level) {
    shownLevel = level;
    const int whole = static_cast<int>(level);
    // At the highest level the fraction would be 0 and the gauge empty, so it is shown full.
    const float part = level >= UserItemData::MaxEnchantCount ? 1 : level - whole;
    enchantGauge->SetValue(part);
    enchantGauge->tMesh->SetText(Format("{0}%", static_cast<int>(part * 100)));
    if (!enchantItem) return equipmentName->SetText(cText::GetText(NothingToEnchantText));
    equipmentName->SetText(enchantItem->m_Data->m_strName + (whole ? Format("+{0}", whole) : ""));
}

void Item_Enchant_MainUI::OnFrame() {
    if (!isRunning) return;
    // Covers a share of the remaining distance, so the gauge slows down: at 0.05 seconds a frame,
    // 3 moves to 3.1 on the way to 4.
    const float next = Lerp(shownLevel, destinyValue, 2 * Clock::DeltaTime());
    // Lerp only approaches the goal, so the last hundredth is skipped by showing destinyValue
    // itself.
    isRunning = std::abs(destinyValue - next) >= 0.01f;
    ShowLevel(isRunning ? next : destinyValue);
}

// Enchanting.

void Item_Enchant_MainUI::SendEnchantReq() {
    if (!enchantItem || materialItemList.empty() || IsLocked()) return;
    // A gauge still moving jumps to its end before the request goes out.
    if (std::exchange(isRunning, false)) ShowLevel(destinyValue);
    if (!CanPay(m_nCost)) return;

    std::vector<int64_t> serials;
    for (const Item& item : materialItemList) serials.push_back(item->m_nNo);
    const auto previous = std::make_shared<Item>(); // the target as it was before the request; set if successful
    // Captures the target, the materials and the cost as they were sent; the page's own fields may
    // differ when the reply arrives.
    const auto enchanted = [item = enchantItem, materials = materialItemList, cost = m_nCost,
                            previous](const Record& record) {
        const RecordReader reply("an enchant", *record);
        const bool isSuccess = reply.Get<uint8_t>("0") != 0;
        // The experience comes as an int or an int16_t, so the stored type decides how it is read.
        const bool isWide = reply.Has("1") && record->Find("1")->Is<int>();
        const int exp = isWide ? reply.Get<int>("1") : reply.Get<int16_t>("1");
        AchieveDataManager::Instance()->ItemEnchantCheck();
        EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_EQUIP_ENCHANT, 1);
        // previous is cloned before EnchantUserItem changes the target, so the popup can compare
        // the two. On failure it stays null, and neither price nor materials are taken here.
        if (isSuccess) {
            *previous = item->Clone();
            OwnData().CharItemInfo.EnchantUserItem(item, materials, exp);
            DeductPrice(PayType::ELLY, cost);
            CharacterManager::Instance()->UpdateItemStat();
            PlaySound(E_SOUND_PLAY_CONDITION::UI_ENCHANT_ANIMATION);
        }
        // Played for both outcomes, unlike the sound and the upgrade effect.
        PlayMotion(isSuccess);
    };
    Ask(Protocol::REQUEST_ITEM_ENCHANT, Keys({{"1", enchantItem->m_nNo}, {"2", serials}}), enchanted,
        [this, previous, item = enchantItem, count = std::ssize(serials)](const RequestGuard::Answer&) {
            if (!*previous) return;
            EffectWindows::CreateUpgradeUI(&m_TargetSlot->Object(), materialSlotArr, count,
                                           UpgradeUIEffect::eUpgradeFXStyle::Material_FX_BLUE,
                                           Bound(this, [=, this] { ShowEnchantResultAnimation(*previous, item); }));
        });
}

void Item_Enchant_MainUI::ShowEnchantResultAnimation(const Item& previous, const Item& next) {
    ShowOutcome(E_COMMON_RESULT_TYPE::Item_Enchant, previous, next);
    materialItemList.clear();
    // The target stays selected for further enchanting until it reaches the highest level; then
    // the list offers targets again.
    if (enchantItem && !CheckEnchantable(*enchantItem)) enchantItem = nullptr;
    UpdateEnchantInfo();
    ShowList(true);
}
