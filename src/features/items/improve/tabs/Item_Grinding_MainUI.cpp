#include "features/items/improve/tabs/Item_Grinding_MainUI.h"

#include "features/items/EffectWindows.h"
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/CostHelper.h"
#include "features/items/improve/grinding/UseGrindingProtectUI.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/effects/EffectManager.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "user/account/Balance.h"
#include "user/items/UserItemData.h"

COMPONENT(Item_Grinding_MainUI);

static constexpr int NothingToGrindText = 260311, ChanceText = 262980, StillLeftText = 261877, MayBreakText = 262066,
                     MaximumText = 262516, NoTicketText = 263689, PickTicketText = 263687, AskToGrindText = 263682,
                     AskWornOutText = 262067, GrindAnywayText = 262068;

void Item_Grinding_MainUI::NameFields(Fields& f) {
    ImproveTab::NameFields(f);
    f("SelectGO", SelectGO);
    f("equipSlotPos", equipSlotPos);
    f("equipmentName", equipmentName);
    f("durabillity", durabillity);
    f("grindingCount", grindingCount);
    f("grindingCost", grindingCost);
    f("probability", probability);
    f("grindingInfo", grindingInfo);
    f("m_btnExtract", m_btnExtract);
    f("m_btnGrinding", m_btnGrinding);
    f("useProtectTicketCheckBox", useProtectTicketCheckBox);
}

void Item_Grinding_MainUI::OnWake() {
    m_TargetSlot = AddSlot(equipSlotPos);
    m_btnGrinding->Init(this, &Item_Grinding_MainUI::RequestGrindingItem);
    m_btnExtract->Init(this, [this] {
        if (IsLocked()) return;
        Reset();
        ShowList(true);
    });
}

void Item_Grinding_MainUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    ImproveTab::Init(data, bInitLocalPos);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::ItemGrinding, false);
}

bool Item_Grinding_MainUI::Fits(const UserItemData& item) const { return item.CanGrinding(); }

void Item_Grinding_MainUI::Choose(const Item& item) {
    const Item before = equipmentItem;
    if (before) listUI->SelectSlot(before, false);
    Select(before && before->IsSame(*item) ? nullptr : item);
    if (equipmentItem) listUI->SelectSlot(equipmentItem, true);
    EffectManager::Instance()->CreateUIEffect("UI_FX_UpGrade_Select", equipSlotPos, false);
}

void Item_Grinding_MainUI::Select(const Item& item) {
    equipmentItem = item;
    useProtectTicketCheckBox->Check(false);
    SetEquipmentSlotInfo();
    if (const auto asking = item ? nullptr : std::exchange(grindingPopup, nullptr)) asking->CloseIfNotDestoried();
}

void Item_Grinding_MainUI::SetEquipmentSlotInfo() {
    const Item& item = equipmentItem;
    const bool hasItem = item != nullptr;
    for (const auto& part : {SelectGO, equipSlotPos, Ref(&m_btnExtract->Object())}) part->SetActive(hasItem);
    m_TargetSlot->Init(item);
    nCost = hasItem ? CostHelper::ItemGrindingCost(*item) : 0;
    grindingCost->SetText(FormatNumber(nCost, "n0"));
    m_btnGrinding->SetBlock(!hasItem);
    SetGrindingWarningText(hasItem ? item->m_nGrindingDurability_Cur() : -1);
    if (!hasItem) {
        equipmentName->SetText(cText::GetText(NothingToGrindText));
        for (const auto& number : {grindingCount, durabillity}) number->SetText("");
        return;
    }

    if (item->m_Data->m_eItemBaseType != ItemBaseType::PET_EQUIP_ITEM) m_TargetSlot->SetEnchant(true);
    equipmentName->SetText(item->m_Data->m_strName);
    grindingCount->SetText(FilledText(ValueTexts::Times, {{ReplacingValueType::COUNT, item->m_nGrindingCount}}));
    durabillity->SetText(
        Format("{0}/{1}", int{item->m_nGrindingDurability_Cur()}, int{item->m_nGrindingDurability_Max()}));
}

void Item_Grinding_MainUI::SetGrindingWarningText(int durability) {
    std::string chance;
    if (durability > 0) // not red, which is used for the warning
        chance = FilledText(ChanceText, {{"{color}", "[18DF18DF]"}, {ReplacingValueType::PERCENT, "50"}});
    if (durability == 0) chance = cText::GetText(MayBreakText);
    probability->SetText(chance);
    grindingInfo->SetText(durability > 0 ? cText::GetText(StillLeftText) : "");
}

// Confirmations. Each applies to the item that was selected when it was opened.

