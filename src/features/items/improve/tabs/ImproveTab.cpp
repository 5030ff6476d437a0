/*
 * Runs what the improvement pages share: a filtered item list, one request at a time, and the
 * feedback on its outcome. A tap in the list goes to the page's Choose, and ShowList asks Fits and
 * Chosen anew each time, so the list follows the page's selection. Ask locks the item window,
 * sends, and unlocks it before the page reacts. Pages must have made their slots in OnWake before
 * Init runs, because Init calls Reset.
 */
#include "features/items/improve/tabs/ImproveTab.h"

#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/improve/CommonResultPopup.h"
#include "game/Window.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"
#include "user/slots/lists/SlotGrid.h"

void ImproveTab::Init(const OpenRequest& data, bool bInitLocalPos) {
    const auto& common = RequestAs<Window_Item_UIState_Common>(data);
    itemUI = common.itemUI;
    listUI = common.listUI;
    IItemUIState::Init(data, bInitLocalPos);

    const auto request = std::make_shared<Window_Item_Inventory_List>(Offered());
    request->ShowSortingOption = true;
    request->emptyListNotiText = cText::GetText(EmptyListText());
    request->ClickItem = [this](const auto& slot) {
        const auto owned = std::dynamic_pointer_cast<UserItemSlot>(slot);
        // The second half of a double tap is dropped, since it could undo the choice that the
        // first one made.
        if (owned && !IsLocked() && !DoubleTap::IsSecondHalf()) Choose(owned->ItemData);
    };
    request->ChangeFilter = [this](SortType sort) {
        listUI->SelectFilter(sort);
        ShowList(false);
    };
    listUI->Init(request, false);
    // Comes before ShowList, because Fits depends on what is selected.
    Reset();
    ShowList(false);

    const Item chosenBefore = itemUI->InventoryUI()->SelectedItem();
    // Pages for equipment start with the item that is selected in the bag. Costumes must be chosen on their page.
    if (Offered() != TabType::EQUIP || !chosenBefore || !Fits(*chosenBefore)) return;
    // chosenBefore holds its own share of the item, so clearing the bag's selection doesn't lose
    // it.
    itemUI->InventoryUI()->DeselectSlot();
    Choose(chosenBefore);
}

void ImproveTab::HideUI() {
    IItemUIState::HideUI();
    Reset();
}

void ImproveTab::ShowList(bool saveScrollPos) {
    listUI->ShowOwned(saveScrollPos, [this](const UserItemData& item) { return Fits(item); });
    for (const Item& item : Chosen()) listUI->SelectSlot(item, true);
}

void ImproveTab::Ask(const Protocol* command, const Record& payload, std::function<void(const Record&)> toAccount,
                     std::function<void(const RequestGuard::Answer&)> toWindow) {
    // The lock belongs to the window and is shared by its pages, while guard belongs to this page;
    // either one stops a second request.
    if (IsLocked() || !guard.IsOpen()) return;
    itemUI->isItemUILocked = true;
    guard.Ask(command, payload, std::move(toAccount), [this, toWindow](const RequestGuard::Answer& answer) {
        // Unlocked even if the page was left, as the window would otherwise stay locked; only
        // toWindow needs the page on screen.
        if (itemUI) itemUI->isItemUILocked = false;
        if (Object().ActiveInScene()) toWindow(answer);
    });
}

bool ImproveTab::CanPay(int price) { return HasEnough(PayType::ELLY, price); }

void ImproveTab::Notice(int text) { TellBriefly(text); }

void ImproveTab::ShowOutcome(E_COMMON_RESULT_TYPE type, const Item& before, const Item& after, bool isSuccess,
                             bool isProtected) {
    using enum E_SOUND_PLAY_CONDITION;
    PlaySound(isSuccess ? UI_ENCHANT_SUCCESS : UI_ENCHANT_FAILURE);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_COMMONRESULT,
                                   std::make_shared<Game_Popup_CommonResult>(
                                       type, CommonSlotData(before), CommonSlotData(after), isSuccess, isProtected));
}

void ImproveTab::PlaySound(E_SOUND_PLAY_CONDITION sound) { SoundManager::Instance()->PlayUISE(sound); }

static bool IsIdle() {
    const auto player = OwnCharacter();
    const auto field = BattleFieldUI::Instance();
    // Auto mode counts as busy even while the hero stands still.
    if (field && field->autoButtonUI && field->autoButtonUI->IsAutoMode()) return false;
    return player && !player->characterState->isDying && player->characterState->movementState == MovementStates::Idle;
}

/// Waits for a frame, since the server's reply may have made the hero move.
static Routine MotionRoutine(bool isSuccess, std::function<void()> after) {
    co_yield nullptr;
    // Checked again, since a frame has passed since PlayMotion; a hero who is busy by now skips
    // the motion, but `after` still runs.
    if (IsIdle()) {
        const auto player = OwnCharacter();
        player->playerAnimation->EnchantResultAnimation(isSuccess, true, 0, {});
        // an attack may interrupt the motion
        while (player && player->playerAnimation->isPlayingMotion) co_yield nullptr;
    }
    if (after) after();
}

// `after` runs before this returns if the hero is busy, otherwise at least a frame later, when the
// page may already have been left.
void ImproveTab::PlayMotion(bool isSuccess, std::function<void()> after) {
    if (IsIdle())
        CoroutineManager::Instance()->AddCoroutine(CoroutineManager::Instance(), MotionRoutine(isSuccess, after));
    else if (after) after();
}

void ImproveTab::ShowInHand(const Item& item) {
    // No item counts as one in the bag, which leaves the hero's figure alone.
    const ITEM_POS place = item ? item->m_eItemEquipPos : ITEM_POS::INVEN;
    if (place == ITEM_POS::WEAPON || place == ITEM_POS::SHIELD) OwnData().SetEquipment(item);
}

Ref<CommonSlot> ImproveTab::AddSlot(Ref<SceneObject> parent) {
    const auto slot = Instantiate(CommonSlotTemplate(), parent);
    slot->Object().SetLocalPosition({});
    slot->Init_TempSlot();
    return slot;
}
