#include "features/housing/hud/HousingSceneUI.h"

#include "engine/Fields.h"
#include "features/housing/HousingIcons.h"
#include "features/housing/hud/HousingSceneUIMiniInfo.h"
#include "features/housing/placement/GamePetShower.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/tutorial/HousingGuides.h"
#include "game/Window.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/chat/ChattingUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/HudWidget.h"
#include "game/hud/HudWidgetRow.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/account/Balance.h"
#include "user/badges/Notices.h"
#include "user/badges/NotificationInfo.h"
#include "user/character/OwnData.h"
#include "user/house/HousingTexts.h"
#include "user/requests/CashShopService.h"
#include "user/requests/CostumeWindows.h"
#include "user/requests/GachaShopService.h"

COMPONENT(HousingSceneUI);

static const HudWidgetRow houseDisplay{HudWidget::Housing, "HousingSceneUI", HudWidgetRow::KeepLoose<HousingSceneUI>,
                                       HudWidgetRow::Top::Container, {0, 0.1f, 0}};

static constexpr int OwnHouseText = 240143;

Ref<HousingSceneUI> HousingSceneUI::OfField() {
    const auto hud = BattleFieldUI::Instance();
    const auto object = hud && hud->isBFUIValid ? hud->ObjectOf(HudWidget::Housing) : nullptr;
    return object ? object->Get<HousingSceneUI>() : nullptr;
}

void HousingSceneUI::NameFields(Fields& f) {
    f("goodPanelRoot", goodPanelRoot);
    f("menuRoot", menuRoot);
    f("ownMenu", ownMenu);
    f("timerRoot", timerRoot);
    f("finishIcon", finishIcon);
    f("sizePanel", sizePanel);
    f("decoGrade", decoGrade);
    f("goodIcon", goodIcon);
    f("uiToggleButtonImage", uiToggleButtonImage);
    f("ownerName", ownerName);
    f("houseGoodPoint", houseGoodPoint);
    f("timer", timer);
    f("expansionButton", expansionButton);
    f("contractionButton", contractionButton);
    f("miniInfo", miniInfo);
    f.Action("PlacePets", &HousingSceneUI::OnEditingModeButtonClicked);
    f.Action("PlaceFurniture", &HousingSceneUI::OnFurniturePlacingButtonClicked);
    f.Action("EditFurniture", &HousingSceneUI::OnFurnitureEditModeClicked);
    f.Action("Sell", &HousingSceneUI::OnSellButtonClicked);
    f.Action("Expand", &HousingSceneUI::OpenHouseExpansionUI);
    f.Action("Describe", &HousingSceneUI::OpenHousingDescUI);
    f.Action("OpenSettings", &HousingSceneUI::OnSettingButtonClicked);
    f.Action("FindFurniture", &HousingSceneUI::OnFurnitureGetButton);
    f.Action("OpenBeautyShop", &HousingSceneUI::OnBeutyShopButtonClicked);
    f.Action("OpenDraws", &HousingSceneUI::OnGachaButtonClicked);
    f.Action("OpenCashShop", &HousingSceneUI::OnCashShopButtonClicked);
    f.Action("Upgrade", &HousingSceneUI::OnHouseUpgradeButtonClicked);
    f.Action("Like", &HousingSceneUI::GiveGood);
    f.Action("Help", &HousingSceneUI::HelpHousing);
    f.Action("Toggle", &HousingSceneUI::OnUIToggleButtonClicked);
    f.Action("Widen", &HousingSceneUI::ExpandHouse);
    f.Action("Narrow", &HousingSceneUI::ContractHouse);
}

void HousingSceneUI::OnWake() {
    Follow(
        this,
        [this] { return scene ? std::pair(scene->HousingDecoPoint, scene->houseData().likePoint) : std::pair(0, 0); },
        &HousingSceneUI::RefreshPanel);
}

