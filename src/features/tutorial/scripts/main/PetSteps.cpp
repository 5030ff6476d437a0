#include "features/gacha/shops/FourthGachaShopUI.h"
#include "features/gacha/shops/GachaMenuShop.h"
#include "features/gacha/shops/ThirdGachaShopUI.h"
#include "features/pet/window/PetInfoSlot.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "features/pet/window/Pet_Inventory_InfoUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "features/tutorial/scripts/main/Rows.h"
#include "game/menu/BFMenuUI.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/requests/GachaShopService.h"
#include "user/slots/CommonSlot.h"

using namespace TutorialRows;
using W = UIControlType;
using Pet = std::shared_ptr<UserPetData>;

// The gacha draw. Nothing is bought: the server gives the pet when the step is saved, and the shop only shows it.

static constexpr int PaidPet = 4005, FirstPet = 1; // ids in the cash shop
static constexpr int FreeDrawText = 269875;

static void ShowFree(const Window& shop, int product) {
    for (const auto& card : As<GachaMenuShop>(shop)->Product_List())
        if (card->Data().id == product) card->GachaButton->SetText("0");
}
static Button FreeDrawOf(const Window& shop) {
    const auto button = As<ThirdGachaShopUI>(shop)->GetTutorialGachaButtonObj();
    button->productCountText->SetText(cText::GetText(FreeDrawText));
    button->pricePannelRoot->SetActive(true);
    button->tokenSprite->Object().SetActive(false);
    button->priceText->SetText("0");
    return button->uiItem;
}
static Button DrawButtonOf(const Window& shop) {
    for (const auto& card : As<GachaMenuShop>(shop)->Product_List())
        if (card->Data().id == FirstPet) return TouchOf(card->GachaButton);
    return nullptr;
}

void MainTutorialStepController::PetDraw() {
    const UIControlType* shop = GachaShopService::GetCurrentGachaShopUIType();
    TalkIsOver();
    AddTracking();
    AddMsg(166019, 1);
    if (HasShortcuts()) {
        AddStep(HudButton(TutorialTag::ShopMenu), {.then = W::MENU_POPUP_UI, .dir = 2});
    } else {
        AddStep(HudButton(TutorialTag::MenuButton), {.then = W::BFMenuUI, .dir = 2});
        AddStep([](const Window& menu) { return As<BFMenuUI>(menu)->GetTutoContainerButton(MenuItemType::GachaShop); },
                {.dir = 2});
    }
    AddStep(InWindow(TutorialTag::Gacha));
    RemoveUI();
    AddDelay(shop, true);
    AddMsg(166053);

    const bool hasMenu = shop == W::WINDOW_GACHA_SHOP || shop == W::WINDOW_RENEWAL_GACHA_SHOP;
    const int freeCard = shop == W::WINDOW_RENEWAL_GACHA_SHOP ? PaidPet : FirstPet;
    if (hasMenu) {
        AddStep(InWindow(TutorialTag::TabButton));
        AddStep([freeCard](const Window& window) { ShowFree(window, freeCard); });
    } else if (shop == W::THIRD_GACHASHOP) {
        AddStep([](const Window& window) { As<ThirdGachaShopUI>(window)->ShowTutorialDummy(); });
    } else {
        AddStep([](const Window& window) { As<FourthGachaShopUI>(window)->ShowTutorialDummy(); });
    }
    AddMsg(166020);
    if (hasMenu) AddFakeStep(DrawButtonOf);
    else if (shop == W::THIRD_GACHASHOP) AddFakeStep(FreeDrawOf);
    else AddFakeStep([](const Window& window) { return As<FourthGachaShopUI>(window)->GetTutorialGachaButton(); });
    RemoveMsg();
    TutoNextStep([this](const Window& window) {
        Overlay()->ActivateMask(false); // so that the player can tap the animation
        As<GachaShopWindow>(window)->RequestTutorial({Tutorial()->tutoPetID}, [done = ThisStepDone()] {
            Overlay()->ActivateMask(true);
            done();
        });
    });
    SetQuestFinished();
    AddMsg(166021);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    // goes back from the draws to the menu, then closes it
    if (hasMenu) AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
}

// Pet window.

