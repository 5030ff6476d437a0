// Furniture and pets in a house, and saving the layout.
#include "features/housing/hud/HousingSceneUI.h"
#include "features/housing/placement/GamePetShower.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/windows/HousingDecoChangingResultUI.h"
#include "features/pet/growth/PetUpgradeTimer.h"
#include "game/character/player/CharacterManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/Protocol.h"
#include "user/account/AccountDataManager.h"
#include "user/house/FurnitureInvenData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

#include <set>

using UsingType = FurnitureInvenData::UsingType;

// Looks the seq up without adding an entry, so an unknown seq gives null and callers have to test
// the result.
Ref<FObject> GameScene_House::Find(const NodeMap& nodes, int64_t seq) {
    const auto found = nodes.find(seq);
    return found == nodes.end() ? nullptr : found->second;
}

// The result is a copy, so a caller may unplace or destroy nodes while walking it. Those actions
// erase entries from the maps, which would upset a loop over the map itself.
GameScene_House::Nodes GameScene_House::List(const NodeMap& nodes) {
    Nodes list;
    for (const auto& [seq, node] : nodes) list.push_back(node);
    return list;
}

// Furniture comes first and the pets follow, both taken from copies.
GameScene_House::Nodes GameScene_House::GetPlacedNodeList() const {
    Nodes all = GetPlacedFurniNodeList();
    const Nodes pets = GetPlacedPetNodeList();
    all.insert(all.end(), pets.begin(), pets.end());
    return all;
}

// Walks the placed pieces, so pets and a piece that is just being moved keep their visibility. The
// nodes are switched off but stay in the map, and still count for saving and for the deco points.
void GameScene_House::SetActiveLayer(HousingLayerType layer, bool active) {
    for (const auto& [seq, node] : placedFurnitureNodeList)
        if (node->physicsComp->LayerNodePlaced() == layer) node->Object().SetActive(active);
}

// Gives each pet the middle-layer cells of its floor that are free at this moment. The list
// doesn't follow later changes by itself, so ChangeWidth calls this again after it has altered a
// floor.
void GameScene_House::LetPetsWalk() {
    for (const auto& [seq, node] : petNodeList)
        As<GamePetShower>(node->shower)
            ->StartMoving(GetATRQuery(node->Floor()).GetUnusedPlaceableList(HousingLayerType::MidFloor));
}

// Inventory.

std::shared_ptr<FurnitureInvenData> GameScene_House::FindFurniture(int64_t seq) const {
    // In the player's own house the account's inventory is asked, elsewhere the list held by this
    // scene. Callers must expect null when the seq isn't there.
    if (isMyHouse()) return OwnHouse().FindFurniture(seq);
    const auto found = std::ranges::find(dummyFurniInven, seq, &FurnitureInvenData::seq);
    return found == dummyFurniInven.end() ? nullptr : *found;
}

GameScene_House::Pet GameScene_House::FindPet(int64_t seq) const {
    // Same split as in FindFurniture: the account's pets for the own house, the scene's list for a
    // visited one.
    if (isMyHouse()) return AccountDataManager::Instance()->AccountPet().GetPetBySeq(seq);
    const auto found = std::ranges::find(dummyPetInven, seq, &UserPetData::m_nSeq);
    return found == dummyPetInven.end() ? nullptr : *found;
}

// Renews the pointer from each inventory piece to its node, for the case where the inventory
// arrives when nodes already stand. A piece that isn't placed gets null, so no old pointer is left
// behind. Until the list has been received this does nothing.
void GameScene_House::LinkInventory() {
    const auto house = AccountDataManager::Instance()->AccountHouse;
    if (!house->IsInvenDataListReceived()) return;
    for (const auto& piece : *house->furnitureInvenDataList)
        piece->fObject = piece->IsPlaced() ? GetNodeOfFurniture(piece->seq) : nullptr;
}

void GameScene_House::GetHousingInven(std::function<void(FurnitureInven&)> onRefreshed) {
    // The void() gives both branches of the conditional the same type, so a missing callback
    // simply ends the call.
    if (!isMyHouse()) return onRefreshed ? onRefreshed(dummyFurniInven) : void();
    const auto house = AccountDataManager::Instance()->AccountHouse;
    if (house->IsInvenDataListReceived()) return house->GetHousingInven(std::move(onRefreshed));
    // This branch is the first load. The pieces are linked to their nodes before the caller's
    // callback runs, so the callback already finds fObject filled in.
    house->GetHousingInven(Bound(this, [this, onRefreshed = std::move(onRefreshed)](FurnitureInven& all) {
        LinkInventory();
        if (onRefreshed) onRefreshed(all);
    }));
}