void HousingSceneUI::Init(bool isMyHouse) {
    scene = GameScene_House::Shown();
    Object().SetActive(true);
    miniInfo->Init(isMyHouse);
    miniInfo->onHide.Remove(this, &HousingSceneUI::OnMiniInfoHide);
    miniInfo->onHide.Add(this, &HousingSceneUI::OnMiniInfoHide);
    isUIOn = true;
    curPlayerFloor = -1;
    SetShown(true);
    ownMenu->SetActive(isMyHouse);
    sizePanel->SetActive(false);
    RefreshPanel();
    for (Signal<>* changed : {&scene->onHouseUpgradeStarted, &scene->onHouseUpgradeFinished}) {
        changed->Remove(this, &HousingSceneUI::ShowUpgradeState);
        changed->Add(this, &HousingSceneUI::ShowUpgradeState);
    }
    ShowUpgradeState();
}

void HousingSceneUI::Clear() {
    if (!isUIOn && UIInputManager::Instance()) ShowDisplay(true); // outside the house, the HUD must be visible
    scene = nullptr;
    touchStartNode = nowInfoShowingNode = nullptr;
    Object().SetActive(false);
}

void HousingSceneUI::SetShown(bool shown) {
    menuRoot->SetActive(shown);
    goodPanelRoot->SetActive(shown);
}

void HousingSceneUI::RefreshPanel() {
    if (!scene) return;
    const int likes = scene->houseData().likePoint;
    HousingIcons::ShowLikes(*goodIcon, likes);
    if (const auto* option = HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(scene->HousingDecoPoint))
        decoGrade->SetSprite(OrvaneUIManager::Instance()->HousingCollectionData(),
                             Format("scene_icon_{0}", option->house_opt_id + 128));
    ownerName->SetText(CustomTextMesh::StripSymbols(scene->OwnerFullName()));
    houseGoodPoint->SetText(Format("{0:#,##0}", likes));
}

// Menu.

static void Open(const UIControlType* window) {
    StopAutoPlay();
    OrvaneUIManager::OpenUIControl(window);
}

void HousingSceneUI::OnEditingModeButtonClicked() {
    if (!scene->isMyHouse()) return;
    housingMode = HousingMode::PetPlacing;
    Open(UIControlType::GAME_POPUP_HOUSING_EDITING_MODE);
}
void HousingSceneUI::OnFurniturePlacingButtonClicked() {
    if (!scene->isMyHouse()) return;
    housingMode = HousingMode::FurniturePlacing;
    Open(UIControlType::GAME_POPUP_HOUSING_FURNITURE_PLACING_UI);
}
void HousingSceneUI::OnFurnitureEditModeClicked() {
    if (!scene->isMyHouse()) return;
    housingMode = HousingMode::FurnitureEdit;
    Open(UIControlType::GAME_POPUP_HOUSING_FURNITUREEDIT_UI);
}
void HousingSceneUI::OnSellButtonClicked() {
    if (scene->isMyHouse()) Open(UIControlType::GAME_POPUP_HOUSING_FURNITURE_SELLING);
}
void HousingSceneUI::OpenHouseExpansionUI() { Open(UIControlType::GAME_POPUP_HOUSING_EXPANSION); }
void HousingSceneUI::OpenHousingDescUI() { Open(UIControlType::GAME_POPUP_HOUSING_DESC); }
void HousingSceneUI::OnSettingButtonClicked() { Open(UIControlType::GAME_POPUP_SETTING); }
void HousingSceneUI::OnFurnitureGetButton() { Open(UIControlType::GAME_POPUP_HOUSING_FURNITURE_GET); }
void HousingSceneUI::OnGachaButtonClicked() { Open(GachaShopService::GetCurrentGachaShopUIType()); }
void HousingSceneUI::OnCashShopButtonClicked() { Open(CashShopService::GetCurrentCashShopUIType()); }
void HousingSceneUI::OnBeutyShopButtonClicked() {
    StopAutoPlay();
    Window_Beauty_Shop::Open(BeautyShopType::COSTUME);
}

void HousingSceneUI::HelpHousing() {
    ShowDisplay(true);
    TutorialGuides::ShowHousingGuide_Housing();
}

void HousingSceneUI::OnUIToggleButtonClicked() {
    if (!DoubleTap::IsSecondHalf()) ShowDisplay(!isUIOn);
}

