/*
 * Fills and drives a popup about one tapped object in a house. ShowAt remembers the object in
 * curNode and asks the shower to appear; the shower's beforeStartToShow hook leads to ShowData,
 * which picks the pet or the furniture half and, where a timer applies, hands it to Follow. The
 * button appears only once that timer has run out, and a click sends the request that matches
 * curNode. Hiding drops both the object and the timer subscription. Init has to come first,
 * because it sets the scene, the slot and the hook.
 */
#include "features/housing/hud/HousingSceneUIMiniInfo.h"

#include "engine/Fields.h"
#include "features/housing/placement/GamePetShower.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/scene/HouseWorkReplies.h"
#include "features/housing/windows/HousingSlots.h"
#include "features/pet/growth/PetUpgradeTimer.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/housing/HouseGradeData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "user/badges/Notices.h"
#include "user/house/FurnitureInvenData.h"
#include "user/house/HousingTexts.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserPetSlot.h"

COMPONENT(HousingSceneUIMiniInfo);

static constexpr int FullyGrownText = 262421, CannotGrowText = 240128, CollectText = 263027, FinishText = 263338;
static constexpr float Distance = 0.7f;

void HousingSceneUIMiniInfo::NameFields(Fields& f) {
    f("shower", shower);
    f("upgradeButton", upgradeButton);
    f("slotPos", slotPos);
    f("petRoot", petRoot);
    f("furnitureRoot", furnitureRoot);
    f("remainTimerRoot", remainTimerRoot);
    f("petExp", petExp);
    f("petExpGuageLabel", petExpGuageLabel);
    f("gettableExpText", gettableExpText);
    f("furnitureType", furnitureType);
    f("decoPoint", decoPoint);
    f("itemName", itemName);
    f("remainTimeLabel", remainTimeLabel);
    f("upgradeEndText", upgradeEndText);
    f.Action("Hide", &HousingSceneUIMiniInfo::Hide);
    f.Action("OnClickUpgradeButton", &HousingSceneUIMiniInfo::OnClickUpgradeButton);
}

void HousingSceneUIMiniInfo::Init(bool isMine) {
    isMyHouse = isMine;
    scene = GameScene_House::Shown();
    // Init runs again on each entry, so the slot is made only the first time.
    if (!slot) slot = SlotAt(slotPos);
    shower->beforeStartToShow = [this] { ShowData(); };
    // Clears what the previous visit left behind; this also raises onHide, so its listeners must
    // cope with a call before anything was shown.
    HideImmediately();
}

// Releasing the Handlers ends the timer subscription, so a later tick can't update the popup for
// an object that is no longer shown.
void HousingSceneUIMiniInfo::Forget() {
    listening = nullptr;
    curNode = nullptr;
    upgradeButton->Object().SetActive(false);
}

void HousingSceneUIMiniInfo::ShowAt(FObject& node) {
    // A second tap on the same object changes nothing until hiding has cleared curNode.
    if (&node == curNode.Get()) return;
    Forget();
    curNode = &node;
    // Reads curNode when the inventory is delivered, not when it was requested: if the popup was
    // hidden meanwhile, nothing appears.
    const auto show = [this](FurnitureInven&) {
        if (curNode) shower->ShowAt(*curNode, Distance);
    };
    if (node.isPet) shower->ShowAt(node, Distance);
    else scene->GetHousingInven(Bound(this, show));
}

void HousingSceneUIMiniInfo::Hide() {
    shower->Hide();
    Forget();
    onHide();
}

void HousingSceneUIMiniInfo::HideImmediately() {
    shower->HideImmediately();
    Forget();
    onHide();
}

// Text.

void HousingSceneUIMiniInfo::ShowData() {
    // Repeats part of Forget but keeps curNode, which the rest of this method still needs.
    listening = nullptr;
    upgradeButton->Object().SetActive(false);
    remainTimerRoot->SetActive(false);
    if (!curNode) return;
    petRoot->SetActive(curNode->isPet);
    furnitureRoot->SetActive(!curNode->isPet);
    curNode->isPet ? ShowPet() : ShowFurniture();
}

// Only ever turns the button on; ShowData and Forget are what turn it off again.
void HousingSceneUIMiniInfo::ShowTime(int left) {
    remainTimeLabel->SetText(HousingTexts::MinutesLeft(left));
    if (left <= 0) upgradeButton->Object().SetActive(true);
}

