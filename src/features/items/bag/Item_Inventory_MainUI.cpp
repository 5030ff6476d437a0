#include "features/items/bag/Item_Inventory_MainUI.h"

#include "engine/Fields.h"
#include "features/growth/sheet/CharacterInfoUI.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "user/character/CostumePart.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/CanWear.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Character_Info.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/ItemSlotShowableData.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(Item_Inventory_MainUI);

using enum ITEM_POS;

// In the order of the template's slots.
static constexpr ITEM_POS EquipPlaces[] = {HELMET, SHIELD, ARMOR, WEAPON, SHOES, EARRING, NECKLACE, RING, GLOVES};
static constexpr ITEM_POS CostumePlaces[] = {C_HELMET, C_ARMOR, C_PANTS, C_CAPE, C_WEAPON};
// place of the first look from the costume book; the looks follow the costumes, in the same order
static constexpr int FirstLook = std::size(CostumePlaces);

void Item_Inventory_MainUI::NameFields(Fields& f) {
    f("equipSlots", equipSlots);
    f("costumeSlots", costumeSlots);
    f("equipGO", equipGO);
    f("costumeGO", costumeGO);
    f("costumeSkinGo", costumeSkinGo);
    f.Action("OnClickCallNameButton", &Item_Inventory_MainUI::OnClickCallNameButton);
}

Item_Inventory_MainUI::Places Item_Inventory_MainUI::Fill(const std::vector<Ref<SceneObject>>& anchors) {
    Places places;
    for (const auto& anchor : anchors) {
        const auto slot = TakeCommonSlot();
        slot->SetParent(anchor);
        slot->Object().SetLocalPosition({0, 0, -0.3f});
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
        places.push_back({anchor, anchor->Find("SetMark"), slot});
    }
    return places;
}

void Item_Inventory_MainUI::OnWake() {
    equipment = Fill(equipSlots);
    costumes = Fill(costumeSlots);
}

void Item_Inventory_MainUI::OnDestroy() {
    std::vector<Ref<CommonSlot>> slots;
    for (const Places* places : {&equipment, &costumes})
        for (const Place& place : *places) slots.push_back(place.slot);
    ReleaseSlots(slots);
}

void Item_Inventory_MainUI::ShowEquipment() {
    Object().SetActive(true);
    equipGO->SetActive(true);
    costumeGO->SetActive(false);
    Show(equipment, false);
}

void Item_Inventory_MainUI::ShowCostume() {
    Object().SetActive(true);
    equipGO->SetActive(false);
    costumeGO->SetActive(true);
    costumeSkinGo->SetActive(CustomConfig::ContentsActivationSetting()->OpenCostumeBook());
    Show(costumes, true);
    ShowLooks();
}

void Item_Inventory_MainUI::Show(Places& places, bool areCostumes) {
    const std::span<const ITEM_POS> order = areCostumes ? std::span<const ITEM_POS>(CostumePlaces) : EquipPlaces;
    std::map<int, std::vector<Place*>> sets;
    for (Place& place : places) {
        place.slot->SetActive(false);
        place.setMark->SetActive(false);
    }
    for (const auto& item : OwnData().CharItemInfo.UserItemList()) {
        if (!item->IsEquipped() || !item->m_Data || item->m_Data->IsCostume() != areCostumes) continue;
        const auto found = std::ranges::find(order, item->m_eItemEquipPos);
        if (found == order.end()) continue;
        Place& place = places.at(found - order.begin());
        Show(place, item);
        if (item->m_Data->m_nSetTableId > 0) sets[item->m_Data->m_nSetTableId].push_back(&place);
        if (item->m_eItemEquipPos == WEAPON && CommonUtil::CheckTwoHandedWeapon(*item->m_Data))
            // a two-handed weapon also takes the shield's place
            Show(places.at(std::ranges::find(order, SHIELD) - order.begin()), item);
    }
    for (const auto& [id, worn] : sets)
        for (Place* place : worn) place->setMark->SetActive(worn.size() > 1);
}

void Item_Inventory_MainUI::Show(Place& place, const Item& item) {
    const auto touched = [this, item](Ref<CommonSlot>) {
        if (const auto select = onSelectItem) select(item);
    };
    place.slot->Init(CommonSlot::Showable(std::make_shared<UserItemSlot>(item, UserItemSlot::ViewSetting{})),
                     CommonSlot::OnSlot(Bound(this, touched)));
    place.slot->SetActive(true);
}

void Item_Inventory_MainUI::ShowLooks() {
    for (size_t i = 0; i < CostumePart::All().size(); ++i) {
        const CostumePart& part = CostumePart::All()[i];
        const int16_t look = part.Chosen(OwnData()).code;
        const auto& items = catalogue.GetItemByAppearId(look, part.type);
        if (look <= 0 || items.empty()) continue;
        const auto touched = [this, data = items[0]](Ref<CommonSlot>) {
            if (const auto select = onSelectLook) select(data);
        };
        const auto& slot = costumes.at(FirstLook + i).slot;
        slot->Init(ItemSlotShowableData::GetSlotData(items[0]), CommonSlot::OnSlot(Bound(this, touched)));
        slot->SetActive(true);
    }
}

void Item_Inventory_MainUI::OnClickCallNameButton() {
    // Close the bag, and the menu that it may have been opened from, since they would be visible behind the sheet.
    CommonUtil::CloseUIByType(UIControlType::BFMenuUI);
    if (const auto bag = OrvaneUIManager::FindTopUIControlByUIView(UIControlType::WINDOW_ITEM)) bag->Close();
    Window_Character_Info::Open(static_cast<int>(CharacterInfoUI::CharacterUIState::CALLNAME), false);
}
