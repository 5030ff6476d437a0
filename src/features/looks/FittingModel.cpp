#include "features/looks/FittingModel.h"

#include "engine/Fields.h"
#include "engine/Pixels.h"
#include "engine/models/Animation.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/CostumePart.h"
#include "user/character/UserCharacterData.h"

COMPONENT(FittingModel);

static constexpr float Outline = 0.2f;

void FittingModel::NameFields(Fields& f) {
    f("touchArea", touchArea);
    f("holder", holder);
    f("isCut", isCut);
}

void FittingModel::Show(const UserCharacterData& character, float scale) {
    if (characterBuildData) DestroyNow(std::exchange(characterBuildData, nullptr)->characterModel);
    drag.reset();
    hiddenHat.reset();
    charData = std::make_shared<UserCharacterData>(character);
    characterBuildData = CharacterGenerator::CreateUICharacter(charData, holder, {}, scale, Outline);
    characterBuildData->AddChangeEvent();
    characterBuildData->SetUseStencil(isCut);
    if (isCut) characterBuildData->SetWeapon(); // clipping needs the weapon to be built again
    CustomUtils::ChangeOutlineThickness(characterBuildData->characterModel, Outline);
    front = characterBuildData->characterModel->LocalRotation();
}

void FittingModel::Resize(float scale, float newLift) {
    holder->SetLocalPosition(holder->LocalPosition() + Vector3{0, (newLift - lift) / PixelsPerUnit, 0});
    lift = newLift;
    if (characterBuildData) characterBuildData->ResizeCharacterModel(scale);
}

void FittingModel::FaceViewer() {
    if (characterBuildData) characterBuildData->characterModel->SetLocalRotation(front);
}

void FittingModel::PutOn(const ItemGameData& costume, int16_t color) {
    const CostumePart* part = CostumePart::Of(costume.m_eItemBaseType);
    if (!part) return;
    if (part->part == AppearCostumeType::Weapon) {
        charData->isUIPreviewMode = true;
        charData->weaponCostumeType = ItemBaseType{costume.CostumeWeaponItemType};
    }
    part->Choose(*charData, {costume.m_nItemAppear, color});
}

void FittingModel::PutBack(const CostumePart& part, const UserCharacterData& from) {
    if (part.part == AppearCostumeType::Weapon) charData->isUIPreviewMode = false;
    part.Wear(*charData, part.Worn(from));
    part.Choose(*charData, part.Chosen(from));
}

void FittingModel::TakeOffCostumes() {
    for (const CostumePart& part : CostumePart::All()) {
        part.Wear(*charData, {});
        part.Choose(*charData, {});
    }
}

void FittingModel::ShowHat(bool shown) {
    if (shown == !hiddenHat) return;
    const CostumePart& hat = *CostumePart::Of(ItemBaseType::COSTUME_HELMET);
    const std::array now = {hat.Worn(*charData), hat.Chosen(*charData)};
    const auto [worn, chosen] = hiddenHat.value_or(std::array<AppearanceValue, 2>());
    hat.Wear(*charData, worn);
    hat.Choose(*charData, chosen);
    hiddenHat = shown ? std::nullopt : std::optional(now);
}

void FittingModel::OnFrame() {
    if (!characterBuildData || !characterBuildData->characterModel) return;
    if (!touchArea->IsPressed()) return drag.reset();
    SceneObject& figure = *characterBuildData->characterModel;
    const float x = touchArea->Touch().position.x;
    if (!drag) drag = {x, figure.LocalRotation()};
    figure.SetLocalRotation(drag->rotation * Quaternion::Euler(0, drag->x - x, 0)); // one degree per pixel
}
