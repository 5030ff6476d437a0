#pragma once
#include "features/housing/hud/HousingSceneUI.h"
#include "features/housing/scene/HouseCommands.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/user/account/AccountDataManager.h"
#include "game/world/GameSettingsManager.h"
#include "sample/server/housing/House.h"
#include "tests/support/FieldTest.h"

struct Placed {
    int id;
    int x, y;
    HousingLayerType layer;
    int floor = 0;
};

/// A hero whose house is furnished.
class HouseWorld : public FieldTest {
protected:
    using enum HousingLayerType;
    static constexpr int Chair = 15001, Rug_ = 15003, Lantern = 15004, Table = 15005, Vase = 15007, Bed = 15010, Shelf = 15012, Clock = 15014,
                         Painting = 15015, Curtains = 15016, Fern = 15017, Pendulum = 15018, Sofa = 15019, Lamp = 15020, Chest = 15021;
    static std::vector<Placed> Room() {
        return {{Rug_, 19, 23, Rug},        {Table, 20, 18, MidFloor},  {Vase, 22, 16, MidFloor},  {Chair, 26, 18, MidFloor},
                {Lantern, 24, 0, Ceiling}, {Shelf, 28, 12, BackFloor}, {Painting, 22, 8, Wall},   {Fern, 34, 23, FrontFloor},
                {Curtains, 32, 0, Curtain}, {Clock, 27, 6, Wall}};
    }
    bool hasMeans = false; // what the first upgrades need, diamonds among it
    static void GiveMeans(::User& user, OwnedCharacter& hero) {
        constexpr int twig = 4002, ore = 4003;
        hero.Give(user.world, twig, 60), hero.Give(user.world, ore, 20);
        for (int i = 0; i < 3; i++) Belongings::Of(user).GivePet(user.world, 9021);
        Belongings::Of(user).freeDia = 100;
    }
    void EnterFurnished(std::vector<Placed> furniture, std::array<int, 3> widths = {40, 0, 0}, int grade = 1) {
        UseScreen(1280, 720);
        Join({.level = 30, .gold = 5000, .more = [=, this](::User& user, OwnedCharacter& hero) {
                  House& house = House::Of(user);
                  house.Buy(50001);
                  house.widths = widths, house.grade = grade;
                  for (const auto& [id, x, y, layer, floor] : furniture) {
                      House::Furniture& piece = house.Give(user.world, id);
                      piece.isPlaced = true;
                      piece.x = static_cast<int16_t>(x), piece.y = static_cast<int16_t>(floor * 32 + y);
                      piece.layer = static_cast<uint8_t>(layer);
                  }
                  if (hasMeans) GiveMeans(user, hero);
              }});
        Wait(3);
        GoHome();
    }
    static void AddPet(::User& user, int kind, int x) { // it has learnt something already
        OwnedPet& pet = Belongings::Of(user).GivePet(user.world, kind);
        pet.cid = -3;
        House::Of(user).pets.push_back({pet.serial, 0, 21, static_cast<uint8_t>(x)});
    }
    void GoHome() {
        HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
        UntilHome();
    }
    void UntilHome() {
        ASSERT_TRUE(UntilScene(GameScene::House));
        ASSERT_TRUE(Until([] { return GameSettingsManager::Instance()->loaded && GameScene_House::Shown()->stageBatcher; }));
        Wait(3);
    }
    /// On that cell of a floor.
    void StandAt(int x, int y, int floor = 0) {
        Me().playerMovement->Init(Vector3{0.32f * (static_cast<float>(x) + 0.5f), -0.16f * static_cast<float>(68 - 32 * floor + y), -6});
        Wait(1);
    }
    static GameScene_House& Home() { return *GameScene_House::Shown(); }
};
