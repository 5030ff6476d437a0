/*
 * Lets the player choose pets and start an upgrade that costs gold and materials, while subclasses
 * decide which pets may help and what is sent. SetCost turns a cost into concrete item stacks.
 * Lack then checks pet grades, materials and gold, both for the button's look and for the click.
 * Since these checks read the cost, the chosen stacks and selectedPetList, a change to any of them
 * has to be followed by RefreshSelectedPetList. OnWake must run before SetCost and SetContent,
 * because it creates the slots that they fill.
 */
#include "features/housing/windows/HousingUpgradeWindow.h"

#include "features/housing/windows/HousingPets.h"
#include "features/housing/windows/HousingSlots.h"
#include "game/Window.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/helpers/CustomArea.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "user/account/Balance.h"
#include "user/house/HousingTexts.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/UserPetSlot.h"
#include "user/slots/lists/SlotListUI.h"

static constexpr int GradesText = 262695, GradesMissingText = 261567, TimeText = 972651;
static constexpr int PetsLackText = 240103, MaterialsLackText = 240104;

void HousingUpgradeWindow::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("invenView", invenView);
    f("slotPos", slotPos);
    f("itemName", itemName);
    f("requiredTime", requiredTime);
    f("requiredGrade", requiredGrade);
    f("petBar", petBar);
    f("materialPlaces", materialPlaces);
    f("petPlaces", petPlaces);
    f("petsFulfilled", petsFulfilled);
    f("materialsFulfilled", materialsFulfilled);
    f("upgradeButton", upgradeButton);
    f("gridLayoutHighlight", gridLayoutHighlight);
    f("furnitureHighlight", furnitureHighlight);
    f("possessedItemListHighlight", possessedItemListHighlight);
    f("requiredPetListHighlight", requiredPetListHighlight);
    f("upgradeButtonHighlight", upgradeButtonHighlight);
    f.Action("ExplainGrades", &HousingUpgradeWindow::ShowRemainGradeCount);
}

void HousingUpgradeWindow::OnWake() {
    profileSlot = SlotAt(slotPos);
    // Slots are added in the order of their places, so one index finds both the place and its
    // slot.
    for (const auto& place : materialPlaces) materialSlots.push_back(SlotAt(place));
    for (const auto& place : petPlaces) petSlots.push_back(SlotAt(place));

    wholeUserPetDataList = AllPetsOfAccount();
    // Dropping pets without table data here lets SelectedGrades read the grade of a pet picked
    // from this list without a check.
    std::erase_if(wholeUserPetDataList, [](const Pet& pet) {
        return !pet->m_PetData() || !pet->m_PetData()->Can(ContentLockFlag::MyRoomUpgradable);
    });
    // Free pets come first, then those used for housing, then equipped ones. A pet that is both
    // counts as equipped, and the stable sort keeps the account's order within each group.
    std::ranges::stable_sort(wholeUserPetDataList, {}, [](const Pet& pet) {
        return pet->IsEquipped() ? 2 : pet->IsUsedForHousing() ? 1 : 0;
    });
    invenView->SetActiveCloseButton(false);
    invenView->SetTabViews(PetTabNames());
    invenView->onChangeTab = [this](int index) {
        tab = index;
        invenView->SetTab(tab);
        ShowPets();
    };
    invenView->onClickSlot = [this](const CommonSlot::Showable& slot) { OnClickPet(slot); };
    upgradeButton->Init(this, &HousingUpgradeWindow::OnClickUpgradeButton);
    // A change in gold or in the bag makes the chosen stacks outdated, so the same cost is worked
    // out again from what the player holds now.
    Follow(
        this, [] { return std::pair(OwnData().Gold(), OwnBagState()); }, [this] { SetCost(Cost(cost)); });
    ShowPets();
}

void HousingUpgradeWindow::SetContent(CommonSlot::Showable data, const std::string& name) {
    profileSlot->Init(std::move(data));
    itemName->SetText(name);
}

// Cost.

