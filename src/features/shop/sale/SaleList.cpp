/*
 * Shows sellable goods in a grid and keeps track of which ones the player has marked. A tap goes
 * to Touch, which unmarks a marked slot or leads to Mark, with a question in between if
 * DoubtByGrade has a concern. Listeners follow the selection through OnChange, which Fill raises
 * as well because it clears the marks.
 */
#include "features/shop/sale/SaleList.h"

#include "features/detail/CommonDetail.h"
#include "features/shop/sale/SaleTexts.h"
#include "game/Window.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/items/UserItemData.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/lists/SlotGrid.h"

void SaleList::Fill(Kit2dUIScrollableArea& area, const std::vector<Goods>& goods, Vector2 cell) {
    // Marks refer to slots of the old grid, so they must not survive the refill.
    marked.clear();
    const auto touched = Bound(this, [this](Slot slot) { Touch(slot); });
    RefillSlotGrid(area, slots, static_cast<int>(goods.size()), cell, [&](int index) {
        const Slot slot = TakeCommonSlot();
        slot->Init(goods[static_cast<size_t>(index)], touched);
        if (slot->m_Data_Item) slot->SetArrow(UserItemSlot::AgainstWorn(*slot->m_Data_Item));
        // Slots come from a pool and could still show an earlier selection.
        slot->SetSelect(false);
        return slot;
    });
    OnChange();
}

void SaleList::Release() { ReleaseSlots(slots); }

static SaleList::Goods GoodsIn(const Ref<CommonSlot>& slot) {
    // A slot holds either an item or a pet; the item pointer decides which one is returned.
    return slot->m_Data_Item ? SaleList::Goods(slot->m_Data_Item) : SaleList::Goods(slot->m_Data_Pet);
}

std::vector<SaleList::Goods> SaleList::GoodsOf(const std::vector<Slot>& slots) {
    std::vector<Goods> goods;
    for (const Slot& slot : slots) goods.push_back(GoodsIn(slot));
    return goods;
}

/// Returns the text of a warning if the player might want to keep the item or pet; 0 if no warning is needed.
static int DoubtByGrade(const CommonSlot& slot) {
    constexpr int finePetGrade = 4;
    if (const auto& item = slot.m_Data_Item)
        return item->m_Data->m_eItemGradeType >= ItemGradeType::A ? SaleTexts::FineItem
               : item->m_Puzzle                                   ? SaleTexts::HasPuzzle
                                                                  : 0;
    const UserPetData& pet = *slot.m_Data_Pet;
    // Grade comes first here too, so a grade 4 pet with m_nItemId 7 yields FinePet, and a grade 3
    // one ArmedPet.
    return pet.m_PetData()->m_nGrade >= finePetGrade ? SaleTexts::FinePet
           : pet.m_nItemId >= 1                      ? SaleTexts::ArmedPet
                                                     : 0;
}

void SaleList::Touch(Slot slot) {
    // Without this, the second tap of a double tap would undo the mark that the first one set.
    if (DoubleTap::IsSecondHalf()) return;
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2);
    if (slot->m_Data_Pet && CommonUtil::IsBusyInHouse(*slot->m_Data_Pet))
        return OrvaneUIManager::YesPopup(RefusalTexts::PetInHouse);
    // A nonzero count means that the slot was marked, so this tap unmarks it, without a question.
    if (std::erase(marked, slot) > 0) {
        slot->SetSelect(false);
        CommonDetail::Instance()->Hide();
        return OnChange();
    }
    // Keeps the goods instead of the slot, since the slot may show something else by the time the
    // player answers.
    const auto mark = Bound(this, [this, goods = GoodsIn(slot)] { Mark(goods); });
    if (const int doubt = DoubtByGrade(*slot)) OrvaneUIManager::YesNoPopup(cText::GetText(doubt), mark);
    else mark();
}

/// The list may have been rebuilt before the player confirmed.
void SaleList::Mark(const Goods& goods) {
    const auto found = std::ranges::find(slots, goods, GoodsIn);
    // Goods that are no longer listed, or that were marked in the meantime, are ignored, so marked
    // holds no duplicates.
    if (found == slots.end() || std::ranges::count(marked, *found)) return;
    const Slot slot = *found;
    marked.push_back(slot);
    slot->SetSelect(true);
    OnMark(slot);
    OnChange();
}
