// The page about the furniture and pets on each floor.
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/windows/HouseDescUI.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/house/FurnitureInvenData.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/UserPetSlot.h"
#include "user/slots/lists/SlotGrid.h"

static constexpr Vector2 Cell{50 / 7.5f, 50 / 7.5f};

void HouseDescUI::ShowContentsFloor() {
    SelectFloor(0);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::HousingDetailLayer, false);
}

void HouseDescUI::SelectFloor(int floor) {
    HideFurniture();
    for (int i = 0; i < std::ssize(floorButtons); i++)
        floorButtons[i]->SetBackground(i == floor ? "button_gold" : "button_grey");
    const auto isHere = [=](const Ref<FObject>& node) { return node && node->Floor() == floor; };
    house->GetHousingInven(Bound(this, [this, isHere](FurnitureInven& all) {
        std::vector<const FurniData*> kinds;
        for (const auto& piece : all)
            if (isHere(house->GetNodeOfFurniture(piece->seq))) kinds.push_back(piece->furniData);
        furnitureEmptyNotice->SetActive(kinds.empty());
        RefillSlotGrid(
            *furnitureScrollArea, showingFurnitureSlotList, static_cast<int>(kinds.size()), Cell, [&](int i) {
                const auto slot = TakeCommonSlot();
                slot->Init(
                    CommonSlot::Showable(std::make_shared<BasicFurniture>(*kinds[i], false, true)),
                    CommonSlot::OnSlot(Bound(this, [this, kind = kinds[i]](Ref<CommonSlot>) { ShowFurniture(kind); })));
                return slot;
            });
    }));

    std::vector<GameScene_House::Pet> pets;
    for (const auto& node : house->GetPlacedPetNodeList())
        if (const auto pet = isHere(node) ? house->FindPet(node->seq) : nullptr) pets.push_back(pet);
    petEmptyNotice->SetActive(pets.empty());
    RefillSlotGrid(*petScrollArea, showingPetSlotList, static_cast<int>(pets.size()), Cell, [&](int i) {
        const auto slot = TakeCommonSlot();
        slot->Init(CommonSlot::Showable(std::make_shared<UserPetProfileSlot>(pets[i], house->isMyHouse())));
        return slot;
    });
}

void HouseDescUI::ShowFurniture(const FurniData* furniture) {
    furnitureDescRoot->SetActive(furniture != nullptr);
    if (!furniture) return;
    furnitureSlot->Init(CommonSlot::Showable(std::make_shared<BasicFurniture>(*furniture, false, true)));
    furnitureName->SetText(furniture->furni_name());
    furnitureType->SetText(FurnitureLayerName(*furniture));
    furnitureDecoPoint->SetText(DecoPointsText(*furniture));
}
