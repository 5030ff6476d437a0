// Guides that do more than explain a window.
#include "engine/Clock.h"
#include "features/tutorial/scripts/guide/GuideTutorialStepController.h"
#include "features/tutorial/scripts/guide/WindowParts.h"
#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/npc/talk/TalkUIButton.h"
#include "game/party/PartySidebar.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HouseShopData.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/npcs/NpcDatas.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"

using Type = UIControlType;
using enum HudAnchor;

static constexpr int FurnitureSeller = 1033;

/// NPC dialogues have two windows: COMMON_TALK_UI2 is the older one, used for the story.
static Ref<OrvaneUIControl> OpenTalk() {
    const auto talk = OrvaneUIManager::FindUIControlByUIView(Type::COMMON_TALK_UI2);
    return talk ? talk : OrvaneUIManager::FindUIControlByUIView(Type::GAME_POPUP_NPC_TALK);
}
static bool IsNobodyTalking() { return !OpenTalk(); }

void GuideTutorialStepController::Party() {
    static const auto sidebar = [] { return &BattleFieldUI::Instance()->m_PartySidebar->Object(); };
    AddTalk(153000012);
    AddFrames(3);
    AddHelper([] { return WindowParts::AreaOf(*sidebar(), "m_btnPartyMain"); }, 250025, UpperRight, UpperLeft);
    AddStep([] { return WindowParts::ButtonOf(*sidebar(), "m_btnPartyMain"); },
            {.then = Type::GAME_POPUP_PARTY_DETAIL});
    AddHelp({{"m_trSlotContainer", 250107, LowerCenter, UpperCenter},
             {"m_btnChangePartyName", 250108, UpperLeft, LowerLeft},
             {"m_btnPromote", 250109, UpperRight, LowerRight},
             {"m_btnLeaveParty", 250110, UpperLeft, LowerLeft}});
    AddTalk(153000013);
}

void GuideTutorialStepController::Friend() {
    AddTalk(153000000);
    AddUI(Type::GAME_POPUP_FRIEND);
    AddPress("FindTab");
    AddPress("FindFriends/askFriendship"); // for the first player that the server recommends
    AddTalk(153000001);
}

/// Opens a group of the HUD's menu, or the older window with the same card names.
void GuideTutorialStepController::AddChoice(const UIControlType* older) {
    AddUI(OrvaneUIManager::FindTopUIControlByUIView(Type::MENU_POPUP_UI) ? Type::MENU_POPUP_UI : older);
}

void GuideTutorialStepController::OpenBook(int talk, const char* card, const UIControlType* book) {
    AddTalk(talk);
    AddChoice(Type::GAME_POPUP_BOOK_SELECT);
    AddPress(card, book);
}

void GuideTutorialStepController::Dungeon() {
    AddTalk(153000015);
    AddChoice(Type::GAME_POPUP_DUNGEON_TYPE_SELECT);
    AddPress("DayDungeon", Type::WINDOW_DAY_DUNGEON);
    AddHelp({{"slotViews", 250030, MiddleRight, MiddleLeft}, {"Buttons", 250031, LowerLeft, LowerRight}});
    AddPress("CloseButton");
    RemoveUI();

    AddTalk(153000017);
    AddPress("MultiDuneon", Type::GAME_POPUP_DUNGEON_SELECT);
    AddHelp({{"scrollArea", 250034, UpperRight, UpperLeft}, {"Ways", 250035, UpperLeft, UpperRight}});
    AddPress("CloseButton");
    RemoveUI();

    AddTalk(153000019);
    AddPress("MonsterTower", Type::WINDOW_INFINITE_TOWER);
    AddHelp({{"StageInfoWindow", 250037, MiddleRight, MiddleLeft}, {"Floors", 250038, LowerRight, UpperRight}});
    AddTalk(153000020);
}

void GuideTutorialStepController::PetUpgrade() {
    Explain(153000032, Type::WINDOW_PET,
            {{"Pet_Inventory_ListUI", 250072, MiddleLeft, MiddleRight}, {"Page/Stage", 250073, UpperRight, UpperLeft}},
            153000033);
    AddHelp({{"Pet_Inventory_ListUI", 250075, MiddleLeft, MiddleRight},
             {"Page/Materials", 250076, UpperLeft, LowerLeft},
             {"Page/growButton", 250077, UpperLeft, LowerLeft}});
}

void GuideTutorialStepController::BeautyShop() {
    AddTalk(153000021);
    AddUI(Type::WINDOW_BEAUTY_SHOP);
    AddPress("slotScroll/BeautyGoods/viewBtn", Type::WINDOW_ITEMBOOK_DETAIL);
    AddPress("CloseButton");
    RemoveUI();
    AddHelp({{"itemListHighlight", 250042, LowerLeft, UpperLeft},
             {"characterHighlight", 250043, UpperLeft, LowerLeft},
             {"buyAllHighlight", 250044, UpperRight, LowerRight}});
}

/// The button in an NPC's dialogue that opens the shop.
static Ref<Kit2dUIItem> ShopButton() {
    const auto talk = OpenTalk();
    if (!talk) return nullptr;
    const std::string caption = cText::GetText(ButtonTexts::Buy);
    for (const auto& button : talk->Object().GetAllInChildren<TalkUIButton>())
        for (const auto& label : button->Object().GetAllInChildren<CustomTextMesh>())
            if (label->Text() == caption) return button->Object().GetInChildren<Kit2dUIItem>();
    return nullptr;
}