// Objects are created and destroyed.

GameScene_House::NodePlacingData GameScene_House::PlaceOf(const FObject& node) {
    // Takes the snapshot that ApplyFurniturePlacing compares with the last saved one. Two
    // snapshots have to be equal for a piece to count as unmoved.
    return {node.seq, node.Floor(), node.Cell(), node.Layer()};
}

// Runs once at creation and again at each move, so a node that changes floors uses the arrangers
// of its new floor. A negative floor turns into a huge size_t and fails the range check, as does a
// floor that doesn't exist; the node then keeps the arrangers it had. Both arranger lists need an
// entry for each floor, since one check covers the two.
void GameScene_House::UpdateArrangerOfObject(FObject& node) {
    const auto floor = static_cast<size_t>(node.Floor());
    if (floor < furnitureArrangerList.size())
        node.physicsComp->SetArranger(furnitureArrangerList[floor].get(), petArrangerList[floor].get());
}

void GameScene_House::OnNodeCreated(FObject& node) {
    node.onMoved.Add(this, &GameScene_House::UpdateArrangerOfObject);
    // onMoved reports later moves, so the first arrangers have to be set by hand, before the node
    // is placed.
    UpdateArrangerOfObject(node);
    PlacingPhysics2D& placing = *node.physicsComp;
    if (node.isPet) {
        placing.onPlaced.Add(this, [this](PlacingPhysics2D& each) { OnPetPlaced(*each.fObject); });
        // In a visited house the account's pets aren't consulted, and the timer is made from the
        // seq alone. The same happens if the pet isn't found.
        const Pet pet = isMyHouse() ? FindPet(node.seq) : nullptr;
        petUpgradeTimerList[node.seq] =
            pet ? std::make_shared<PetUpgradeTimer>(pet) : std::make_shared<PetUpgradeTimer>(node.seq);
        petNodeList[node.seq] = &node;
        return;
    }
    placing.onPlaced.Add(this, [this](PlacingPhysics2D& each) { OnFurniturePlaced(*each.fObject); });
    placing.onUnplaced.Add(this, [this](PlacingPhysics2D& each) { OnFurnitureUnplaced(*each.fObject); });
    furnitureUpgradeTimerList[node.seq] = std::make_shared<FurnitureUpgradeTimer>(node.seq);
    // The piece counts as being placed until OnFurniturePlaced reports it. One that is upgrading
    // keeps its state, or the running work would be forgotten.
    if (const auto piece = isMyHouse() ? FindFurniture(node.seq) : nullptr; piece && !piece->IsUpgrading())
        piece->usingType = UsingType::Placing;
}

// Undoes what OnNodeCreated and the placing callbacks entered. The inventory piece itself lives on
// as unused.
void GameScene_House::OnNodeDestroyed(FObject& node) {
    if (node.isPet) {
        petNodeList.erase(node.seq);
        // erase returns the number of entries removed. Zero means that this pet has been dealt
        // with before or had no timer, and then the account's pet isn't touched again.
        if (!petUpgradeTimerList.erase(node.seq) || !isMyHouse()) return;
        if (const Pet pet = FindPet(node.seq)) {
            pet->SetHousingState(PetHousingState::None);
            pet->m_HousingPlacedFloor = -1;
        }
        return;
    }
    placedFurnitureNodeList.erase(node.seq);
    furnitureUpgradeTimerList.erase(node.seq);
    if (const auto piece = isMyHouse() ? FindFurniture(node.seq) : nullptr) {
        piece->usingType = UsingType::None;
        piece->fObject = nullptr;
    }
}

// Enters the node in the map of placed pieces, which is the basis for saving, layers and upgrade
// effects.
void GameScene_House::OnFurniturePlaced(FObject& node) {
    placedFurnitureNodeList[node.seq] = &node;
    if (const auto piece = isMyHouse() ? FindFurniture(node.seq) : nullptr) {
        const auto timer = GetFurnitureUpgradeTimer(node.seq);
        // A piece can be picked up and put down while its timer runs. It must get the upgrading
        // state back here, because FinishFurnitureUpgrade ignores a piece that isn't upgrading.
        piece->usingType = timer && timer->IsUpgrading ? UsingType::PlacedUpgrading : UsingType::Placed;
        piece->fObject = &node;
    }
    // Comes after the change of usingType, since the sum goes by the state of the pieces.
    UpdateDecoPoint();
}