/// The goods panel stays visible, since it has the button that shows the rest again.
void HousingSceneUI::ShowDisplay(bool on) {
    isUIOn = on;
    uiToggleButtonImage->SetColor(isUIOn ? Color{0.608f, 1, 1, 1} : Color{1, 1, 1, 1});
    menuRoot->SetActive(isUIOn);
    const auto hud = BattleFieldUI::Instance();
    for (const HudWidget each : {HudWidget::SideMenu, HudWidget::Auto, HudWidget::Potion, HudWidget::PlayerStatus,
                                 HudWidget::ExpBar, HudWidget::FeverBar})
        if (const auto widget = hud->ObjectOf(each)) widget->SetActive(isUIOn);
    if (hud->m_ChattingUI) hud->m_ChattingUI->SetActive(isUIOn);
    UIInputManager& input = *UIInputManager::Instance();
    input.SetActiveControllerExceptVPad(isUIOn);
    for (auto& skill : input.skillButton) skill.SetActiveButton(isUIOn);
    if (!isUIOn) sizePanel->SetActive(false);
}

// Likes.

void HousingSceneUI::GiveGood() {
    if (scene->isMyHouse()) return TellInField(OwnHouseText);
    const int limit = BasisType::HOUSE_LIKE_COUNT_LIMIT->GetInt();
    static constexpr int texts[] = {240089, 240088, 240087}; // by the number of likes left
    if (OwnHouse().how_much_use_like >= limit) return TellInField(texts[0]);
    const auto given = [](const Record&) { OwnHouse().how_much_use_like++; };
    guard.Ask(Protocol::REQUEST_LIKE_HOUSE, Keys({{"1", scene->houseData().uid}}), given,
              [limit, house = scene](const RequestGuard::Answer& answer) {
                  if (!answer || !house) return;
                  house->houseData().likePoint++;
                  const int left = limit - OwnHouse().how_much_use_like;
                  if (left >= 0 && left < 3) TellInField(texts[left]);
              });
}

// Upgrading the house.

void HousingSceneUI::ShowUpgradeState() {
    const auto running = scene && scene->isMyHouse() ? scene->houseUpgradeTimer : nullptr;
    timerRoot->SetActive(running && running->RemainTime() > 0);
    finishIcon->SetActive(running && running->RemainTime() == 0);
    if (!running) return;
    running->onTimeChanged.Remove(this, &HousingSceneUI::OnUpgradeTimeChanged);
    running->onTimeChanged.Add(this, &HousingSceneUI::OnUpgradeTimeChanged);
    if (running->RemainTime() > 0) OnUpgradeTimeChanged(running->RemainTime());
}

void HousingSceneUI::OnUpgradeTimeChanged(int left) {
    if (left <= 0) return ShowUpgradeState();
    constexpr int hoursText = 972653, secondsText = 972654;
    timer->SetText(left < 60 ? " " + Format(cText::GetText(secondsText), left)
                             : Format(cText::GetText(hoursText), left / 3600, left / 60 % 60));
}

void HousingSceneUI::OnHouseUpgradeButtonClicked() {
    if (!scene->isMyHouse() || !guard.IsOpen()) return;
    if (scene->IsUpgradingHouse())
        return scene->houseUpgradeTimer->RemainTime() > 0
                   ? Open(UIControlType::GAME_POPUP_HOUSING_HOUSE_UPGRADE_PROGRESS)
                   : FinishHouseUpgrade();
    if (!HousingDataManager::Instance()->GetHouseGradeDataByGrade(scene->houseData().houseGrade + 1))
        return TellInField(HousingTexts::HighestGrade);
    Open(UIControlType::GAME_POPUP_HOUSING_HOUSE_UPGRADE);
}

void HousingSceneUI::FinishHouseUpgrade() {
    const auto finished = [](const Record& reply) {
        const int charged = RecordReader("a finished upgrade", *reply).Get<int>("g");
        if (const auto house = GameScene_House::Shown()) house->FinishHouseUpgrade();
        if (charged > 0) {
            Debugs::LogError(Format("클라이언트와 서버의 시간 계산에 큰 오차가 있습니다. 차이 : {0}", charged));
            DeductPrice(PayType::DIA, charged);
        }
        HouseResizing::AnnounceUpgrade();
    };
    guard.Ask(Protocol::REQUEST_UPGRADE_HOUSE_COMP, Keys({{"2", 0}}), finished);
}

// Making the current floor wider or narrower.