void MainTutorialStepController::OpenPets() {
    if (HasShortcuts()) return AddStep(HudButton(TutorialTag::PetInventory), {.then = W::WINDOW_PET, .dir = 2});
    AddStep(HudButton(TutorialTag::MenuButton), {.then = W::BFMenuUI, .dir = 2});
    AddStep(InWindow(TutorialTag::PetInventory));
    RemoveUI();
    AddDelay(W::WINDOW_PET, true);
}

static Ref<Pet_Inventory_ListUI> PetListOf(const Window& pets) { return As<PetUI>(pets)->ListUI(); }
static bool HasPets(const Window& pets) { return !PetListOf(pets)->Shown().empty(); }

/// The slot of the first pet that fits, preferably the pet from the tutorial.
static auto SlotOfPet(bool (*fits)(const UserPetData&)) {
    return [fits](const Window& pets) -> Button {
        const auto& shown = PetListOf(pets)->Shown();
        auto found = std::ranges::find_if(
            shown, [](const Pet& each) { return each->m_PetData()->m_nId == Tutorial()->tutoPetID; });
        if (found == shown.end()) found = std::ranges::find_if(shown, [fits](const Pet& each) { return fits(*each); });
        return found == shown.end() ? nullptr : TouchOf(PetListOf(pets)->GetItem(*found));
    };
}

static Button WaitingPlace(const Window& pets) {
    for (const auto& place : As<PetUI>(pets)->InventoryUI()->infoUI->petInfoSlot)
        if (place->IsPointedAt()) return TouchOf(place);
    return nullptr;
}

void MainTutorialStepController::PetEquip() {
    TalkIsOver();
    const auto& worn = AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList();
    if (std::ranges::any_of(worn, [](const Pet& each) { return each && each->IsEquipped(); }))
        return SetQuestFinished();
    AddTracking();
    AddMsg(166051, 1);
    OpenPets();
    AddStep(SlotOfPet([](const UserPetData& pet) { return !pet.IsEquipped(); }), {.when = HasPets, .dir = 1});
    AddMsg(166044);
    AddDelay([] { return bool(DetailButton()); });
    AddStep(DetailButton);
    AddMsg(166045);
    AddStep(WaitingPlace, {.dir = 9});
    SetQuestFinished();
    AddMsg(166016);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
}

void MainTutorialStepController::PetEnchant() {
    TalkIsOver();
    const auto isMaterial = [](const Pet& pet) {
        return pet->m_PetData()->m_nId == BasisType::TUTORIAL_PET_INCHANT_ID->GetInt();
    };
    const bool isOwned = std::ranges::any_of(AccountDataManager::Instance()->AccountPet().UserPetList, isMaterial);
    if (!isOwned && !std::exchange(hasWaitedForPets, true)) { // after a join, the pets may not have been loaded yet
        AddPause(3);
        return AddStep([this] { Play(eTutorialStep::PetEnchant); });
    }
    hasWaitedForPets = false;
    if (!isOwned) {
        SetQuestFinished();
        return TutoNextStep();
    }
    AddTracking();
    AddMsg(166051, 1);
    OpenPets();
    RemoveMsg();
    AddMsg(166034);
    AddStep(InWindow(TutorialTag::TabButton));
    AddMsg(166035);
    AddStep(SlotOfPet([](const UserPetData& pet) { return pet.m_nLevel() < pet.m_PetData()->m_nMaxLevel; }),
            {.when = HasPets, .dir = 1});
    AddMsg(166036);
    AddStep(
        [isMaterial](const Window& pets) -> Button {
            const auto& shown = PetListOf(pets)->Shown();
            const auto found = std::ranges::find_if(shown, isMaterial);
            return found == shown.end() ? nullptr : TouchOf(PetListOf(pets)->GetItem(*found));
        },
        {.when = HasPets, .dir = 1});
    AddMsg(166037);
    AddStep(InWindow(TutorialTag::EnchantButton), {.then = W::GAME_POPUP_COMMONRESULT});
    RemoveMsg();
    TutoNextStep();
    SetQuestFinished();
    AddStep(InWindow(TutorialTag::CloseButton), {.staysBright = true});
    RemoveUI();
    AddMsg(166016);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
}
