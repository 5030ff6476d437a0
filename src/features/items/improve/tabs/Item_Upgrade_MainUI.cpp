#include "features/items/improve/tabs/Item_Upgrade_MainUI.h"

#include "features/items/EffectWindows.h"
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/CostHelper.h"
#include "features/items/improve/materials/MaterialSlots.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/effects/EffectManager.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/net/Protocol.h"
#include "user/account/Balance.h"
#include "user/items/UserItemData.h"

COMPONENT(Item_Upgrade_MainUI);

static constexpr int NothingToUpgradeText = 260310, SoulText = 263917;

void Item_Upgrade_MainUI::NameFields(Fields& f) {
    ImproveTab::NameFields(f);
    f("SelectGO", SelectGO);
    f("targetRoot", targetRoot);
    f("upgradeSlot", upgradeSlot);
    f("materialSlots", materialSlots);
    f("equipmentName", equipmentName);
    f("upgradeCost", upgradeCost);
    f("extractButton", extractButton);
    f("m_btnUpgrade", m_btnUpgrade);
}

void Item_Upgrade_MainUI::OnWake() {
    m_TargetSlot = AddSlot(upgradeSlot);
    m_btnUpgrade->Init(this, &Item_Upgrade_MainUI::SendItemUpgradeReq);
    extractButton->Init(this, [this] {
        if (IsLocked()) return;
        Reset();
        ShowList(true);
    });
}

void Item_Upgrade_MainUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    ImproveTab::Init(data, bInitLocalPos);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::ItemUpgrade, false);
}

void Item_Upgrade_MainUI::OnInventoryInfoChanged() {
    ImproveTab::OnInventoryInfoChanged();
    materialSlots->Refresh();
}

bool Item_Upgrade_MainUI::Fits(const UserItemData& item) const {
    return item.IsEquipment() && UserItemData::GetEnchantCount(&item) >= UserItemData::MaxEnchantCount &&
           item.m_Data->m_eItemBaseType != ItemBaseType::PET_EQUIP_ITEM && item.m_Data->m_nItemUpgradeId > 0;
}

void Item_Upgrade_MainUI::Choose(const Item& item) {
    const Item before = selectedItem;
    if (before) listUI->SelectSlot(before, false);
    Select(before && before->IsSame(*item) ? nullptr : item);
    if (selectedItem) listUI->SelectSlot(selectedItem, true);
    EffectManager::Instance()->CreateUIEffect("UI_FX_UpGrade_Select", upgradeSlot, false);
}

/// The item's name and strength now and after the upgrade, which removes the enchantment.
static std::string Prospect(const UserItemData& item) {
    const ItemGameData* next = ItemDataManager::Instance()->GetItemData(item.m_Data->m_nItemUpgradeId);
    if (!next) return item.m_Data->m_strName;
    return Format("{0} > {1}\n{2} {3} > {4}", item.m_Data->m_strName, next->m_strName, item.m_strAbilityName(),
                  item.m_nAverageDamageOrDefence(), UserItemData(next).m_nAverageDamageOrDefence());
}

void Item_Upgrade_MainUI::Select(const Item& item) {
    selectedItem = item;
    const bool hasItem = item != nullptr;
    for (const auto& part : {SelectGO, Ref(&extractButton->Object()), upgradeSlot}) part->SetActive(hasItem);
    m_TargetSlot->Init(item);
    if (hasItem) m_TargetSlot->SetEnchant(true);
    equipmentName->SetText(hasItem ? Prospect(*item) : cText::GetText(NothingToUpgradeText));
    cost = hasItem ? CostHelper::ItemUpgradeCost(*item) : 0;
    upgradeCost->SetText(FormatNumber(cost, "n0"));
    m_btnUpgrade->SetBlock(!hasItem);

    const bool needsMaterials = hasItem && item->IsMaterialRequiredUpgrade();
    const MakeData* recipe =
        needsMaterials ? MakeDataManager::Instance()->GetMakeDataToUpgrade(item->m_Data->m_nItemUpgradeConsumeId)
                       : nullptr;
    materialSlots->Show(recipe ? recipe->materialInfos : MaterialSlots::Materials(), item);
    SetActiveMaterialPanel(recipe && !recipe->materialInfos.empty());
}

void Item_Upgrade_MainUI::SetActiveMaterialPanel(bool value) {
    materialSlots->Object().SetActive(value);
    targetRoot->SetLocalPosition({0, value ? 5.4f : 0, -0.1f});
}

void Item_Upgrade_MainUI::SendItemUpgradeReq() {
    if (IsLocked() || !selectedItem || !CanPay(cost)) return;
    if (!selectedItem->m_Data->m_bIsSoul) return UpgradeItem();
    OrvaneUIManager::YesNoPopup(cText::GetText(SoulText), Bound(this, [this, asked = selectedItem] {
                                    if (selectedItem == asked) UpgradeItem();
                                }));
}

void Item_Upgrade_MainUI::UpgradeItem() {
    if (IsLocked() || !CanPay(cost)) return;
    const auto mats = materialSlots->Gather();
    if (!mats.result) return OrvaneUIManager::YesPopup(ImproveTexts::MaterialsMissing);
    const Record payload = Keys({{"1", selectedItem->m_nNo}});
    MaterialSlots::Put(*payload, mats);

    const auto next = std::make_shared<Item>(); // set when the reply arrives
    const auto upgraded = [item = selectedItem, price = cost, mats, next](const Record& reply) {
        *next = OwnData().CharItemInfo.RebirthUserItem(item, reply->GetGSObject("1"));
        DeductPrice(PayType::ELLY, price);
        MaterialSlots::UseUp(mats);
        AchieveDataManager::Instance()->ItemUpgradeCheck();
        EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_EQUIP_UPGRADE, 1);
        CharacterManager::Instance()->UpdateItemStat();
        PlaySound(E_SOUND_PLAY_CONDITION::UI_ENCHANT_ANIMATION);
        PlayMotion(true, [item = *next] { ShowInHand(item); });
    };
    Ask(Protocol::REQUEST_UPGRADE_ENCHANT, payload, upgraded,
        [this, previous = selectedItem, next](const RequestGuard::Answer&) {
            if (*next)
                EffectWindows::CreateUpgradeUI(upgradeSlot, Bound(this, [=, this] { ShowResult(previous, *next); }));
        });
}

void Item_Upgrade_MainUI::ShowResult(const Item& previous, const Item& next) {
    ShowOutcome(E_COMMON_RESULT_TYPE::Item_Upgrade, previous, next);
    Reset();
    ShowList(true);
}