// The node still exists and can be put down again, so its upgrade timer stays in the list and goes
// on. OnNodeDestroyed is what removes the timer.
void GameScene_House::OnFurnitureUnplaced(FObject& node) {
    placedFurnitureNodeList.erase(node.seq);
    if (const auto piece = isMyHouse() ? FindFurniture(node.seq) : nullptr) {
        piece->usingType = UsingType::Placing;
        piece->fObject = nullptr;
    }
    UpdateDecoPoint();
}

// Records the floor in the account's pet. OnNodeDestroyed sets it back to -1, which stands for no
// floor.
void GameScene_House::OnPetPlaced(FObject& node) {
    const Pet pet = isMyHouse() ? FindPet(node.seq) : nullptr;
    if (pet) {
        pet->SetHousingState(PetHousingState::PlayingInHouse);
        pet->m_HousingPlacedFloor = node.Floor();
    }
}

// Sums anew instead of adding differences, so calling it twice does no harm. With placed pieces of
// 10 and 25 points the result is 35.
void GameScene_House::UpdateDecoPoint() {
    HousingDecoPoint = 0;
    const auto house = AccountDataManager::Instance()->AccountHouse;
    if (isMyHouse() && house->IsInvenDataListReceived()) {
        for (const auto& piece : *house->furnitureInvenDataList)
            if (piece->IsPlaced()) HousingDecoPoint += piece->furniData->furni_point;
        return;
    }
    // Used for a visited house, and for the own house until the inventory has arrived. The table
    // id is in entry.id for the own house and in deco_id for a visited one. A kind that the table
    // doesn't know adds nothing.
    for (const ServerHouseFurniture& entry : visit.houseDeco->furnitures)
        if (const auto* kind = HousingDataManager::Instance()->GetFurniDataByID(isMyHouse() ? entry.id : entry.deco_id))
            HousingDecoPoint += kind->furni_point;
}

// Hands each floor's arranger all its nodes in one call. The raw pointers are good for the length
// of that call because the list of nodes keeps the owners alive. A node on a floor without an
// arranger is passed over.
void GameScene_House::Arrange(const Nodes& nodes) {
    for (int floor = 0; floor < std::ssize(furnitureArrangerList); floor++) {
        std::vector<PlacingPhysics2D*> there;
        for (const auto& node : nodes)
            if (node->Floor() == floor) there.push_back(node->physicsComp.get());
        // The arranger returns the nodes that it couldn't fit in. They are kept, but drawn grey
        // and in the order used for pieces being placed.
        for (const PlacingPhysics2D* lost : furnitureArrangerList[floor]->PutInNodeForInit(there)) {
            lost->fObject->shower->SetPlacingRenderOrder(IFurnitureShower::PlacingOrder);
            lost->fObject->shower->SetHighlightColor({0.5f, 0.5f, 0.5f, 1});
        }
    }
}

// The position in the outer list is the floor number, from the ground floor up.
std::vector<std::vector<XYATR>> GameScene_House::GetMovementATRLists() const {
    std::vector<std::vector<XYATR>> lists;
    for (const auto& arranger : furnitureArrangerList) lists.push_back(arranger->GetMovementATRList());
    return lists;
}

void GameScene_House::ApplyMovementATR() {
    if (stageBatcher) stageBatcher->ApplyMovementATR(GetMovementATRLists());
}

// Saving.

void GameScene_House::TakeDecoPoints(int points) {
    // Takes the new total, not a difference. The character's stats are refreshed in the same step
    // because they depend on the house's points.
    OwnHouse().SetHouse_deco_point(points);
    CharacterManager::Instance()->UpdateHouseOptionStat();
}

