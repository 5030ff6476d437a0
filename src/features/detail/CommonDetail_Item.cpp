/*
 * Decides for an item which of four usage buttons lead somewhere and gives those a callback; the
 * others get none and look disabled. Show must run again for another item, because the callbacks
 * keep the item and the crafted list of the last call. Two of the callbacks open popups that
 * belong to this row: a list inside the panel and a separate crafting window. HidePopups closes
 * both, and the list can also be closed by its own button or the back key.
 */
#include "features/detail/CommonDetail_Item.h"

#include "features/detail/ItemUsages.h"
#include "game/Window.h"
#include "game/events/BingoDataManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/requests/Window_Make_Detail.h"

COMPONENT(CommonDetail_Item);
COMPONENT(UsageButton);

void UsageButton::NameFields(Fields& f) {
    f("button", button);
    f("enabledImage", enabledImage);
    f("disabledImage", disabledImage);
}

void UsageButton::OnWake() {
    button->OnClick.Add(this, [this] {
        // Calls a copy, so that a callback which leads to Init and replaces clickCallBack doesn't
        // destroy the function that is still running.
        if (const auto call = clickCallBack) call();
    });
}

void UsageButton::Init(std::function<void()> onClick) {
    clickCallBack = std::move(onClick);
    // Exactly one of the two images is active, and both tests read the member, since onClick has
    // been moved from by now.
    enabledImage->SetActive(clickCallBack != nullptr);
    disabledImage->SetActive(!clickCallBack);
}

void CommonDetail_Item::NameFields(Fields& f) {
    f("materialButton", materialButton);
    f("craftingButton", craftingButton);
    f("bingoButton", bingoButton);
    f("monsterBookButton", monsterBookButton);
    f("craftableItemListPopup", craftableItemListPopup);
    f("craftableItems", craftableItems);
    f("closeListButton", closeListButton);
}

void CommonDetail_Item::OnWake() {
    closeListButton->OnClick.Add(this, &CommonDetail_Item::HideList);
    BackKeyCloses::AddTo(*craftableItemListPopup, Bound(this, [this] { HideList(); }));
}

static void OpenBingo() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BINGO); }

static void OpenMonsterBook(const ItemGameData* item) {
    // Nothing opens while GetOpenContents returns false for the monster book.
    if (!TutorialManager::Instance()->GetOpenContents(eGuideTutorial::MonsterBook, true)) return;
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_MONSTER_BOOK);
    request->Put("Item", item);
    OrvaneUIManager::OpenUIControl(request);
}

void CommonDetail_Item::Show(const ItemGameData* item) {
    const auto enable = [](UsageButton& button, bool leadsSomewhere, std::function<void()> onClick) {
        // nullptr turns into an empty function here, which Init takes as the sign to disable the
        // button.
        button.Init(leadsSomewhere ? std::move(onClick) : nullptr);
    };
    const std::vector<GiftData> made = ItemsCraftedFrom(item->m_nId);
    // A recipe list that is not empty means that the item itself can be crafted; this is the
    // opposite direction of the list above, which holds what is made from it.
    const bool isMade = !MakeDataManager::Instance()->GetMakeDataListToCraft(item->m_nId).empty();
    // The lambda copies the list, because it runs long after this local variable is gone. The item
    // is captured only as a pointer, so it must live as long as the buttons can be tapped.
    enable(*materialButton, !made.empty(), [=, this] { ShowItemsCraftedFromThisItem(made); });
    enable(*craftingButton, isMade, [=, this] { ShowMaterialsOfThisItem(item); });
    enable(*bingoButton, BingoDataManager::Instance()->IsBingoItem(item->m_nId), OpenBingo);
    enable(*monsterBookButton, MonsterBookDataManager::Instance()->UsedForMonsterBook(item->m_nId),
           [=] { OpenMonsterBook(item); });
}

// Opens the popup in the middle of the screen, wherever the panel is.
void CommonDetail_Item::ShowItemsCraftedFromThisItem(const std::vector<GiftData>& made) {
    const Vector3 middle = OrvaneUIManager::Instance()->uiCamera->Object().Position();
    // The popup keeps its own z, so its depth relative to the rest of the screen doesn't change.
    craftableItemListPopup->SetPosition({middle.x, middle.y, craftableItemListPopup->Position().z});
    craftableItemListPopup->SetActive(true);
    craftableItems->Show(made);
}

void CommonDetail_Item::ShowMaterialsOfThisItem(const ItemGameData* item) {
    makeDetailListPopup = Window_Make_Detail::Open(item);
}

void CommonDetail_Item::HideList() {
    craftableItems->Clear();
    craftableItemListPopup->SetActive(false);
}

void CommonDetail_Item::HidePopups() {
    HideList();
    // The field is emptied before the popup is closed, so a second call finds null and does
    // nothing. The popup may also have been destroyed in some other way while the field still
    // refers to it, hence the second test.
    if (const auto popup = std::exchange(makeDetailListPopup, nullptr); popup && !popup->isDestroyed())
        popup->ClosePanel();
}
