#include "features/housing/scene/GameScene_House.h"

#include "engine/device/Preferences.h"
#include "features/housing/hud/HousingSceneUI.h"
#include "features/housing/placement/GamePetShower.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/scene/HouseWorkNotice.h"
#include "features/pet/growth/PetUpgradeTimer.h"
#include "game/character/player/CharacterManager.h"
#include "game/npc/NPCManager.h"
#include "game/travel/WayOut.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/PlayerNames.h"
#include "user/house/FurnitureInvenData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

COMPONENT(GameScene_House);

using namespace Constants::HousingValues;

Ref<GameScene_House> GameScene_House::Shown() {
    const auto scenes = GameSceneManager::Instance();
    return scenes->CurScene() == GameScene::House ? As<GameScene_House>(scenes->GameScene_Base) : nullptr;
}

std::string GameScene_House::OwnerFullName() const { return PlayerNames::Full(visit.ownerName, visit.ownerCID); }

void GameScene_House::Init(Ref<OrvaneOnline_StageBatcher> batcher) {
    stageBatcher = batcher;
    stands = true;
    fObjectSystem = std::make_unique<FObjectSystem>(*this);
    fObjectSystem->onFObjectCreated.Add(this, &GameScene_House::OnNodeCreated);
    fObjectSystem->onFObjectDestroyed.Add(this, &GameScene_House::OnNodeDestroyed);

    for (int floor = 0; floor < MaxFloor; floor++) {
        const auto base =
            floorBases.emplace_back(SceneObject::Create("Floor_" + std::to_string(floor) + "_Base", &Object()));
        base->SetLocalPosition({0, -0.16f * static_cast<float>(68 - HouseFloorHeight * floor), 0});
    }
    for (int floor = 0; floor < std::min(FloorCount(), MaxFloor); floor++) AddArrangers(floor);
    gridShower = std::make_unique<HousingGridShower>(floorBases[0]);

    if (!CreateFurnitures()) return ExitHouse();
    CreatePets();
    UpdateDecoPoint();
    ServerDecoPoint = HousingDecoPoint;
    static const HouseGradeData unknown{}; // has no permissions
    const HouseGradeData* grade = HousingDataManager::Instance()->GetHouseGradeDataByGrade(houseData().houseGrade);
    houseGradeData = grade ? grade : &unknown;
    ApplyMovementATR();
    if (const HouseThemeData* theme = houseData().GetHouseThemeData())
        SoundManager::Instance()->PlayMapBGM(theme->sound_group_id);
    if (isMyHouse()) {
        LinkInventory();
        StartWorkOfEntry();
        InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::HOUSING);
        RememberEndOfWork();
    } else {
        GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Add(this, &GameScene_House::HideNPCs);
    }
    if (const auto hud = HousingSceneUI::OfField()) {
        hud->Init(isMyHouse());
        hud->SetActiveMiniInfo(true);
    }
}

void GameScene_House::AddArrangers(int floor) {
    furnitureArrangerList.push_back(std::make_unique<FurnitureArranger>(houseData().floorWidth.at(floor)));
    petArrangerList.push_back(std::make_unique<PetArranger>());
}

/// Returns false if some furniture can't be shown. The hero then leaves, so that the player can't change this house.
bool GameScene_House::CreateFurnitures() {
    const auto tables = HousingDataManager::Instance();
    Nodes nodes;
    int64_t place = 0;
    for (const ServerHouseFurniture& entry : visit.houseDeco->furnitures) {
        const FurniData* kind = tables->GetFurniDataByID(isMyHouse() ? entry.id : entry.deco_id);
        const FurniData* look = entry.HasAppearanceChange() ? tables->GetFurniDataByID(entry.deco_id) : kind;
        if (!kind || !look || look->appear_id == 0)
            return Debugs::LogError("a house has furniture without a look"), false;
        const int64_t seq = isMyHouse() ? entry.seq : place++;
        const int layer = std::min<int>(entry.layer, HousingLayerCount - 1),
                  floor = std::min(entry.Floor(), FloorCount() - 1);
        if (!isMyHouse()) {
            const auto piece = dummyFurniInven.emplace_back(std::make_shared<FurnitureInvenData>());
            piece->seq = seq;
            piece->furniData = kind;
            piece->appearanceID = look->appear_id;
        }
        nodes.push_back(fObjectSystem->CreateFurniture(seq, *kind, look->appear_id, {entry.x, entry.Row()}, floor,
                                                       HousingLayerType{layer}, false));
        lastFurniturePlacingDataList.push_back(PlaceOf(*nodes.back()));
    }
    Arrange(nodes);
    return true;
}

