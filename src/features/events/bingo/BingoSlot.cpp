#include "features/events/bingo/BingoSlot.h"

#include "features/events/bingo/BingoBoard.h"
#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "game/events/BingoDataManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(BingoSlot);
COMPONENT(BingoLineRewardSlot);

static constexpr float SlotSize = 50;

static void PutInto(Ref<SceneObject> holder, Ref<CommonSlot>& slot, const GiftData& gift,
                    std::function<void()> onTouch) {
    SlotIn(slot, holder)
        .Init(std::optional(gift), CommonSlot::OnSlot([onTouch = std::move(onTouch)](Ref<CommonSlot>) { onTouch(); }));
    slot->FitTo(SlotSize);
    SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
}

// A cell.

void BingoSlot::NameFields(Fields& f) {
    f("itemCountBox", itemCountBox);
    f("itemCount", itemCount);
    f("CompleteBG", CompleteBG);
}

void BingoSlot::Init(const BinggoPanData& cell, std::function<void()> onTouch) {
    data = &cell;
    PutInto(&Object(), bingoSlot, {static_cast<uint8_t>(cell.collect_type), cell.collect_id, 1}, std::move(onTouch));
    Refresh();
}

static int Held(const BinggoPanData& cell) {
    if (cell.collect_type == static_cast<int>(E_GIFT_TYPE::ITEM))
        return OwnData().CharItemInfo.GetUserItemCount(cell.collect_id);
    if (cell.collect_type != static_cast<int>(E_GIFT_TYPE::PET)) return 0;
    const auto& pets = AccountDataManager::Instance()->AccountPet().UserPetList;
    return static_cast<int>(
        std::ranges::count_if(pets, [&](const auto& pet) { return pet->m_nId == cell.collect_id; }));
}

void BingoSlot::Refresh() {
    const int held = Held(*data), need = BingoDataManager::Instance()->Missing(*data);
    const bool isFilled = BingoBoard::IsFilled(data->id - 1);
    itemCountBox->SetSprite(held >= need ? "c_window_58" : held == 0 ? "c_window_45" : "c_window_255");
    itemCount->SetText(Format("{0}/{1}", held, need));
    itemCountBox->Object().SetActive(!isFilled);
    itemCount->Object().SetActive(!isFilled);
    CompleteBG->SetActive(isFilled);
}

void BingoSlot::OnDestroy() { ReleaseSlot(bingoSlot); }

// Reward for a line.

void BingoLineRewardSlot::NameFields(Fields& f) {
    f("completeFG", completeFG);
    f("availableFG", availableFG);
}

void BingoLineRewardSlot::Init(const GiftData& gift, std::function<void()> onTouch) {
    PutInto(&Object(), slot, gift, std::move(onTouch));
}

void BingoLineRewardSlot::Show(State newState, float delay) {
    const bool lightsUp = std::exchange(state, newState) != Available && newState == Available;
    completeFG->SetActive(state == Complete);
    if (state != Available) availableFG->SetActive(false);
    if (lightsUp) CoroutineManager::Instance()->AddCoroutine(this, LightUp(delay));
}

Routine BingoLineRewardSlot::LightUp(float delay) {
    if (delay > 0) co_yield CoroutineManager::Wait(delay);
    if (state != Available) co_return;
    if (!availableEffect)
        availableEffect =
            EffectManager::Instance()->CreateUIEffect(Constants::uiEffectBingoavAilable, availableFG, false);
    availableFG->SetActive(true);
}

void BingoLineRewardSlot::OnDestroy() {
    ReleaseSlot(slot);
    if (const auto effects = EffectManager::Instance(); effects && availableEffect)
        effects->DestroyUIEffect(availableEffect);
}
