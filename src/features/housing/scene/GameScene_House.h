#pragma once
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

/// Whether a floor may grow or shrink by a step, or what is in the way.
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

struct HouseSkinInvenData { // an owned skin
    const HouseThemeData* data;
    bool isUsing = false;
};
struct BGSkinInvenData { // and an owned background
    const HouseBG* data;
    bool isUsing = false;
};

/*
A house, the player's own or another's, with what stands there. Its HUD, the editing modes and the windows reach the
house only through here: `GameScene_House::Shown()`.

They send their requests themselves. Once the server has agreed, they call what changes the house here:
StartHouseUpgrade, ExpandFloorWidth, ChangeHouseSkin... Only the layout is saved here, all at once.
*/
class GameScene_House : public GameScene_Base, public HouseFloors {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Nodes = std::vector<Ref<FObject>>;

    static Ref<GameScene_House> Shown(); // absent outside a house
    /// The one that the server's news are about: they may have waited while the hero went on to the next house.
    static Ref<GameScene_House> OfNews(const std::shared_ptr<GSObject>& push);

    // The visit (GameScene_House.cpp).

    struct Visit {
        bool isMyHouse = true;
        std::shared_ptr<UserHouseData> houseData = std::make_shared<UserHouseData>();
        std::shared_ptr<HouseDecoration> houseDeco = std::make_shared<HouseDecoration>();
        std::string ownerName;
        int ownerCID = 0;
        double since = 0; // when the server let the hero in, in real time
    };
    void Begin(Visit entered) { visit = std::move(entered); } // before the house is built
    bool isMyHouse() const { return visit.isMyHouse; }
    UserHouseData& houseData() const { return *visit.houseData; }
    std::string OwnerFullName() const;
    const HouseGradeData* houseGradeData = nullptr;
    Ref<OrvaneOnline_StageBatcher> stageBatcher;

    using GameScene_Base::Init;
    void Init(Ref<OrvaneOnline_StageBatcher> stageBatcher); // the stage stands: now what is in it
    void OnHouseBuilt(Ref<OrvaneOnline_StageBatcher> stage) override { Init(stage); }
    void StartMap(const MAPDATA& map, const GSObject& contents); // those who are there have come
    void ExitHouse();                                            // asks the server; the house stands until that agrees
    void LeaveThrough(const MAPEVENT&) override { ExitHouse(); }
    bool AskToLeave() override;
    void TearDown();
    void SetEnableNPCInHouse(bool value); // whether they can be touched

    // What stands there (HouseNodes.cpp).

    int FloorCount() const { return houseData().floors; }
    int HouseWidth() const override { return houseData().HouseTileWidth(); }
    Ref<SceneObject> GetRootOfFloor(int floor) const override { return floorBases.at(floor); }
    /// The floor of that index; it lasts until the house is left.
    const FurnitureArranger& GetATRQuery(int floor) const { return *furnitureArrangerList.at(floor); }
    HousingGridShower& GetGridShower() { return *gridShower; }
    void SetGridShowerFloor(int floor) { gridShower->SetParent(GetRootOfFloor(floor)); }

    Ref<FObject> GetNodeOfFurniture(int64_t seq) const { return Find(placedFurnitureNodeList, seq); }
    Ref<FObject> GetNodeOfPet(int64_t seq) const { return Find(petNodeList, seq); }
    Nodes GetPlacedFurniNodeList() const { return List(placedFurnitureNodeList); } // by serial
    Nodes GetPlacedPetNodeList() const { return List(petNodeList); }
    Nodes GetPlacedNodeList() const; // furniture, then pets
    void SetActiveLayer(HousingLayerType layer, bool active);
    void LetPetsWalk(); // over what is free now
    void Refurnish(const HouseDecoration& deco); // another's house, while the player is there

    /// The furniture: the account's, each piece with its node; in another's house what is seen there.
    void GetHousingInven(std::function<void(FurnitureInven& all)> onRefreshed);
    std::shared_ptr<FurnitureInvenData> FindFurniture(int64_t seq) const;
    /// The owned pet, or in another's house the one that is seen there.
    Pet FindPet(int64_t seq) const;

    int HousingDecoPoint = 0; // of what stands there now
    int ServerDecoPoint = 0;  // as last saved

    /// Saves the layout, if it differs from the last one saved, and tells the deco points before and after. If that
    /// fails the house goes back to how it was; `finished` is called either way.
    void ApplyFurniturePlacing(std::function<void(int before, int after)> finished);
    void RestoreFurniturePlacing(); // back to the last one saved

    // Its size and looks (HouseSize.cpp).

    ExpansionCheckResult IsExpandable(int targetFloor) const;
    ExpansionCheckResult IsContractable(int targetFloor) const;
    void ExpandFloor(); // one more on top
    void ExpandFloorWidth(int targetFloor);
    void ContractFloorWidth(int targetFloor);
    void Rebuild(const UserHouseData& now); // another's house, while the player is there
    /// Which floor a map row is on. Rows count from the top.
    static int FloorOfRow(int y) { return 2 - (y < 4 ? 0 : (y - 4) / Constants::HousingValues::HouseFloorHeight); }

    using OnSkins = std::function<void(const std::vector<HouseSkinInvenData>&, const std::vector<BGSkinInvenData>&)>;
    void GetHousingSkin(OnSkins callback); // by id; nobody is called if the server refuses
    void ChangeHouseSkin(int id);
    void ChangeBGSkin(int id);

    // Work in the own house (HouseWork.cpp).

    Signal<> onHouseUpgradeStarted, onHouseUpgradeFinished;
    std::shared_ptr<HouseUpgradeTimer> houseUpgradeTimer; // null while none runs
    bool IsUpgradingHouse() const { return houseUpgradeTimer != nullptr; }
    std::vector<Pet> houseUpgradingPetList;
    std::shared_ptr<FurnitureUpgradeTimer> GetFurnitureUpgradeTimer(int64_t seq) const; // null for an unknown one
    std::shared_ptr<PetUpgradeTimer> GetPetUpgradeTimer(int64_t seq) const;

    void StartHouseUpgrade(std::vector<Pet> usedPetList);
    void FinishHouseUpgrade();
    void StartFurnitureUpgrade(FurnitureInvenData& piece, const std::vector<int64_t>& usedPetList);
    void FinishFurnitureUpgrade(int64_t seq); // nothing if none runs: a second reply does no harm
    void StartGrowing(const UserPetData& pet);
    void GetPetEXP(const UserPetData& pet); // it was collected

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
    void Clean();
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
    std::vector<Ref<SceneObject>> floorBases;
    std::vector<std::unique_ptr<FurnitureArranger>> furnitureArrangerList; // a floor each
    std::vector<std::unique_ptr<PetArranger>> petArrangerList;
    std::unique_ptr<HousingGridShower> gridShower;
    std::unique_ptr<FObjectSystem> fObjectSystem;
    FurnitureInven dummyFurniInven; // in another's house
    std::vector<Pet> dummyPetInven;
    std::vector<HouseSkinInvenData> houseSkinDataList;
    std::vector<BGSkinInvenData> houseBGDataList;
    std::vector<OnSkins> waitingForSkins;
    std::map<int64_t, std::shared_ptr<FurnitureUpgradeTimer>> furnitureUpgradeTimerList;
    std::map<int64_t, std::shared_ptr<PetUpgradeTimer>> petUpgradeTimerList;
    NodeMap petNodeList, placedFurnitureNodeList;
    std::vector<NodePlacingData> lastFurniturePlacingDataList; // as last saved
    RequestGuard saving, skins;
};
