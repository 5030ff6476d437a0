// Upgrades of the player's house and furniture, and growing pets.
#include "engine/Format.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/windows/HousingDecoChangingResultUI.h"
#include "features/pet/growth/PetUpgradeTimer.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/house/FurnitureInvenData.h"
#include "user/pets/UserPetData.h"

using UsingType = FurnitureInvenData::UsingType;

// Returns a shared pointer, so the timer stays alive for the caller even if its entry is erased
// meanwhile. An unknown seq gives null.
template <class Timer>
static std::shared_ptr<Timer> TimerOf(const std::map<int64_t, std::shared_ptr<Timer>>& timers, int64_t seq) {
    const auto found = timers.find(seq);
    return found == timers.end() ? nullptr : found->second;
}

std::shared_ptr<FurnitureUpgradeTimer> GameScene_House::GetFurnitureUpgradeTimer(int64_t seq) const {
    return TimerOf(furnitureUpgradeTimerList, seq);
}
std::shared_ptr<PetUpgradeTimer> GameScene_House::GetPetUpgradeTimer(int64_t seq) const {
    return TimerOf(petUpgradeTimerList, seq);
}

// Accepts null because work can go on for a piece or pet that has no node in the scene.
void GameScene_House::SetUpgradeEffect(const Ref<FObject>& node, bool isFinished) {
    if (!node) return;
    if (isFinished) node->shower->ShowUpgradeFinishedEffect();
    else node->shower->ShowUpgradingEffect();
}

// Changes the state if the pet is still in the expected one. A pet that has been given something
// else to do in the meantime is left alone, and so is a missing pet.
static void Change(const GameScene_House::Pet& pet, PetHousingState from, PetHousingState to) {
    if (pet && pet->m_eHousingState() == from) pet->SetHousingState(to);
}

// Takes up the work that was already running when the house was entered. The timers are looked up,
// not created, so the nodes must have been created before; work without a timer is skipped.
void GameScene_House::StartWorkOfEntry() {
    for (const UpgradeInfo& running : visit.houseDeco->upgradeInfoList) {
        const auto timer = GetFurnitureUpgradeTimer(running.seq);
        if (!timer) continue;
        // The added second keeps the timer from ending before the time the server gave: 2000 ms
        // gives 3 s.
        timer->StartUpgrading(static_cast<float>(running.remainMilliTime / 1000 + 1), running.upgradePetSeq);
        SetUpgradeEffect(GetNodeOfFurniture(running.seq), false);
        if (const auto piece = FindFurniture(running.seq)) piece->usingType = UsingType::PlacedUpgrading;
    }
    for (const ServerHousePet& pet : visit.houseDeco->pets) {
        const auto timer = GetPetUpgradeTimer(pet.seq);
        if (!timer || !timer->IsUpgradable()) continue;
        // Rounds up to full seconds: 2001 ms gives 3, 2000 gives 2 and 0 gives 0.
        const int left = (pet.update_time + 999) / 1000;
        timer->StartUpgrade(left);
        // A pet that is already done gets its finished effect on the next line. Marking it as
        // noticed keeps OnFixedStep from showing the effect a second time.
        timer->isNoticed = left <= 0;
        SetUpgradeEffect(GetNodeOfPet(pet.seq), timer->isNoticed);
    }
    if (!houseData().isUpgrading) return;
    houseUpgradeTimer = std::make_shared<HouseUpgradeTimer>(static_cast<float>(houseData().updateTime / 1000));
    // A seq of 0 is an empty place in the list, and pets that can't be found are left out too.
    for (const int64_t seq : houseData().petSeq)
        if (const Pet pet = seq != 0 ? FindPet(seq) : nullptr) houseUpgradingPetList.push_back(pet);
    onHouseUpgradeStarted();
}

// House.

void GameScene_House::StartHouseUpgrade(std::vector<Pet> usedPetList) {
    // The duration comes from the present grade, so houseGradeData must be set.
    houseUpgradeTimer = std::make_shared<HouseUpgradeTimer>(static_cast<float>(houseGradeData->upgrade_time));
    houseUpgradingPetList = std::move(usedPetList);
    for (const Pet& pet : houseUpgradingPetList) Change(pet, PetHousingState::None, PetHousingState::HouseUpgrade);
    onHouseUpgradeStarted();
}

void GameScene_House::FinishHouseUpgrade() {
    // The timer doubles as the sign that an upgrade is running, so a second call ends here.
    if (!houseUpgradeTimer) return;
    OrvaneUIManager::OpenUIControl(
        // this popup shows the house's next grade, so open it before the upgrade
        UIControlType::GAME_POPUP_HOUSING_HOUSE_UPGRADE_RESULT);
    houseUpgradeTimer->Finish();
    houseUpgradeTimer = nullptr;
    // The grade rises even if the table has no entry for it. The old grade data is then kept, so
    // the pointer doesn't become null.
    const HouseGradeData* next = HousingDataManager::Instance()->GetHouseGradeDataByGrade(++houseData().houseGrade);
    if (next) houseGradeData = next;
    // The member is emptied before the handlers of onHouseUpgradeFinished run, and the pets are
    // free again by then.
    for (const Pet& pet : std::exchange(houseUpgradingPetList, {}))
        Change(pet, PetHousingState::HouseUpgrade, PetHousingState::None);
    onHouseUpgradeFinished();
}