void HousingUpgradeWindow::SetCost(const Cost& newCost) {
    cost = newCost;
    possessingItemDataList.clear();
    // Items and counts are read in pairs, so surplus entries in the longer list are ignored.
    for (size_t i = 0; i < std::min(cost.items.size(), cost.counts.size()); i++) {
        const ItemGameData* item = ItemDataManager::Instance()->GetItemData(cost.items[i]);
        if (!item) continue;
        Material& material = possessingItemDataList.emplace_back(item);
        material.requiredCount = cost.counts[i];
        std::vector<std::shared_ptr<UserItemData>> stacks;
        for (const auto& stack : OwnData().CharItemInfo.UserItemList())
            if (stack->m_nItemId() == cost.items[i]) stacks.push_back(stack);
        // Small stacks are used up first. If 10 pieces are needed and the stacks hold 20, 3 and 5,
        // the order is 3, 5, 20; all three are taken, because 3 + 5 is only 8, and possessingCount
        // becomes 28. It is therefore not the total the player owns, as counting stops once there
        // is enough.
        std::ranges::stable_sort(stacks, {}, &UserItemData::Pieces);
        for (const auto& stack : stacks) {
            if (material.possessingCount >= material.requiredCount) break;
            material.dCharItemList.push_back(stack);
            material.possessingCount += stack->Pieces();
        }
    }
    // Hours are not wrapped into days: 3725 seconds give 1, 2 and 5, and 90000 seconds give 25, 0
    // and 0.
    requiredTime->SetText(
        Format(cText::GetText(TimeText), cost.seconds / 3600, cost.seconds / 60 % 60, cost.seconds % 60));
    upgradeButton->SetPrice(PayType::ELLY, cost.gold);
    ShowMaterials();
    // This comes last because it asks Lack, which needs the new cost and the new stacks.
    RefreshSelectedPetList();
}

void HousingUpgradeWindow::ShowMaterials() {
    // Without materials the mark stays hidden, whereas Lack finds nothing missing in an empty
    // list.
    bool enough = !possessingItemDataList.empty();
    for (size_t i = 0; i < materialPlaces.size(); i++) {
        materialPlaces[i]->SetActive(i < possessingItemDataList.size());
        if (i >= possessingItemDataList.size()) continue;
        const Material& material = possessingItemDataList[i];
        // The cap keeps the label from exceeding the need: 28 pieces for a need of 10 read 10/10,
        // and 8 pieces read 8/10. It also makes equality the test for having enough.
        const int held = std::min(material.possessingCount, material.requiredCount);
        enough &= held == material.requiredCount;
        // The callback keeps the item's id and not the Material, because SetCost rebuilds that
        // list.
        materialSlots[i]->Init(
            material.itemData,
            CommonSlot::OnSlot(Bound(this, [this, id = material.itemData->m_nId](Ref<CommonSlot> slot) {
                DescribedUI::Instance()->ShowDescribed(GiftData(E_GIFT_TYPE::ITEM, id, 1),
                                                       slot->Object().Position() + Vector3{0, 0, -1}, true);
                // The old slot is deselected first, so that tapping the same material twice leaves
                // it selected.
                if (curSelectedSlot) curSelectedSlot->SetSelect(false);
                curSelectedSlot = slot;
                slot->SetSelect(true);
            })));
        const auto count = materialPlaces[i]->Find("Count");
        count->Get<Kit2dSprite>()->SetSprite(held == material.requiredCount ? "c_window_58" : "c_window_45");
        count->Find("Text")->Get<CustomTextMesh>()->SetText(Format("{0}/{1}", held, material.requiredCount));
    }
    materialsFulfilled->SetActive(enough);
}

void HousingUpgradeWindow::OnFrame() {
    // The exchange empties curSelectedSlot, so the highlight is removed once per tooltip and later
    // calls do nothing.
    if (curSelectedSlot && !DescribedUI::Instance()->IsOn()) std::exchange(curSelectedSlot, nullptr)->SetSelect(false);
}

// Reports only the first shortage, in the order pets, materials, gold. A player who lacks both
// grades and gold is told about the pets first.
int HousingUpgradeWindow::Lack() const {
    if (SelectedGrades() < cost.petGrades) return PetsLackText;
    if (std::ranges::any_of(possessingItemDataList,
                            [](const Material& each) { return each.possessingCount < each.requiredCount; }))
        return MaterialsLackText;
    return OwnData().Gold() < cost.gold ? HousingTexts::TooLittleGold : 0;
}

// Pets.

void HousingUpgradeWindow::ShowPets() {
    // The tab lists at most this many pets, the default slots plus the account's own
    // pet_inven_count. Further pets are left out.
    const int room = BasisType::PET_INVEN_DEFAULT_SLOT->GetInt() + AccountDataManager::Instance()->pet_inven_count;
    std::vector<CommonSlot::Showable> slots;
    for (const Pet& pet : PetsUnderTab(wholeUserPetDataList, tab)) {
        if (std::ssize(slots) == room) break;
        slots.push_back(std::make_shared<UserPetSlot>(pet));
        // The marks are taken from selectedPetList each time, so a selection survives a change of
        // tab.
        slots.back()->IsSelected = std::ranges::count(selectedPetList, pet) > 0;
    }
    invenView->SetShowingSlots(slots, room, true);
}

