#pragma once
#include "engine/DateTime.h"
#include "features/housing/placement/FObjectSystem.h"
#include "features/housing/placement/FurnitureArranger.h"
#include "features/housing/placement/HousingGridShower.h"
#include "features/housing/scene/HouseDecoration.h"
#include "features/housing/scene/UpgradeTimers.h"
#include "game/hub/GameScene_Base.h"
#include "ground/net/RequestGuard.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/UserHouseData.h"

#include <map>

class OrvaneOnline_StageBatcher;
class PetUpgradeTimer;
class UserPetData;
struct MAPDATA;
struct HouseBG;
struct HouseGradeData;

/// Whether a floor can be made wider or narrower, or what prevents it.
enum class ExpansionCheckResult : int {
    Accepted,
    LimitedWidth,
    TooLong,
    TooShort,
    ShorterThanUpstairs,
    LongerThanDownstairs,
    FurniturePetPlaced,
    PlayerInPlace,
};

struct HouseSkinInvenData { // a skin that the player owns
    const HouseThemeData* data;
    bool isUsing = false;
};
struct BGSkinInvenData { // a background that the player owns
    const HouseBG* data;
    bool isUsing = false;
};

/*
A house, the player's own or another player's, with its furniture and pets. Its HUD, the editing modes and the windows
access the house only through this class: `GameScene_House::Shown()`.

The HUD and the windows send their own requests. When the server has agreed, they call a function here that changes the
house: StartHouseUpgrade, ExpandFloorWidth, ChangeHouseSkin... Only the layout is saved by this class, in one request.
*/
class GameScene_House : public GameScene_Base, public HouseFloors {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Nodes = std::vector<Ref<FObject>>;

    static Ref<GameScene_House> Shown(); // null outside a house
    /// The house that a push message is about. Null if the message was delayed, and the hero has gone to another house
    /// since.
    static Ref<GameScene_House> OfNews(const std::shared_ptr<GSObject>& push);

    // Visiting (GameScene_House.cpp).

    struct Visit {
        bool isMyHouse = true;
        std::shared_ptr<UserHouseData> houseData = std::make_shared<UserHouseData>();
        std::shared_ptr<HouseDecoration> houseDeco = std::make_shared<HouseDecoration>();
        std::string ownerName;
        int ownerCID = 0;
        double since = 0; // real time at which the server let the hero in
    };
    void Begin(Visit entered) { visit = std::move(entered); } // call before the house is built
    bool isMyHouse() const { return visit.isMyHouse; }
    UserHouseData& houseData() const { return *visit.houseData; }
    std::string OwnerFullName() const;
    const HouseGradeData* houseGradeData = nullptr;
    Ref<OrvaneOnline_StageBatcher> stageBatcher;

    using GameScene_Base::Init;
    void Init(Ref<OrvaneOnline_StageBatcher> stageBatcher); // call when the stage is built; adds the house's contents
    void OnHouseBuilt(Ref<OrvaneOnline_StageBatcher> stage) override { Init(stage); }
    void StartMap(const MAPDATA& map, const GSObject& contents); // called when the other visitors are known
    // sends the request; the hero stays in the house until the server agrees
    void ExitHouse();
    void LeaveThrough(const MAPEVENT&) override { ExitHouse(); }
    bool AskToLeave() override;
    void TearDown();
    void SetEnableNPCInHouse(bool value); // whether NPCs can be tapped

    // Furniture and pets (HouseNodes.cpp).

    int FloorCount() const { return houseData().floors; }
    int HouseWidth() const override { return houseData().HouseTileWidth(); }
    Ref<SceneObject> GetRootOfFloor(int floor) const override { return floorBases.at(floor); }
    /// A floor by index; exists until the hero leaves the house.
    const FurnitureArranger& GetATRQuery(int floor) const { return *furnitureArrangerList.at(floor); }
    bool Stands() const { return stands; } // false before Init, and once the player leaves
    HousingGridShower& GetGridShower() { return *gridShower; }
    void SetGridShowerFloor(int floor) { gridShower->SetParent(GetRootOfFloor(floor)); }

    Ref<FObject> GetNodeOfFurniture(int64_t seq) const { return Find(placedFurnitureNodeList, seq); }
    Ref<FObject> GetNodeOfPet(int64_t seq) const { return Find(petNodeList, seq); }
    Nodes GetPlacedFurniNodeList() const { return List(placedFurnitureNodeList); } // sorted by serial number
    Nodes GetPlacedPetNodeList() const { return List(petNodeList); }
    Nodes GetPlacedNodeList() const; // furniture, then pets
    void SetActiveLayer(HousingLayerType layer, bool active);
    void LetPetsWalk();                          // on the cells that are free now
    void Refurnish(const HouseDecoration& deco); // for changes to another player's house during a visit

    /// Passes the furniture to `onRefreshed`: the account's, linked to the objects in the house, or in another player's
    /// house the visible pieces.
    void GetHousingInven(std::function<void(FurnitureInven& all)> onRefreshed);
    std::shared_ptr<FurnitureInvenData> FindFurniture(int64_t seq) const;
    /// One of the player's pets, or in another player's house, a visible pet.
    Pet FindPet(int64_t seq) const;