// Replacing the Handlers drops the previous timer first. The closing ShowTime call fills the label
// without waiting for a tick, and with 0 left it shows the button at once.
void HousingSceneUIMiniInfo::Follow(Signal<int>& timer, int left, int captionText) {
    listening = std::make_unique<Handlers>();
    timer.Add(listening.get(), [this](int now) { ShowTime(now); });
    upgradeEndText->SetText(cText::GetText(captionText));
    remainTimerRoot->SetActive(true);
    ShowTime(left);
}

void HousingSceneUIMiniInfo::ShowPet() {
    const auto pet = scene->FindPet(curNode->seq);
    if (!pet) return;
    slot->Init(std::make_shared<UserPetProfileSlot>(pet, isMyHouse));
    itemName->SetText(pet->m_PetData()->m_strName);
    petExp->Object().SetActive(isMyHouse);
    gettableExpText->Object().SetActive(isMyHouse);
    // Experience and timers are for the owner only. Stopping here also keeps the button hidden for
    // visitors, as Follow isn't reached.
    if (!isMyHouse) return;
    const auto red = [](int text) { return GameObjectUtils::ColorForm(cText::GetText(text), HexColor::Red); };
    // A level 5 pet looks for a level 6 row of its own experience group; if there is none, it is
    // fully grown and the bar is full.
    const auto next = PetDataManager::Instance()->GetPetExpDataList(pet->m_nLevel() + 1);
    if (!std::ranges::count(next, pet->m_PetData()->m_nExpTableId, &PetExpData::pet_group_id)) {
        petExp->SetValue(1);
        petExpGuageLabel->SetText("100%");
        return gettableExpText->SetText(red(FullyGrownText));
    }
    const int percent = CommonUtil::GetExpPercentByExp(*pet);
    // The bar runs from 0 to 1, so 37 percent becomes 0.37.
    petExp->SetValue(static_cast<float>(percent) / 100);
    petExpGuageLabel->SetText(Format("{0}%", percent));
    const auto timer = scene->GetPetUpgradeTimer(curNode->seq);
    if (!timer)
        return Debugs::LogError(Format("[HousingEditingModeUIView]ShowData-upgradeTimer Error:{0}", curNode->seq));
    // Returns before Follow, so the timer block stays hidden as ShowData left it.
    if (!timer->IsUpgradable()) return gettableExpText->SetText(red(CannotGrowText));
    gettableExpText->SetText(scene->houseGradeData->GetEXPText());
    Follow(timer->onTimeChanged, timer->RemainTime(), CollectText);
}

void HousingSceneUIMiniInfo::ShowFurniture() {
    const auto piece = scene->FindFurniture(curNode->seq);
    if (!piece) return;
    const FurniData& kind = *piece->furniData;
    slot->Init(std::make_shared<BasicFurniture>(kind, false, true));
    itemName->SetText(kind.furni_name());
    decoPoint->SetText(Format(cText::GetText(HousingTexts::DecoPoints), kind.furni_point));
    furnitureType->SetText(FurnitureLayerName(kind));
    // Visitors get no timer, as seq is only a list index in their case and doesn't identify the
    // furniture.
    const auto timer = isMyHouse ? scene->GetFurnitureUpgradeTimer(curNode->seq) : nullptr;
    if (timer && timer->IsUpgrading) Follow(timer->onTimeChanged, timer->RemainTime(), FinishText);
}

// Button.

void HousingSceneUIMiniInfo::CollectEXP() {
    // If the request fails, the popup stays open with its button, so the player can try again.
    HouseCommands::OnRequestGrowthPetComplete(guard, curNode->seq, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        Hide();
        TellInField(HousingTexts::PetHasLearnt);
    });
}

void HousingSceneUIMiniInfo::OnClickUpgradeButton() {
    if (!curNode) return;
    if (curNode->isPet) return CollectEXP();
    // Copies seq, because hiding the popup before the reply arrives would clear curNode.
    const auto taken = [seq = curNode->seq](const Record& reply) {
        HouseWorkReplies::TakeUpgradedFurniture(seq, reply);
    };
    guard.Ask(Protocol::REQUEST_UPGRADE_FURNI_COMPLETE, Keys({{"1", curNode->seq}, {"2", 0}}), taken,
              [this](const RequestGuard::Answer& answer) {
                  if (answer) Hide();
              });
}
