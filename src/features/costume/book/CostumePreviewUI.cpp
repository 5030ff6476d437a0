/*
 * Presents a look on the hero's model and lets the player wear it, take it off or see where to get
 * it. Show stores the setting, which the texts, the buttons and later clicks all read. For the
 * player's own looks, SetUI derives the button's action from what is worn at that moment. Change
 * sends this action, hides the model while waiting and hands the outcome to the caller's
 * callbacks.
 */
#include "features/costume/book/CostumePreviewUI.h"

#include "features/detail/CommonDetail.h"
#include "features/looks/CostumeDyes.h"
#include "features/looks/FittingModel.h"
#include "features/travel/PlaceDetailPopup.h"
#include "game/Window.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ThingTexts.h"
#include "user/character/CostumePart.h"
#include "user/items/CanWear.h"

COMPONENT(CostumePreviewUI);

using enum E_COSTUME_CHANGE_ORDER;

void CostumePreviewUI::NameFields(Fields& f) {
    f("modelHolder", modelHolder);
    f("selectBtn", selectBtn);
    f("obtainBtn", obtainBtn);
    f("selectBtnText", selectBtnText);
    f("titleText", titleText);
    f("typeText", typeText);
    f("genderText", genderText);
    f("dyeText", dyeText);
    f("descText", descText);
    f("dyeSprite", dyeSprite);
    f("dyeRoot", dyeRoot);
}

std::string CostumePreviewUI::TradeLabel(bool canTrade) {
    return cText::GetText(canTrade ? ThingTexts::Tradable : ThingTexts::NotTradable);
}

void CostumePreviewUI::OnWake() {
    obtainBtn->OnClick.Add(this, &CostumePreviewUI::ShowPlaces);
    selectBtn->OnClick.Add(this, &CostumePreviewUI::Change);
}

void CostumePreviewUI::Show(const ViewSetting& viewSetting) {
    // Stored before anything else, since SetUI reads the setting and writes the action into it.
    setting = viewSetting;
    const ItemGameData& item = *setting.EquipItem;
    // An earlier Change may have hidden the model and still be waiting for its answer.
    modelHolder->Object().SetActive(true);
    SetUI(item);
    modelHolder->Show(OwnData(), Constants::uiCharBuildScale_BeautyShop_CostumeInventory * 0.58f);
    modelHolder->PutOn(item, setting.Color);
}

void CostumePreviewUI::SetUI(const ItemGameData& item) {
    titleText->SetText(item.m_strName);
    typeText->SetText(item.m_strTypeName);
    genderText->SetText(Constants::GetItemGenderText(item.m_nItemGender));
    descText->SetText(item.m_strDescription);
    dyeText->SetText(item.m_bAvailableDyingCostume()
                         ? cText::GetText(ThingTexts::Yes)
                         : GameObjectUtils::ColorForm(cText::GetText(ThingTexts::No), HexColor::Red));
    const bool isOwn = setting.ViewType == PreviewType::Player;
    dyeRoot->SetActive(isOwn);
    selectBtn->Object().SetActive(isOwn);
    obtainBtn->Object().SetActive(!isOwn);
    // The rest serves the change button and the dye, which are hidden for other players' looks.
    if (!isOwn) return;
    // Must come before the button's text, which depends on the action chosen here.
    DecideActionType(item);
    selectBtnText->SetText(cText::GetText(setting.CurActionType == Equip ? ButtonTexts::Equip : ButtonTexts::TakeOff));
    dyeSprite->SetColor(SwatchOf(setting.Color));
}

void CostumePreviewUI::DecideActionType(const ItemGameData& item) {
    // Compares appearance and type rather than the item's id, so a different item with the same
    // look counts as worn too.
    setting.CurActionType =
        CostumeService::IsEquipedBookCostume(item.m_nItemAppear, item.m_eItemBaseType) ? UnEquip : Equip;
}

void CostumePreviewUI::Change() {
    const ItemGameData& item = *setting.EquipItem;
    // Weapon costumes alone have a condition to meet. If it fails, no request is sent and the
    // model stays visible.
    if (item.m_eItemBaseType == ItemBaseType::COSTUME_WEAPON &&
        !CommonUtil::CheckAndNotice_CostumeWeaponCondition(item, true, CommonDetail::Instance()->IsShowing(), true))
        return;
    // Copied, since the caller must get the result even if the panel shows another look by then.
    const auto answered = [this, asked = setting](const RequestGuard::Answer&) {
        // The names are bound by position, so they must follow the member order of
        // CostumePreviewSetting.
        const auto& [type, look, color, order, onClick, onClose] = asked;
        // Both callbacks are optional. The first receives the action that was asked for, and it
        // runs before onClose.
        if (onClick) onClick(order, look->m_nItemAppear, look->m_nItemType);
        if (onClose) onClose();
        modelHolder->Object().SetActive(true);
    };
    // Hides the model only if the request was accepted, since it is the answer that shows it
    // again.
    if (bookService.RequestChangeCostume(item.m_nItemAppear, item.m_nItemType, setting.CurActionType, answered))
        modelHolder->Object().SetActive(false);
}

void CostumePreviewUI::ShowPlaces() {
    OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>(setting.EquipItem));
}