/// If the player can't buy a house, the guide must end, since the seller would refuse and the overlay would block the
/// player forever.
static bool CanBuyHouse() {
    const HouseShopData* house = HousingDataManager::Instance()->GetHouseGoods();
    if (!house || OwnData().Level() < BasisType::HOUSE_BUY_LEVEL_LIMIT->GetInt()) return false;
    return (house->IsCash() ? AccountDataManager::Instance()->Dia() : OwnData().Gold()) >= house->CaculatedPrice();
}

/// The button to go home is on the HUD or in its menu.
void GuideTutorialStepController::GoHome() {
    if (WindowParts::ButtonOf(TutorialTag::Housing))
        return AddStep([] { return WindowParts::ButtonOf(TutorialTag::Housing); });
    AddStep([] { return WindowParts::ButtonOf(TutorialTag::MenuButton); }, {.then = Type::BFMenuUI});
    AddStep([](const Window& menu) { return TutorialButton::Find(menu->Object(), TutorialTag::Housing)->UiItem; });
    RemoveUI();
}

/// Waits until the hero has arrived. If a duel, a dungeon or a refusal has interrupted the walk, the hero stands still;
/// then the guide ends, so that its overlay doesn't block the player.
void GuideTutorialStepController::AddArrival(std::function<bool()> hasArrived) {
    const auto standsStill = [] {
        const auto hero = OwnCharacter();
        return hero && hero->playerAI->IsIdle() && !IsOnTheWay();
    };
    const auto isDecided = [=, rested = 0.f]() mutable {
        constexpr float longestRest = 5;
        rested = standsStill() ? rested + Clock::DeltaTime() : 0;
        return hasArrived() || rested > longestRest;
    };
    AddErrorCheckStep(hasArrived, isDecided);
}

/// Waits until the shop has closed. If the player declines the price, or the purchase is refused, the shop stays open;
/// then the guide ends, so that its overlay doesn't block the player.
void GuideTutorialStepController::AddPurchase() {
    const auto isBought = [] { return !OrvaneUIManager::FindUIControlByUIView(Type::GAME_POPUP_HOUSING_SHOP); };
    const auto isDecided = [=] {
        return isBought() || (OrvaneUIManager::FindTopUIControlByUIView(Type::GAME_POPUP_HOUSING_SHOP) &&
                              !Protocol::REQUEST_BUY_HOUSE_SHOP->IsRequesting());
    };
    AddErrorCheckStep(isBought, isDecided);
}

/// Leads the player to buy a house and then go home. Each trip closes all windows, hence SetDontDieTutorial.
void GuideTutorialStepController::Housing() {
    if (GameSceneManager::Instance()->CurScene() == GameScene::House) return AddTalk(153000037);
    AddErrorCheckStep(CanBuyHouse);
    AddDelay(IsNobodyTalking);
    AddTalk(152001376);
    FindAutoNPC(FurnitureSeller, eNPCEventType::FURNI_SHOP_BUY, [] { Tutorial()->SetDontDieTutorial(true); });
    AddArrival([] { return bool(OpenTalk()); });
    AddEvent([] { Tutorial()->SetDontDieTutorial(false); });
    AddStep([] { return ShopButton(); }, {.then = Type::GAME_POPUP_HOUSING_SHOP});
    AddPress("HousingShopGoods");
    AddPress("Info/Buy"); // this closes the shop
    RemoveUI();
    AddPurchase();

    AddEndStep(false);
    AddEvent([] { Tutorial()->SetDisableBattleFieldMenu(eGuideTutorial::Housing); });
    AddTalk(152001377);
    AddEvent([] { Tutorial()->SetDontDieTutorial(true); });
    GoHome();
    AddArrival([] { return GameSceneManager::Instance()->CurScene() == GameScene::House && !IsOnTheWay(); });
    AddEvent([] { Tutorial()->SetDontDieTutorial(false); });
    AddTalk(153000037);
}

void GuideTutorialStepController::FirstLevelLimitMainQuest() {
    static const auto slot = [] {
        const auto tracker = BattleFieldUI::Instance()->questUI;
        return tracker ? tracker->GetBattleFieldQuestLevelLimitSlot() : nullptr;
    };
    AddDelay(IsNobodyTalking);
    AddTalk(152001378);
    AddEvent([] {
        if (const auto side = BattleFieldUI::Instance()->sideToggleMenu) side->SetSelectedIndex(0);
    });
    AddStep([] { return slot() ? slot()->Object().GetInChildren<Kit2dUIItem>() : nullptr; },
            {.then = Type::GAME_POPUP_FIELD_RECOMMENDATION});
    AddHelp({{"Places", 250155, UpperCenter, LowerCenter}, {"Dungeon", 250156, UpperCenter, LowerCenter}});
    AddTalk(152001379);
}

void GuideTutorialStepController::ItemInventory() {
    AddDelay(IsNobodyTalking);
    Explain(153000048, Type::WINDOW_ITEM, {{"Size", 250167, UpperLeft, LowerRight}}, 153000050);
    AddPress("bulkSellButton", Type::GAME_POPUP_BULK_SELL);
    AddTalk(153000053);
    AddHelp({{"Page/scrollArea", 250168, MiddleLeft, MiddleRight}, {"btnSell", 250169, UpperLeft, MiddleRight}});
    AddTalk(153000055);
}
