#include "features/detail/CommonDetail.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/tutorial/scripts/main/Rows.h"
#include "game/menu/BFMenuUI.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

using namespace TutorialRows;
using W = UIControlType;

Button TutorialRows::DetailButton() { return CommonDetail::Instance()->GetButtonHandle(0).UIItem; }

void MainTutorialStepController::OpenBag() {
    if (HasShortcuts()) return AddStep(HudButton(TutorialTag::ItemInventory), {.then = W::WINDOW_ITEM, .dir = 2});
    AddStep(HudButton(TutorialTag::MenuButton), {.then = W::BFMenuUI, .dir = 2});
    AddStep(InWindow(TutorialTag::ItemInventory));
    RemoveUI();
    AddDelay(W::WINDOW_ITEM, true);
}

static Ref<Item_Inventory_ListUI> ItemListOf(const Window& bag) { return As<ItemUI>(bag)->ListUI(); }
static bool HasItems(const Window& bag) { return ItemListOf(bag)->NowShowingItemCount > 0; }
static auto SlotOfItem(int itemId) {
    return [itemId](const Window& bag) { return TouchOf(ItemListOf(bag)->GetSlot(itemId)); };
}
static int BaseWeapon() {
    return JobBaseDataManager::Instance()->GetJobBaseData(OwnData().Job(), OwnData().Gender)->base_weapon;
}

void MainTutorialStepController::ItemEquip() {
    TalkIsOver();
    if (OwnData().primaryWeaponItem) return SetQuestFinished();
    AddTracking();
    AddMsg(166013, 1);
    OpenBag();
    RemoveMsg();
    AddMsg(166014);
    AddStep(SlotOfItem(BaseWeapon()), {.when = HasItems, .dir = 1});
    AddMsg(166015);
    AddDelay([] { return bool(DetailButton()); });
    AddStep(DetailButton);
    SetQuestFinished();
    AddMsg(166016);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
}

void MainTutorialStepController::ItemEnchant() {
    const int material = BasisType::TUTORIAL_WEAPON_INCHANT_ID->GetInt();
    TalkIsOver();
    if (!OwnData().CharItemInfo.GetUserItem(material)) {
        SetQuestFinished();
        return TutoNextStep();
    }
    AddTracking();
    AddMsg(166013, 1);
    OpenBag();
    RemoveMsg();
    AddMsg(166030);
    AddStep(InWindow(TutorialTag::TabButton));
    AddMsg(166031);
    AddStep(SlotOfItem(BaseWeapon()), {.when = HasItems, .dir = 1});
    AddMsg(166032);
    AddStep(SlotOfItem(material), {.when = HasItems, .dir = 1});
    AddMsg(166033);
    AddStep(InWindow(TutorialTag::EnchantButton));
    RemoveMsg();
    AddDelay(W::GAME_POPUP_COMMONRESULT, true);
    TutoNextStep();
    SetQuestFinished();
    AddStep(InWindow(TutorialTag::CloseButton), {.staysBright = true});
    RemoveUI();
    AddMsg(166016);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
    RemoveMsg();
}