void HousingSceneUI::OnFrame() {
    const auto player = OwnCharacter();
    if (!scene || !scene->isMyHouse() || !isUIOn || !player || !player->playerMovement) return;
    int floor = GameScene_House::FloorOfRow(player->playerMovement->CurrentY());
    if (floor >= scene->FloorCount()) floor = 0;
    if (floor != curPlayerFloor) {
        curPlayerFloor = floor;
        expansionButton->Object().SetActive(scene->IsExpandable(floor) != ExpansionCheckResult::TooLong);
        contractionButton->Object().SetActive(scene->IsContractable(floor) != ExpansionCheckResult::TooShort);
    }
    const auto camera = GameSettingsManager::Instance()->mapGen->GetStageMapCamera();
    const float end = static_cast<float>(scene->houseData().floorWidth[floor]) * 0.32f;
    sizePanel->SetActive(camera->Object().Position().x > end - camera->tkCamera->ScreenExtents().Right() - 0.1f);
}

void HousingSceneUI::ChangeSize(HouseResizing::Change change) {
    const int floor = std::max(curPlayerFloor, 0), price = HouseResizing::Price(change);
    if (const int reason = HouseResizing::Refusal(change, floor)) return OrvaneUIManager::YesPopup(reason);
    StopAutoPlay();
    const auto agreed = [=, this] {
        if (price > OwnData().Gold()) return OrvaneUIManager::YesPopup(PurchaseTexts::TooLittleGold);
        HouseCommands::OnReuqestHouseExtend(guard, change, floor);
    };
    constexpr int widenText = 263474, narrowText = 263475;
    const std::string question = FilledText(change == HouseResizing::Change::Widen ? widenText : narrowText,
                                            {{ReplacingValueType::VALUE, floor + 1}});
    AskWithPrice(question, price, PayType::ELLY, Bound(this, agreed));
}

// Taps on furniture and pets.

static Ref<GamePetShower> PetOf(const Ref<FObject>& node) {
    return node && node->isPet ? As<GamePetShower>(node->shower) : nullptr;
}

void HousingSceneUI::SetActiveMiniInfo(bool value) {
    touchStartNode = nowInfoShowingNode = nullptr;
    if (const auto player = OwnCharacter(); player && player->playerMovement) {
        player->playerMovement->OnChangeState.Remove(this, &HousingSceneUI::CheckStopSocialMotion);
        if (value) player->playerMovement->OnChangeState.Add(this, &HousingSceneUI::CheckStopSocialMotion);
    }
    if (!value) miniInfo->HideImmediately();
    if (!scene) return;
    for (const auto& node : scene->GetPlacedNodeList()) {
        node->shower->onTouchDown =
            value ? Bound(this, [this](FObject& each) { OnNodeTouchDown(each); }) : std::function<void(FObject&)>();
        node->shower->onTouchRelease =
            value ? Bound(this, [this](FObject& each) { OnNodeTouchRelease(each); }) : std::function<void(FObject&)>();
    }
}

void HousingSceneUI::OnNodeTouchDown(FObject& node) {
    if (const auto pet = PetOf(&node)) {
        if (const auto other = PetOf(touchStartNode)) other->ContinueMoving();
        pet->PauseMoving();
    }
    touchStartNode = &node;
}

void HousingSceneUI::OnNodeTouchRelease(FObject& node) {
    if (&node != touchStartNode.Get()) return;
    touchStartNode = nullptr;
    const auto pet = PetOf(&node);
    const auto player = OwnCharacter();
    if (player && player->characterState->movementState > MovementStates::Idle) {
        nowInfoShowingNode = nullptr;
        if (pet) pet->ContinueMoving();
        return;
    }
    if (pet) pet->StartIdle2Animation();
    miniInfo->ShowAt(node);
    const auto other = PetOf(nowInfoShowingNode);
    if (other && other != pet) other->ContinueMoving();
    nowInfoShowingNode = &node;
}

void HousingSceneUI::OnMiniInfoHide() {
    if (const auto pet = PetOf(nowInfoShowingNode)) pet->ContinueMoving();
    nowInfoShowingNode = nullptr;
}

void HousingSceneUI::CheckStopSocialMotion(MovementStates state) {
    if (state > MovementStates::Idle) miniInfo->Hide();
}
