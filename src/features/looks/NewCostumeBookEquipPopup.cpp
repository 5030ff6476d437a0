/*
 * Dresses a figure in a given list of items under a title; Init must run before Show, because it
 * builds the figure that Show dresses and animates.
 */
#include "features/looks/NewCostumeBookEquipPopup.h"

#include "engine/Fields.h"
#include "features/looks/FittingModel.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(NewCostumeBookEquipPopup);

void NewCostumeBookEquipPopup::NameFields(Fields& f) {
    f("modelHolder", modelHolder);
    f("closeBtn", closeBtn);
    f("titleText", titleText);
}

void NewCostumeBookEquipPopup::Init(const UserCharacterData& userCharacterData, std::function<void()> onAction) {
    closeBtn->OnClick.RemoveOwner(this);
    if (onAction) closeBtn->OnClick.Add(this, onAction);
    modelHolder->Show(userCharacterData, Constants::uiCharBuildScale_BeautyShop_CostumeInventory);
    modelHolder->TakeOffCostumes();
    // This must follow modelHolder->Show, which builds a new figure.
    modelHolder->Figure()->ShowWeapon(false);
}

void NewCostumeBookEquipPopup::Show(std::span<const ItemGameData* const> equipList, const std::string& textName) {
    titleText->SetText(textName);
    // PutOn adds to what the figure wears, so without this, parts that the new outfit doesn't
    // cover would keep the previous one.
    modelHolder->TakeOffCostumes();
    for (const ItemGameData* item : equipList) modelHolder->PutOn(*item);
    modelHolder->Figure()->PlayAnimation(UICharacterBuildData::IdleAnimationKey, 0, WrapMode::Loop);
}
