#include "features/housing/editing/HousingEditingModeUI.h"

#include "features/housing/editing/EditingModeGridShower.h"
#include "features/housing/placement/GamePetShower.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/windows/HousingPets.h"
#include "features/pet/growth/PetUpgradeTimer.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HouseGradeData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "user/house/HousingTexts.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/slots/UserPetSlot.h"

COMPONENT(HousingEditingModeUI);

static constexpr int TooManyText = 240062, TooManyReasonText = 240063, BusyElsewhereText = 240067,
                     LeaveNewText = 240155, LeaveMovedText = 240156, CollectFirstText = 263111;
enum PetLine : int { Exp, Time };

void HousingEditingModeUI::NameFields(Fields& f) {
    HousingPlacingWindow::NameFields(f);
    f("expGuage", expGuage);
    f("expTimeAlarm", expTimeAlarm);
    f.Action("Move", &HousingEditingModeUI::MovePet);
    f.Action("Collect", &HousingEditingModeUI::GetEXPOfPet);
    f.Action("Place", &HousingEditingModeUI::PlacePet);
    f.Action("TakeBack", &HousingEditingModeUI::GetPetToInven);
}

std::vector<std::string> HousingEditingModeUI::TabNames() const { return PetTabNames(); }

void HousingEditingModeUI::StartToShow() {
    screenControlUI->SetShowingLayerList({});
    wholePetList = AllPetsOfAccount();
    StartLookingMode();
}

void HousingEditingModeUI::StartLookingMode() {
    if (placingNode) As<GamePetShower>(placingNode->shower)->HideHandle();
    HousingPlacingWindow::StartLookingMode();
    ListenToTaps(PlacedNodes(), false);
}

void HousingEditingModeUI::TryCloseUI() {
    if (!guard.IsOpen()) return;
    if (!placingNode || placingNode->physicsComp->IsPlaced()) return Close();
    OrvaneUIManager::YesNoPopup(cText::GetText(isPlacedNodeMoving ? LeaveMovedText : LeaveNewText),
                                Bound(this, [this] { Close(); }));
}

// List.

void HousingEditingModeUI::RefreshInventory() {
    std::vector<Pet> pets = drawer->Floor() == -1 && !drawer->IsSorted()
                                ? AccountDataManager::Instance()->AccountPet().UserPetList
                                : wholePetList;
    std::erase_if(pets, [this](const Pet& pet) {
        const bool isElsewhere =
            drawer->Floor() != -1 && !(pet->IsUsedForHousing() && pet->m_HousingPlacedFloor == drawer->Floor());
        return !pet->m_PetData() || !pet->m_PetData()->Can(ContentLockFlag::MyRoomArrangementable) || isElsewhere;
    });
    pets = PetsUnderTab(std::move(pets), drawer->Tab());
    if (drawer->IsSorted())
        std::ranges::stable_sort(pets, std::greater(),
                                 [](const Pet& pet) { return std::pair(pet->m_PetData()->m_nGrade, pet->m_nLevel()); });
    std::vector<CommonSlot::Showable> slots;
    for (const Pet& pet : pets) slots.push_back(std::make_shared<UserPetSlot>(pet));
    drawer->SetSlotList(slots);
}

void HousingEditingModeUI::OnSlotClicked(const CommonSlot::Showable& slot) {
    const Pet pet = std::static_pointer_cast<UserPetSlot>(slot)->PetData();
    if (pet->m_eHousingState() == PetHousingState::PlayingInHouse) return GoTo(house->GetNodeOfPet(pet->m_nSeq));
    if (pet->IsEquipped() || pet->m_eHousingState() != PetHousingState::None) return Say(BusyElsewhereText);
    if (std::ssize(PlacedNodes()) == house->houseGradeData->house_pet_limit) return Say(TooManyText, TooManyReasonText);
    StartPetPlacingMode(pet);
}

// Popup.

bool HousingEditingModeUI::HasGrown(int64_t seq) const {
    const auto timer = house->GetPetUpgradeTimer(seq);
    return timer && timer->IsUpgradable() && timer->IsUpgrading && timer->RemainTime() == 0;
}

void HousingEditingModeUI::ShowPopup(FObject& node) {
    popup->Show(node, HasGrown(node.seq) ? EXPGettable : Placed, PopupDistance());
}