// Compares the placed furniture with the last saved layout and sends the difference. Say A, B and
// C were saved, and now A is unchanged, B stands elsewhere, C is gone and D is new: B goes into
// moved, D into added and C into removed. The callback gets the points before and after; equal
// numbers mean that nothing changed.
void GameScene_House::ApplyFurniturePlacing(std::function<void(int before, int after)> finished) {
    std::map<int64_t, NodePlacingData> gone;
    for (const NodePlacingData& saved : lastFurniturePlacingDataList) gone.emplace(saved.seq, saved);
    std::vector<NodePlacingData> now;
    std::vector<int64_t> removed;
    const auto moved = std::make_shared<GSArray>(), added = std::make_shared<GSArray>();
    for (const auto& [seq, node] : placedFurnitureNodeList) {
        const NodePlacingData place = now.emplace_back(PlaceOf(*node));
        // extract takes the entry out of the saved set even if the piece hasn't moved. What is
        // left in gone after the loop is therefore what the player removed.
        const auto before = gone.extract(seq);
        if (before && before.mapped() == place) continue;
        // The server gets one row number that counts through all floors. If a floor were 10 rows
        // high, row 3 on floor 2 would be sent as 23.
        const int packed = place.floor * Constants::HousingValues::HouseFloorHeight + place.cell.y;
        (before ? moved : added)
            ->AddGSObject(Keys({{"1", seq},
                                {"2", static_cast<int16_t>(place.cell.x)},
                                {"3", static_cast<int16_t>(packed)},
                                {"4", static_cast<uint8_t>(node->physicsComp->LayerNodePlaced())}}));
    }
    for (const auto& [seq, place] : gone) removed.push_back(seq);
    // With no difference there is no request, and the caller is answered at once.
    if (removed.empty() && moved->Size() == 0 && added->Size() == 0)
        return finished(HousingDecoPoint, HousingDecoPoint);

    // The walkable cells are updated without waiting for the server. A refusal has to undo this,
    // which is why the layout is restored first and the cells are applied once more below.
    ApplyMovementATR();
    // Captures nothing of the scene, so the account's points can be taken over independently of
    // it.
    const auto taken = [](const Record& reply) { TakeDecoPoints(reply->GetInt("1")); };
    const auto answered = [this, now, finished](const RequestGuard::Answer& answer) {
        if (!answer) {
            RestoreFurniturePlacing();
            ApplyMovementATR();
            return finished(ServerDecoPoint, ServerDecoPoint);
        }
        // Stores the layout as it was sent, not the present one, because the player may have moved
        // something since. The next save then finds that change.
        lastFurniturePlacingDataList = now;
        // The old total has to be read before it is overwritten. Going from 100 to 130, the
        // callback and the result window get 100 and 130.
        const int before = ServerDecoPoint;
        ServerDecoPoint = HousingDecoPoint = answer.reply->GetInt("1");
        finished(before, ServerDecoPoint);
        HousingDecoChangingResultUI::ShowUIIfNeed(before, ServerDecoPoint);
    };
    AskAndTell(saving, Protocol::REQUEST_BATCH_FURNITURE, Keys({{"1", removed}, {"2", moved}, {"3", added}}), taken,
               Bound(this, answered));
}

// Brings the scene back to the last saved layout: pieces still standing are moved back, newly
// added ones destroyed, and removed ones created again from the inventory.
void GameScene_House::RestoreFurniturePlacing() {
    // A copy, because destroying a node erases it from the member map. Each saved piece is taken
    // out, and what remains was added after the last save.
    std::map<int64_t, Ref<FObject>> extra = placedFurnitureNodeList;
    // The arrangers are emptied before pieces move, so positions from the rejected layout don't
    // take up cells. Arrange fills them again at the end.
    for (const auto& arranger : furnitureArrangerList) arranger->ResetFurnitures();
    std::vector<std::pair<NodePlacingData, Ref<FObject>>> kept;
    for (const NodePlacingData& saved : lastFurniturePlacingDataList) {
        const auto node = extra.extract(saved.seq);
        // A null node marks a saved piece that the player has taken away since.
        kept.emplace_back(saved, node ? node.mapped() : nullptr);
    }
    for (const auto& [seq, node] : extra) node->DestroyObj();
    placedFurnitureNodeList.clear();

    Nodes nodes;
    for (const auto& [saved, standing] : kept) {
        // The inventory is needed just for pieces that must be created again. If it doesn't hold
        // such a piece, the piece is skipped.
        const auto piece = standing ? nullptr : FindFurniture(saved.seq);
        if (standing) standing->MoveTo(saved.cell, saved.floor, saved.layer);
        else if (!piece) continue;
        nodes.push_back(standing ? standing
                                 : fObjectSystem->CreateFurniture(saved.seq, *piece->furniData, piece->appearanceID,
                                                                  saved.cell, saved.floor, saved.layer, false));
    }
    Arrange(nodes);
}