void Item_Grinding_MainUI::RequestGrindingItem() {
    if (!equipmentItem || IsLocked() || !CanPay(nCost)) return;
    if (equipmentItem->m_nGrindingCount >= equipmentItem->m_Data->m_nGrindingMaxCount)
        return OrvaneUIManager::YesPopup(MaximumText);
    if (useProtectTicketCheckBox->IsChecked() && equipmentItem->CanDestroyGrinding()) return OfferTickets();
    grindingPopup =
        OrvaneUIManager::YesNoPopup(cText::GetText(AskToGrindText), Bound(this, [this, asked = equipmentItem] {
                                        if (equipmentItem == asked) GrindingWithoutProtectTicket();
                                    }));
}

void Item_Grinding_MainUI::OfferTickets() {
    Items tickets = OwnData().CharItemInfo.GetUserItemListByType(ItemType::NOT_BREAK_GRIDING_ITEM);
    std::erase_if(tickets,
                  [this](const Item& ticket) { return ticket->m_Data->m_nMinValue < equipmentItem->m_nGrindingCount; });
    if (tickets.empty()) {
        useProtectTicketCheckBox->Check(false);
        return OrvaneUIManager::YesPopup(NoTicketText);
    }
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_USE_GRINDING_PROTECT_TICKET);
    request->Put("items", tickets);
    request->Put("onClickUseButton",
                 UseGrindingProtectUI::OnUse(Bound(this, [this, asked = equipmentItem](const Item& ticket) {
                     if (equipmentItem != asked) return;
                     if (ticket) return SendItemGrindingReq(ticket);
                     useProtectTicketCheckBox->Check(false);
                     OrvaneUIManager::YesPopup(PickTicketText);
                 })));
    grindingPopup = OrvaneUIManager::OpenUIControl(request);
}

void Item_Grinding_MainUI::GrindingWithoutProtectTicket() {
    if (!equipmentItem->CanDestroyGrinding()) return SendItemGrindingReq();
    const auto agreed = [this, asked = equipmentItem] {
        if (equipmentItem == asked) SendItemGrindingReq();
    };
    grindingPopup = OrvaneUIManager::YesNoPopup(cText::GetText(AskWornOutText), Bound(this, agreed), {},
                                                cText::GetText(GrindAnywayText));
}

void Item_Grinding_MainUI::SendItemGrindingReq(const Item& ticket) {
    if (IsLocked() || !CanPay(nCost)) return;
    const Record payload = Keys({{"1", equipmentItem->m_nNo}});
    if (equipmentItem->CanDestroyGrinding()) payload->PutByte("t", 0);
    if (ticket) payload->PutLong("bi", ticket->m_nNo);

    struct Outcome {
        Item previous;
        bool isSuccess = false;
    };
    const auto outcome = std::make_shared<Outcome>();
    const auto ground = [item = equipmentItem, price = nCost, ticket, outcome](const Record& record) {
        const RecordReader reply("grinding", *record);
        const Item previous = item->Clone();
        const bool isSuccess = reply.Get<bool>("3"), isDestroyed = !isSuccess && reply.Get<bool>("4");
        const uint8_t count = reply.Or("1", item->m_nGrindingCount), used = reply.Or("2", item->m_nGrinding_Durability);
        const int paid = reply.Or("6", price);
        item->m_nGrindingCount = count;
        item->m_nGrinding_Durability = used;
        DeductPrice(PayType::ELLY, paid);
        if (ticket) OwnData().CharItemInfo.RemoveUserItemData(ticket, 1);
        if (isDestroyed) item->Remove();
        if (isSuccess) AchieveDataManager::Instance()->ItemGrindingCheck(count);
        EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_ITEM_GRINDING_COUNT, 1);
        CharacterManager::Instance()->UpdateItemStat();
        PlaySound(E_SOUND_PLAY_CONDITION::UI_ENCHANT_ANIMATION);
        PlayMotion(isSuccess, [item] { ShowInHand(item); });
        *outcome = {previous, isSuccess};
    };
    Ask(Protocol::REQUEST_GRINDING_ITEM, payload, ground,
        [this, item = equipmentItem, isProtected = ticket != nullptr, outcome](const RequestGuard::Answer&) {
            if (!outcome->previous) return;
            EffectWindows::CreateUpgradeUI(equipSlotPos, Bound(this, [=, this] {
                                               ShowResult(outcome->previous, item, outcome->isSuccess, isProtected);
                                           }));
        });
}

void Item_Grinding_MainUI::ShowResult(const Item& previous, const Item& next, bool isSuccess, bool isProtected) {
    ShowOutcome(E_COMMON_RESULT_TYPE::Item_Grinding, previous, next, isSuccess, isProtected);
    if (equipmentItem == next && (!next->CanGrinding() || next->m_bRemoved)) Reset();
    SetEquipmentSlotInfo();
    ShowList(true);
}