// Furniture.

void GameScene_House::StartFurnitureUpgrade(FurnitureInvenData& piece, const std::vector<int64_t>& usedPetList) {
    for (const int64_t seq : usedPetList)
        Change(FindPet(seq), PetHousingState::None, PetHousingState::FurnitureUpgrade);
    const auto timer = GetFurnitureUpgradeTimer(piece.seq);
    // A piece must be placed and not yet upgrading. This also keeps a running timer from being
    // started anew.
    if (piece.usingType != UsingType::Placed || !timer) return;
    piece.usingType = UsingType::PlacedUpgrading;
    timer->StartUpgrading(static_cast<float>(piece.furniData->upgrade_time), usedPetList);
    SetUpgradeEffect(GetNodeOfFurniture(piece.seq), false);
}

// Ends the work, frees the pets and moves the piece to its next stage. A piece that isn't
// upgrading is ignored, so a repeated call can't upgrade twice.
void GameScene_House::FinishFurnitureUpgrade(int64_t seq) {
    const auto piece = FindFurniture(seq);
    if (!piece || !piece->IsUpgrading()) return;
    piece->usingType = UsingType::Placed;
    if (const auto node = GetNodeOfFurniture(seq)) node->shower->HideUpgradeEffect();
    if (const auto timer = GetFurnitureUpgradeTimer(seq)) {
        timer->StopUpgrading();
        // Pets that have since changed to another state keep it.
        for (const int64_t pet : timer->petSeqList)
            Change(FindPet(pet), PetHousingState::FurnitureUpgrade, PetHousingState::None);
    }
    // Read before Upgrade, which can change furniData. With a total of 100 and a piece going from
    // 10 to 15 points, the new total is 100 - 10 + 15 = 105.
    const int before = piece->furniData->furni_point;
    piece->Upgrade();
    const int after = ServerDecoPoint - before + piece->furniData->furni_point;
    // Needs the old ServerDecoPoint, so it comes before the assignment at the end. There the total
    // is set to the sum counted afresh from the pieces.
    HousingDecoChangingResultUI::ShowUIIfNeed(ServerDecoPoint, after);
    TakeDecoPoints(after);
    UpdateDecoPoint();
    ServerDecoPoint = HousingDecoPoint;
}

// Pets.

void GameScene_House::StartGrowing(const UserPetData& pet) {
    const auto timer = GetPetUpgradeTimer(pet.m_nSeq);
    if (!timer) return Debugs::LogError(Format("[GameScene_House]StartGrowing-upgradeTimer Error:{0}", pet.m_nSeq));
    // A timer that runs isn't restarted, and a pet that can't grow further has nothing to start.
    if (timer->IsUpgrading || !timer->IsUpgradable()) return;
    timer->StartUpgrade();
    SetUpgradeEffect(GetNodeOfPet(pet.m_nSeq), false);
}

// Resets the pet's timer once its experience has been taken. If the pet can go on growing, the
// working effect replaces the finished one; otherwise the effect is removed.
void GameScene_House::GetPetEXP(const UserPetData& pet) {
    const auto timer = GetPetUpgradeTimer(pet.m_nSeq);
    if (!timer) return Debugs::LogError(Format("[GameScene_House]GetPetEXP-upgradeTimer Error:{0}", pet.m_nSeq));
    timer->ResetEXPTimer();
    const auto node = GetNodeOfPet(pet.m_nSeq);
    if (timer->IsUpgradable()) SetUpgradeEffect(node, false);
    else if (node) node->shower->HideUpgradeEffect();
}

void GameScene_House::OnFixedStep() {
    if (const auto timer = houseUpgradeTimer) timer->Update(); // copied, since a handler may finish the upgrade
    // In a visited house the timers of furniture and pets aren't stepped; the house's own timer
    // above is.
    if (!isMyHouse()) return;
    const auto step = [this](const auto& timers, const NodeMap& nodes) {
        std::vector<std::ranges::range_value_t<decltype(timers)>> atWork; // copied, since handlers may change the list
        std::ranges::copy_if(timers, std::back_inserter(atWork),
                             [](const auto& each) { return each.second->IsUpgrading; });
        for (const auto& [seq, timer] : atWork) {
            timer->Update();
            // exchange marks the timer in the same step as it tests it, so the finished effect
            // appears once. The time is tested first, or an unfinished timer would be marked too
            // early.
            if (timer->RemainTime() == 0 && !std::exchange(timer->isNoticed, true))
                SetUpgradeEffect(Find(nodes, seq), true);
        }
    };
    // The node may be missing, for instance while a piece is picked up. The timer is marked all
    // the same and no effect is shown.
    step(furnitureUpgradeTimerList, placedFurnitureNodeList);
    step(petUpgradeTimerList, petNodeList);
    if (stands) RememberEndOfWork();
}
