/*
 * Builds the dyeing panel from fixed slots and a figure. There is one row of slots for worn
 * costumes and one for looks from the book, both indexed like CostumePart, so a costume's type
 * leads to its slot. InitInventory fills the rows and connects taps to the Click functions, which
 * the owner has to set before anything is tapped. SetPartsColor dresses the figure again from the
 * hero's data, with the previewed colour put in.
 */
#include "features/costume/dye/Item_Dyeing_InfoUI.h"

#include "features/looks/CostumeBookInvenSlot.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/ItemSlotShowableData.h"

COMPONENT(Item_Dyeing_InfoUI);

static constexpr int CantDyeText = 262070;
static constexpr float MessageSeconds = 3;

void Item_Dyeing_InfoUI::NameFields(Fields& f) {
    f("wornPlaces", wornPlaces);
    f("bookPlaces", bookPlaces);
    f("message", message);
    f("dyeingMatPos", dyeingMatPos);
    f("custumeSkinRoot", custumeSkinRoot);
    f("m_btnDyeing", m_btnDyeing);
    f("m_btnCancel", m_btnCancel);
    f("characterHolder", characterHolder);
}

static Ref<CommonSlot> AddSlot(Ref<SceneObject> place) {
    const auto slot = Instantiate(CommonSlotTemplate(), place);
    slot->Object().SetLocalPosition({0, 0, -1});
    slot->SetActive(false);
    return slot;
}

void Item_Dyeing_InfoUI::OnWake() {
    // Slots follow the order of the places, and SlotOf relies on it. The at() there throws if a
    // part has no place.
    for (const auto& place : wornPlaces) wornSlots.push_back(AddSlot(place));
    for (const auto& place : bookPlaces) bookSlots.push_back(AddSlot(place));
    dyeingMaterialSlot = AddSlot(dyeingMatPos);
    m_btnCancel->Init(this, [this] { ClickCancel(); });
    m_btnDyeing->Init(this, [this] { ClickDye(); });
    custumeSkinRoot->SetActive(CustomConfig::ContentsActivationSetting()->OpenCostumeBook());
}

void Item_Dyeing_InfoUI::ShowUI() {
    Object().SetActive(true);
    if (const auto& figure = characterHolder->Figure())
        figure->PlayAnimation(UICharacterBuildData::IdleAnimationKey, 0, WrapMode::Loop);
}

bool Item_Dyeing_InfoUI::CheckEnchantable(const UserItemData& item) {
    return item.m_Data && item.m_Data->m_eItemBaseType == ItemBaseType::COSTUME_DYING;
}

void Item_Dyeing_InfoUI::RecreateCharacter() {
    constexpr float roomForHatAndWeapon = 0.72f;
    characterHolder->Show(OwnData(), Constants::uiCharBuildScale_ItemInventory * roomForHatAndWeapon);
}

// Costumes.

Ref<CommonSlot> Item_Dyeing_InfoUI::SlotOf(ItemBaseType type, bool isBookCostume) const {
    const CostumePart* part = CostumePart::Of(type);
    // The distance from the first part is the index: the third part gives 2 and so the third slot
    // of either row. Of has to return a pointer into All() for this. A type without a part gives
    // null.
    return part ? (isBookCostume ? bookSlots : wornSlots).at(part - CostumePart::All().data()) : nullptr;
}

void Item_Dyeing_InfoUI::InitInventory() {
    // Hidden first, because a part without a costume to show is skipped below and would keep its
    // old slot.
    for (const auto* slots : {&wornSlots, &bookSlots})
        for (const auto& slot : *slots) slot->SetActive(false);
    for (const CostumePart& part : CostumePart::All()) {
        const Item worn = OwnData().CharItemInfo.GetEquippedItem(part.slot);
        if (worn && worn->m_Data && worn->m_Data->EnableCostumeDye)
            ShowCostume(SlotOf(part.type, false), ItemSlotShowableData::GetSlotData(worn->m_Data),
                        worn->m_Data->m_bAvailableDyingCostume(), [this, worn] { ClickCostume(worn); });
        // With a code of 0 or less, no look is shown for the part. The first item found stands for
        // the look.
        const int16_t look = part.Chosen(OwnData()).code;
        const auto& items = catalogue.GetItemByAppearId(look, part.type);
        if (look > 0 && !items.empty())
            ShowCostume(SlotOf(part.type, true), std::make_shared<CostumeBookInvenSlot>(items[0], false),
                        items[0]->m_bAvailableDyingCostume(), [this, item = items[0]] { ClickBookCostume(*item); });
    }
    // A notice still running from an earlier call would hide the message too soon: started 2
    // seconds ago, it would leave the new message 1 second instead of 3.
    CoroutineManager::Instance()->RemoveCoroutine(this, notice);
    notice = CoroutineManager::Instance()->AddCoroutine(this, ShowMessage());
}

void Item_Dyeing_InfoUI::ShowCostume(const Ref<CommonSlot>& slot, std::shared_ptr<ISlotShowableData> costume,
                                     bool canDye, std::function<void()> choose) {
    slot->SetActive(true);
    slot->Init(std::move(costume), [=, this](Ref<CommonSlot>) {
        // A costume that can't be dyed is masked but keeps its tap handler, which shows a popup
        // instead of choosing.
        if (!canDye) return OrvaneUIManager::YesPopup(CantDyeText);
        choose();
        message->SetActive(false);
    });
    slot->SetMask(!canDye);
}

Routine Item_Dyeing_InfoUI::ShowMessage() {
    message->SetActive(true);
    co_yield YieldInstructionCache::WaitForSeconds(MessageSeconds);
    message->SetActive(false);
}

void Item_Dyeing_InfoUI::Mark(const Ref<CommonSlot>& chosen) {
    // Going over both rows leaves at most one slot marked. Null matches no slot, so it unmarks
    // them all.
    for (const auto* slots : {&wornSlots, &bookSlots})
        for (const auto& slot : *slots) slot->SetSelect(slot == chosen);
}

void Item_Dyeing_InfoUI::Deselect() { Mark(nullptr); }
void Item_Dyeing_InfoUI::SelectCostume(const UserItemData& costume) {
    Mark(SlotOf(costume.m_Data->m_eItemBaseType, false));
}
void Item_Dyeing_InfoUI::SelectBookCostume(const ItemGameData& costume) { Mark(SlotOf(costume.m_eItemBaseType, true)); }

// Dye.

void Item_Dyeing_InfoUI::SetDye(const Item& dyeItem) {
    dyeingMaterialSlot->SetActive(dyeItem != nullptr);
    if (dyeItem) dyeingMaterialSlot->Init(dyeItem);
    m_btnDyeing->SetBlock(!dyeItem);
}

void Item_Dyeing_InfoUI::SetPartsColor(const ItemGameData* dyeItem, ItemBaseType pos, bool isBookCostume) {
    for (const CostumePart& part : CostumePart::All()) {
        // These are copies, so the hero's data stays unchanged, and starting from it each time
        // removes the previous preview. For a look from the book, a dye with 5 in m_nMinValue sets
        // chosen.color to 5 while worn keeps its own colour.
        AppearanceValue worn = part.Worn(OwnData()), chosen = part.Chosen(OwnData());
        if (dyeItem && part.type == pos)
            (isBookCostume ? chosen : worn).color = static_cast<int16_t>(dyeItem->m_nMinValue);
        part.Wear(characterHolder->Wearer(), worn);
        part.Choose(characterHolder->Wearer(), chosen);
    }
}