void HousingEditingModeUI::FillPopup(FObject& node) {
    const Pet pet = house->FindPet(node.seq);
    const auto timer = house->GetPetUpgradeTimer(node.seq);
    if (!pet || !timer)
        return Debugs::LogError(Format("[HousingEditingModeUIView]ShowData-upgradeTimer Error:{0}", node.seq));
    popup->SetContent(std::make_shared<UserPetProfileSlot>(pet, true), pet->m_PetData()->m_strName);
    const int percent = CommonUtil::GetExpPercentByExp(*pet);
    expGuage->Get<MyUIProgressBar>()->SetValue(static_cast<float>(percent) * 0.01f);
    popup->SetLine(Exp, Format("{0}%", percent));
    const bool isNew = &node == placingNode.Get() && !isPlacedNodeMoving;
    expTimeAlarm->SetActive(timer->IsUpgrading || (isNew && timer->IsUpgradable()));
    if (isNew) ShowTime(BasisType::HOUSE_PET_GET_EXP_PER_MIN->GetInt());
    else if (timer->IsUpgrading)
        popup->Follow(timer->onTimeChanged, timer->RemainTime(), [this](int left) { ShowTime(left); });
}

void HousingEditingModeUI::ShowTime(int left) {
    popup->SetLine(Time, HousingTexts::MinutesLeft(left));
    if (left <= 0 && popup->State() == Placed) popup->SetState(EXPGettable);
}

void HousingEditingModeUI::GetEXPOfPet() {
    const auto node = popup->Node();
    if (!node) return;
    HouseCommands::OnRequestGrowthPetComplete(guard, node->seq, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        popup->Hide();
        Say(HousingTexts::PetHasLearnt);
    });
}

// Placing.

void HousingEditingModeUI::StartPetPlacingMode(const Pet& pet) {
    const auto node = FObjectSystem::Instance()->CreatePetNode(
        pet->m_nSeq, *pet->m_PetData(), {screenControlUI->CenterX(), 16}, screenControlUI->CurFloor(), true);
    StartPlacing(node, false);
    As<GamePetShower>(node->shower)->ShowHandle();
}

void HousingEditingModeUI::MovePet() {
    const auto node = popup->Node();
    if (!node || !guard.IsOpen()) return;
    screenControlUI->MoveScreen(node->Cell().x, node->Floor());
    StartPlacing(node, true);
    As<GamePetShower>(node->shower)->ShowHandle();
}

HousingLayerType HousingEditingModeUI::ChooseLayer() const {
    return placingNode->physicsComp->IsPlaceable(HousingLayerType::MidFloor) ? HousingLayerType::MidFloor
                                                                             : HousingLayerType::None;
}

void HousingEditingModeUI::Repaint() { EditingModeGridShower::UpdateGrid(*house, *placingNode); }

void HousingEditingModeUI::PlacePet() {
    if (!placingNode || ChooseLayer() == HousingLayerType::None) return;
    const auto node = placingNode;
    const auto place = static_cast<uint8_t>(node->Floor() * 32 + 31 - node->Cell().y);
    const Protocol* command = isPlacedNodeMoving ? Protocol::REQUEST_GROWTH_PET_MOVE : Protocol::REQUEST_GROWTH_PET;
    const auto placed = [node, cell = node->Cell(), floor = node->Floor(), isNew = !isPlacedNodeMoving](const Record&) {
        if (!node || node->physicsComp->IsPlaced()) return;
        // the player may have dragged the pet further since the request
        node->MoveTo(cell, floor, HousingLayerType::MidFloor);
        node->physicsComp->PutInNode();
        const auto house = GameScene_House::Shown();
        const Pet pet = isNew && house ? house->FindPet(node->seq) : nullptr;
        if (pet) house->StartGrowing(*pet);
    };
    guard.Ask(command, Keys({{"1", node->seq}, {"2", place}, {"3", static_cast<uint8_t>(node->Cell().x)}}), placed,
              [this](const RequestGuard::Answer& answer) {
                  if (answer) StartLookingMode();
              });
}

void HousingEditingModeUI::GetPetToInven() {
    const auto node = popup->Node();
    if (!node || !guard.IsOpen()) return;
    if (!placingNode) return SendBack(node);
    if (!isPlacedNodeMoving) return CancelMoving();
    if (HasGrown(node->seq)) return Say(CollectFirstText);
    SendBack(node);
}

void HousingEditingModeUI::SendBack(const Ref<FObject>& node) {
    HouseCommands::OnRequestGrowthPetEnd(guard, node, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        placingNode = nullptr;
        StartLookingMode();
    });
}