    int HousingDecoPoint = 0; // for the current furniture
    int ServerDecoPoint = 0;  // for the last saved layout

    /// Saves the layout if it has changed, and passes the old and new deco points to `finished`. If saving fails,
    /// restores the last saved layout; `finished` is called in any case.
    void ApplyFurniturePlacing(std::function<void(int before, int after)> finished);
    void RestoreFurniturePlacing(); // back to the last saved layout

    // Size and appearance (HouseSize.cpp).

    ExpansionCheckResult IsExpandable(int targetFloor) const;
    ExpansionCheckResult IsContractable(int targetFloor) const;
    void ExpandFloor(); // adds a floor at the top
    void ExpandFloorWidth(int targetFloor);
    void ContractFloorWidth(int targetFloor);
    void Rebuild(const UserHouseData& now); // for changes to another player's house during a visit
    /// The floor that a row of the map is on. Rows start at the top.
    static int FloorOfRow(int y) { return 2 - (y < 4 ? 0 : (y - 4) / Constants::HousingValues::HouseFloorHeight); }

    using OnSkins = std::function<void(const std::vector<HouseSkinInvenData>&, const std::vector<BGSkinInvenData>&)>;
    void GetHousingSkin(OnSkins callback); // sorted by id; not called if the server refuses
    void ChangeHouseSkin(int id);
    void ChangeBGSkin(int id);

    // Upgrades in the player's own house (HouseWork.cpp).

    Signal<> onHouseUpgradeStarted, onHouseUpgradeFinished;
    std::shared_ptr<HouseUpgradeTimer> houseUpgradeTimer; // null if there is no upgrade
    bool IsUpgradingHouse() const { return houseUpgradeTimer != nullptr; }
    std::vector<Pet> houseUpgradingPetList;
    std::shared_ptr<FurnitureUpgradeTimer> GetFurnitureUpgradeTimer(int64_t seq) const; // null if unknown
    std::shared_ptr<PetUpgradeTimer> GetPetUpgradeTimer(int64_t seq) const;

    void StartHouseUpgrade(std::vector<Pet> usedPetList);
    void FinishHouseUpgrade();
    void StartFurnitureUpgrade(FurnitureInvenData& piece, const std::vector<int64_t>& usedPetList);
    void FinishFurnitureUpgrade(int64_t seq); // does nothing if there is no upgrade, so a second reply is harmless
    void StartGrowing(const UserPetData& pet);
    void GetPetEXP(const UserPetData& pet); // call after collecting the pet's experience

    void OnFixedStep() override;
    void OnDestroy() override;

private:
    using NodeMap = std::map<int64_t, Ref<FObject>>;
    struct NodePlacingData {
        int64_t seq;
        int floor;
        XY cell;
        HousingLayerType layer;
        bool operator==(const NodePlacingData&) const = default;
    };
    static Ref<FObject> Find(const NodeMap& nodes, int64_t seq);
    static Nodes List(const NodeMap& nodes);

    void AddArrangers(int floor);
    bool CreateFurnitures();
    void CreatePets();
    void ReplacePets(const std::vector<ServerHousePet>& pets);
    void Arrange(const Nodes& nodes);
    void LinkInventory();
    void RememberEndOfWork();
    void HideNPCs();

    void OnNodeCreated(FObject& node);
    void OnNodeDestroyed(FObject& node);
    void OnFurniturePlaced(FObject& node);
    void OnFurnitureUnplaced(FObject& node);
    void OnPetPlaced(FObject& node);
    void UpdateArrangerOfObject(FObject& node);
    void UpdateDecoPoint();
    static NodePlacingData PlaceOf(const FObject& node);
    void ApplyMovementATR();
    std::vector<std::vector<XYATR>> GetMovementATRLists() const;
    static void TakeDecoPoints(int points);

    void ChangeWidth(int floor, int step);
    void StartWorkOfEntry();
    void SetUpgradeEffect(const Ref<FObject>& node, bool isFinished);

    Visit visit;
    bool stands = false;
    DateTime endOfWork; // last saved; the last possible date if there is no work
    std::vector<Ref<SceneObject>> floorBases;
    std::vector<std::unique_ptr<FurnitureArranger>> furnitureArrangerList; // one per floor
    std::vector<std::unique_ptr<PetArranger>> petArrangerList;
    std::unique_ptr<HousingGridShower> gridShower;
    std::unique_ptr<FObjectSystem> fObjectSystem;
    FurnitureInven dummyFurniInven; // used in another player's house
    std::vector<Pet> dummyPetInven;
    std::vector<HouseSkinInvenData> houseSkinDataList;
    std::vector<BGSkinInvenData> houseBGDataList;
    std::vector<OnSkins> waitingForSkins;
    std::map<int64_t, std::shared_ptr<FurnitureUpgradeTimer>> furnitureUpgradeTimerList;
    std::map<int64_t, std::shared_ptr<PetUpgradeTimer>> petUpgradeTimerList;
    NodeMap petNodeList, placedFurnitureNodeList;
    std::vector<NodePlacingData> lastFurniturePlacingDataList; // the last saved layout
    RequestGuard saving, skins;
};
