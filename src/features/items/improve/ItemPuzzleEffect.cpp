/*
 * Plays the scene in which a socket piece slides into an item, then shows the result. Init stores
 * both items and starts the Appear coroutine, which darkens the screen, moves the two slots
 * together and ends in ShowResult. The back button stays locked from Init until ShowResult has
 * filled in the texts.
 */
#include "features/items/improve/ItemPuzzleEffect.h"

#include "engine/Clock.h"
#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ItemPuzzleEffect);

void ItemPuzzleEffect::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("m_mask", m_mask);
    f("m_itemSlot", m_itemSlot);
    f("m_puzzleSlot", m_puzzleSlot);
    f("m_resultPopup", m_resultPopup);
    f("m_itemHolder", m_itemHolder);
    f("fireworkHolder", fireworkHolder);
    f("m_itemName", m_itemName);
    f("m_beforeOption", m_beforeOption);
    f("m_afterOption", m_afterOption);
    f("speed", speed);
    f("decreaseSpeed", decreaseSpeed);
}

// The slot is passed by reference because SlotIn has to leave a usable slot in it: the next line
// dereferences it, and OnDestroy later releases it.
void ItemPuzzleEffect::Put(Ref<CommonSlot>& slot, Ref<SceneObject> holder, const Item& item) {
    SlotIn(slot, holder).Init(item);
    slot->m_UIView->m_equip->Object().SetActive(false);
}

void ItemPuzzleEffect::Init(Item targetItem, Item puzzle, std::function<void()> afterWork) {
    m_targetItem = std::move(targetItem);
    m_puzzleItem = std::move(puzzle);
    m_callback = std::move(afterWork);
    m_backBtnLock = true;
    Put(slotItem, m_itemSlot, m_targetItem);
    Put(slotPuzzle, m_puzzleSlot, m_puzzleItem);
    for (const auto& part : {m_itemSlot, m_puzzleSlot, m_resultPopup}) part->SetActive(false);
    StartRoutine(Appear());
}

Routine ItemPuzzleEffect::Appear() {
    constexpr float maskStep = 0.05f, slowest = 20, fastest = 10000;
    // Steps of 0.05 every 0.05 seconds make the fade last about one second. The exact value 1 is
    // set after the loop, since adding floats may miss it.
    for (float alpha = maskStep; alpha < 1; alpha += maskStep) {
        m_mask->SetAlpha(alpha);
        co_yield YieldInstructionCache::WaitForSeconds(maskStep);
    }
    m_mask->SetAlpha(1);
    m_itemSlot->SetActive(true);
    m_puzzleSlot->SetActive(true);

    int steps = 0;
    // Each call counts as a step, so the speed falls twice per frame: with speed 1000 and
    // decreaseSpeed 10, the item moves at 1000 and the piece at 990, then at 980 and 970. The
    // lower bound of 20 keeps the slots moving towards each other.
    const auto move = [&](SceneObject& holder, float direction) {
        const Vector3 at = holder.Position();
        const float now =
            std::clamp((speed > 0 ? speed : 1) - decreaseSpeed * static_cast<float>(steps++), slowest, fastest);
        holder.SetPosition({at.x + direction * now * Clock::DeltaTime(), at.y, at.z});
    };
    while (m_itemSlot->Position().x < m_puzzleSlot->Position().x) {
        move(*m_itemSlot, 1);
        move(*m_puzzleSlot, -1);
        co_yield nullptr;
    }
    // The last frame may carry the slots past each other, so the piece is snapped to the item's
    // place, 5 units away in depth.
    m_puzzleSlot->SetPosition(m_itemSlot->Position() + Vector3(0, 0, 5));
    co_yield YieldInstructionCache::WaitForSeconds(1.5f);
    m_itemSlot->SetActive(false);
    m_puzzleSlot->SetActive(false);
    ShowResult();
}

void ItemPuzzleEffect::ShowResult() {
    m_resultPopup->SetActive(true);
    EffectManager::Instance()->CreateUIEffect("UI_FX_UpGrade_Firework", fireworkHolder, false);
    Put(slotResult, m_itemHolder, m_targetItem);
    const ItemGameData* before = m_targetItem->m_PuzzleGroupId() != 0 ? m_targetItem->m_Puzzle : nullptr;
    m_itemName->SetText(m_targetItem->m_Data->m_strName);
    m_beforeOption->SetText(before ? before->m_ItemRandOption->GetOptionString(false) : "");
    m_afterOption->SetText("+ " + m_puzzleItem->m_Data->m_ItemRandOption->GetOptionString(false));
    m_backBtnLock = false;
    // The callback is taken out of the member before it runs, so it can't run twice. It comes
    // last, when the popup is filled and the back button works.
    if (const auto work = std::exchange(m_callback, {})) work();
}

bool ItemPuzzleEffect::OnClickBackBtn() {
    if (!m_backBtnLock) Close();
    return false;
}

void ItemPuzzleEffect::OnDestroy() {
    std::vector<Ref<CommonSlot>> slots{slotItem, slotPuzzle, slotResult};
    // slotResult is still null if the window is destroyed before ShowResult.
    std::erase(slots, nullptr);
    ReleaseSlots(slots);
    OrvaneUIControl::OnDestroy();
}
