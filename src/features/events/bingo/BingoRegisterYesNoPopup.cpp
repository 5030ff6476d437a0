#include "features/events/bingo/BingoRegisterYesNoPopup.h"

#include "features/events/bingo/BingoPopup.h"
#include "features/travel/PlaceDetailPopup.h"
#include "game/Window.h"
#include "game/events/BingoDataManager.h"
#include "ground/data/tables/events/BinggoPanData.h"
#include "ground/data/tables/items/ItemDataManager.h"

COMPONENT(BingoRegisterYesNoPopup);

static constexpr int NormalQuestion = 260392, ForcedQuestion = 263636;

void BingoRegisterYesNoPopup::NameFields(Fields& f) {
    f("diaBtn", diaBtn);
    f("rootingPlaceBtn", rootingPlaceBtn);
    f("itemSlot", itemSlot);
    f("nameTMesh", nameTMesh);
    f("descTMesh", descTMesh);
    f("setPrice", setPrice);
    f("diaPrice", diaPrice);
    f.Action("AskNormal", &BingoRegisterYesNoPopup::AskNormal);
    f.Action("AskForced", &BingoRegisterYesNoPopup::AskForced);
    f.Action("ShowPlaces", &BingoRegisterYesNoPopup::ShowPlaces);
    f.Action("HideRegister", &BingoRegisterYesNoPopup::Close);
}

void BingoRegisterYesNoPopup::OnWake() {
    const auto* setting = dynamic_cast<const BingoPopup::Setting*>(OrvaneUIManager::GetUISetting(UISettingType::Bingo));
    diaBtn->SetActive(!setting || setting->showDiaButton);
}

void BingoRegisterYesNoPopup::Show(const BinggoPanData& cell, std::function<void()> normal,
                                   std::function<void()> forced) {
    onNormalRegist = std::move(normal);
    onForceRegist = std::move(forced);
    Object().SetActive(true);
    const GiftData asked(static_cast<uint8_t>(cell.collect_type), cell.collect_id,
                         BingoDataManager::Instance()->Missing(cell));
    m_itemData =
        asked.Kind() == E_GIFT_TYPE::ITEM ? ItemDataManager::Instance()->GetItemData(cell.collect_id) : nullptr;
    itemSlot->Show(std::vector{asked});
    nameTMesh->SetText(m_itemData ? m_itemData->m_strName : "");
    descTMesh->SetText(m_itemData ? m_itemData->m_strDescription : "");
    rootingPlaceBtn->SetActive(m_itemData != nullptr);
    setPrice->SetText(Format("{0:n0}", m_itemData ? OwnData().CharItemInfo.GetUserItemCount(m_itemData->m_nId) : 0));
    diaPrice->SetText(Format("{0:n0}", cell.cash));
}

void BingoRegisterYesNoPopup::Ask(bool forced) {
    OrvaneUIManager::YesNoPopup(cText::GetText(forced ? ForcedQuestion : NormalQuestion), Bound(this, [this, forced] {
                                    Close();
                                    (forced ? onForceRegist : onNormalRegist)();
                                }));
}

void BingoRegisterYesNoPopup::ShowPlaces() {
    OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>(m_itemData));
}

void BingoRegisterYesNoPopup::Close() { Object().SetActive(false); }