void GameScene_House::Refurnish(const HouseDecoration& deco) {
    if (!stands) return;
    const auto hud = HousingSceneUI::OfField();
    if (hud) hud->SetActiveMiniInfo(false); // the thing that the popup describes may be gone
    const Nodes before = GetPlacedFurniNodeList();
    for (const auto& arranger : furnitureArrangerList) arranger->ResetFurnitures();
    for (const auto& node : before) node->DestroyObj();
    placedFurnitureNodeList.clear();
    dummyFurniInven.clear();
    lastFurniturePlacingDataList.clear();
    visit.houseDeco->furnitures = deco.furnitures;
    if (!CreateFurnitures()) return ExitHouse();
    UpdateDecoPoint();
    ApplyMovementATR();
    if (visit.houseDeco->pets == deco.pets) LetPetsWalk();
    else ReplacePets(deco.pets);
    if (hud) hud->SetActiveMiniInfo(true);
}

void GameScene_House::ReplacePets(const std::vector<ServerHousePet>& pets) {
    for (const auto& node : GetPlacedPetNodeList()) {
        node->physicsComp->PutOutNode();
        node->DestroyObj();
    }
    dummyPetInven.clear();
    visit.houseDeco->pets = pets;
    CreatePets();
}

void GameScene_House::CreatePets() {
    int64_t place = 0;
    for (const ServerHousePet& entry : visit.houseDeco->pets) {
        const int64_t seq = isMyHouse() ? entry.seq : place++;
        if (!isMyHouse()) dummyPetInven.push_back(std::make_shared<UserPetData>(0, entry.id, seq));
        const Pet pet = FindPet(seq);
        const PetGameData* kind = pet ? pet->m_PetData() : nullptr;
        if (!kind) continue;
        const int floor = std::min<int>(entry.floor, FloorCount() - 1);
        pet->m_HousingPlacedFloor = floor;
        fObjectSystem->CreatePetNode(seq, *kind, {entry.tilex, entry.tiley}, floor, false)->physicsComp->PutInNode();
    }
    LetPetsWalk();
}

void GameScene_House::HideNPCs() {
    GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Remove(this, &GameScene_House::HideNPCs);
    for (const auto& npc : NPCManager::Instance()->GetNpcControlList()) npc->Activate(false);
}

void GameScene_House::SetEnableNPCInHouse(bool value) {
    const auto npcs = NPCManager::Instance();
    if (!npcs) return; // the app is closing
    for (const auto& npc : npcs->GetNpcControlList())
        for (const auto& box : npc->Object().GetAllInChildren<BoxCollider>(true)) box->SetEnabled(value);
}

// Leaving.

void GameScene_House::ExitHouse() { HouseCommands::ExitHouse(); }

bool GameScene_House::AskToLeave() {
    static constexpr int leaveText = 261831;
    WayOut::Ask(leaveText, Bound(this, [this] { ExitHouse(); }), UIPriorType::system);
    return true;
}

/// Called in each fixed step, as the game can also end inside the house.
void GameScene_House::RememberEndOfWork() {
    int least = INT_MAX;
    const auto consider = [&](bool runs, int left) {
        if (runs && left > 0) least = std::min(least, left);
    };
    for (const auto& [seq, timer] : furnitureUpgradeTimerList) consider(timer->IsUpgrading, timer->RemainTime());
    for (const auto& [seq, timer] : petUpgradeTimerList) consider(timer->IsUpgrading, timer->RemainTime());
    if (houseUpgradeTimer) consider(true, houseUpgradeTimer->RemainTime());
    constexpr double precision = 2; // seconds; the timers count whole ones
    const DateTime end = least == INT_MAX ? DateTime::MaxValue() : ServerTime().AddSeconds(least);
    if (std::abs((end - endOfWork).TotalSeconds()) < precision) return;
    endOfWork = end;
    const auto notice = HouseWorkNotice::Instance();
    if (least == INT_MAX) {
        Preferences::Remove(HouseWorkNotice::UpgradeDateKey());
        notice->ResetNotRequiredDate();
    } else {
        Preferences::SetText(HouseWorkNotice::UpgradeDateKey(), end.ToString());
        notice->SetNotRequiredDate(end);
    }
    Preferences::Save();
}

void GameScene_House::TearDown() {
    if (!std::exchange(stands, false)) return;
    const auto account = AccountDataManager::Instance(); // null while the app is closing
    if (account && isMyHouse()) {
        const auto house = account->AccountHouse;
        if (house && house->IsInvenDataListReceived())
            for (const auto& piece : *house->furnitureInvenDataList) piece->fObject = nullptr;
    }
    if (const auto hud = HousingSceneUI::OfField()) {
        hud->SetActiveMiniInfo(false);
        hud->Clear();
    }
    furnitureUpgradeTimerList.clear();
    petUpgradeTimerList.clear();
    fObjectSystem->BeforeHouseExit();
    // Not with DestroyObj, which would remove the furniture and pets from the house.
    for (const auto& node : GetPlacedNodeList()) Destroy(&node->Object());
    placedFurnitureNodeList.clear();
    petNodeList.clear();
    furnitureArrangerList.clear();
    petArrangerList.clear();
    gridShower = nullptr;
    for (const auto& base : std::exchange(floorBases, {})) Destroy(base);
}

void GameScene_House::OnDestroy() { TearDown(); }