void HousingUpgradeWindow::OnClickPet(const CommonSlot::Showable& slot) {
    const auto shown = std::dynamic_pointer_cast<UserPetSlot>(slot);
    // MayHelp has to be asked last: it may show a message, which must not happen for a tap that is
    // ignored anyway. A closed guard also keeps the selection as it is.
    if (!shown || DoubleTap::IsSecondHalf() || !guard.IsOpen() || !MayHelp(shown->PetData())) return;
    // A tap on a selected pet removes it; if nothing was erased, the pet is new and gets added.
    if (std::erase(selectedPetList, shown->PetData()) == 0) {
        // MakesRoom must take a pet out of selectedPetList itself before it returns true, or the
        // list would grow beyond MostPets.
        if (selectedPetList.size() == MostPets && !MakesRoom()) return;
        selectedPetList.push_back(shown->PetData());
    }
    ShowPets();
    RefreshSelectedPetList();
}

int HousingUpgradeWindow::SelectedGrades() const {
    int grades = 0;
    for (const Pet& pet : selectedPetList) grades += pet->m_PetData()->m_nGrade;
    return grades;
}

void HousingUpgradeWindow::RefreshSelectedPetList() {
    for (size_t i = 0; i < petSlots.size(); i++) {
        if (i < selectedPetList.size()) petSlots[i]->Init(selectedPetList[i]);
        else petSlots[i]->Init_TempSlot();
    }
    const int grades = SelectedGrades();
    requiredGrade->SetText(
        FilledText(GradesText, {{ReplacingValueType::COUNT, grades}, {ReplacingValueType::MAX_COUNT, cost.petGrades}}));
    // The bar moves in whole percents: 5 of 12 grades give 500 / 12 = 41, so 0.41. Surplus grades
    // stop at 1, and a cost without grades shows a full bar instead of dividing by zero.
    petBar->SetValue(cost.petGrades > 0 ? static_cast<float>(std::min(grades * 100 / cost.petGrades, 100)) * 0.01f : 1);
    petsFulfilled->SetActive(grades >= cost.petGrades);
    upgradeButton->SetBlockDisplay(Lack() != 0);
}

void HousingUpgradeWindow::ShowRemainGradeCount() {
    // With 12 grades needed and 9 selected, the tooltip says 3. Nothing is shown once the need is
    // met.
    const int missing = cost.petGrades - SelectedGrades();
    if (missing <= 0) return;
    SimpleDescribedUI::Instance()->Show(Format(cText::GetText(GradesMissingText), missing),
                                        requiredGrade->Object().Position() + Vector3{0, 0, -1},
                                        SimpleDescribedUI::ShowingAnchor::MiddleCenter, true);
}

std::vector<int64_t> HousingUpgradeWindow::SerialsOf(const std::vector<Pet>& pets) {
    std::vector<int64_t> serials;
    for (const Pet& pet : pets) serials.push_back(pet->m_nSeq);
    return serials;
}

// Request.

void HousingUpgradeWindow::OnClickUpgradeButton() {
    if (!guard.IsOpen()) return;
    if (const int text = Lack()) return OrvaneUIManager::YesPopup(text);
    // Only the numbers of the stacks are sent, without the amounts to take from each.
    std::vector<int64_t> stacks;
    for (const Material& material : possessingItemDataList)
        for (const auto& stack : material.dCharItemList) stacks.push_back(stack->m_nNo);
    Send(Keys({{"2", stacks}, {"3", SerialsOf(selectedPetList)}}));
}

std::function<void()> HousingUpgradeWindow::Payment() const {
    // Gold and materials are copied, so a later SetCost can't change what is deducted. The shared
    // pointers also keep the stacks alive until the callback has run.
    return [gold = cost.gold, materials = possessingItemDataList] {
        UserCharacterData& own = OwnData();
        DeductPrice(PayType::ELLY, gold);
        for (const Material& material : materials) {
            int left = material.requiredCount;
            for (const auto& stack : material.dCharItemList) {
                // Takes from the stacks in their sorted order. For a need of 10, stacks of 3, 5
                // and 20 give 3, 5 and 2, which leaves 18 in the last one.
                const auto taken = static_cast<int16_t>(std::min<int>(left, stack->Pieces()));
                if (taken <= 0) break;
                own.CharItemInfo.RemoveUserItemData(stack, taken);
                left -= taken;
            }
        }
    };
}
