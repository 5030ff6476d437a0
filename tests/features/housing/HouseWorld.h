#pragma once
#include "features/housing/hud/HousingSceneUI.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "features/housing/scene/HouseCommands.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/housing/FurniData.h"
#include "sample/server/housing/House.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/house/FurnitureInvenData.h"

struct Placed {
    int id;
    int x, y;
    HousingLayerType layer;
    int floor = 0;
};

/// A character with a furnished house.
class HouseWorld : public FieldTest {
protected:
    using FieldTest::FieldTest;
    using enum HousingLayerType;
    static constexpr int Chair = 15001, Rug_ = 15003, Lantern = 15004, Table = 15005, Vase = 15007, Bed = 15010,
                         Shelf = 15012, Clock = 15014, Painting = 15015, Curtains = 15016, Fern = 15017,
                         Pendulum = 15018, Sofa = 15019, Lamp = 15020, Chest = 15021;
    static constexpr int Hat = 2221;
    static std::vector<Placed> Room() {
        return {{Rug_, 19, 23, Rug},       {Table, 20, 18, MidFloor},  {Vase, 22, 16, MidFloor},
                {Chair, 26, 18, MidFloor}, {Lantern, 24, 0, Ceiling},  {Shelf, 28, 12, BackFloor},
                {Painting, 22, 8, Wall},   {Fern, 34, 23, FrontFloor}, {Curtains, 32, 0, Curtain},
                {Clock, 27, 6, Wall}};
    }
    bool hasMeans = false; // whether the player owns what the first upgrades need, including diamonds
    int petAt = 0;         // the column where a pet lives; 0 means no pet
    static void GiveMeans(::User& user, OwnedCharacter& hero) {
        constexpr int twig = 4002, ore = 4003;
        hero.Give(user.world, Hat);
        hero.Give(user.world, twig, 60);
        hero.Give(user.world, ore, 20);
        for (int i = 0; i < 3; i++) Belongings::Of(user).GivePet(user.world, 9021);
        Belongings::Of(user).freeDia = 100;
    }
    void EnterFurnished(std::vector<Placed> furniture, std::array<int, 3> widths = {40, 0, 0}, int grade = 1) {
        UseScreen(1280, 720);
        Join({.level = 30, .gold = 5000, .more = [=, this](::User& user, OwnedCharacter& hero) {
                  House& house = House::Of(user);
                  house.Buy(50001);
                  house.widths = widths;
                  house.grade = grade;
                  for (const auto& [id, x, y, layer, floor] : furniture) {
                      House::Furniture& piece = house.Give(user.world, id);
                      piece.isPlaced = true;
                      piece.x = static_cast<int16_t>(x);
                      piece.y = static_cast<int16_t>(floor * 32 + y);
                      piece.layer = static_cast<uint8_t>(layer);
                  }
                  if (petAt != 0) AddPet(user, 9001, petAt);
                  if (hasMeans) GiveMeans(user, hero);
              }});
        Wait(3);
        GoHome();
    }
    static void AddPet(::User& user, int kind, int x) { // the pet has been there long enough to have learned something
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
        ASSERT_TRUE(
            Until([] { return GameSettingsManager::Instance()->loaded && GameScene_House::Shown()->stageBatcher; }));
        Wait(3);
    }
    /// Puts the character on that cell of a floor.
    void StandAt(int x, int y, int floor = 0) {
        Me().playerMovement->Init(
            Vector3{0.32f * (static_cast<float>(x) + 0.5f), -0.16f * static_cast<float>(68 - 32 * floor + y), -6});
        Wait(1);
    }
    static GameScene_House& Home() { return *GameScene_House::Shown(); }

    void GiveFurniture(std::vector<int> kinds) { // as furniture that isn't placed
        OnServer([&](::User& user) {
            for (const int kind : kinds) House::Of(user).Give(user.world, kind);
        });
    }
    static Ref<FObject> Standing(int kind) {
        for (const auto& piece : *AccountDataManager::Instance()->AccountHouse->furnitureInvenDataList)
            if (piece->furniData->furni_id == kind && piece->IsPlaced()) return Home().GetNodeOfFurniture(piece->seq);
        return nullptr;
    }
    /// Drags the piece that is being placed until its upper left corner is on that cell of the ground floor.
    void DragTo(const Ref<FObject>& node, XY cell) {
        const Vector2 from = PlaceOf(node->shower->uiItem);
        const Vector2 into{6, -4}; // to the middle of the cell, not just to its edge
        const Vector2 by = Vector2{25.6f * static_cast<float>(cell.x - node->Cell().x),
                                   -12.8f * static_cast<float>(cell.y - node->Cell().y)} +
                           into;
        Press(from);
        Wait(0.1);
        for (int i = 1; i <= 10; i++) {
            Move(from + by * (static_cast<float>(i) / 10));
            Wait(0.05);
        }
        Lift();
        Wait(0.5);
    }
    static Ref<FObject> Node(const char* name) { return Home().GetRootOfFloor(0)->Find(name)->Get<FObject>(); }

    /// Makes the server reply to this command with `answer`. Returns the previous answer.
    Answer SetAnswer(const Protocol* command, Answer answer) {
        server.Do([&](World& world) { std::swap(world.answers[command], answer); });
        return answer;
    }
    /// Runs `deeds` while the server refuses this command without doing anything.
    void WhileRefused(const Protocol* command, const std::function<void()>& deeds) {
        const Answer honest = SetAnswer(command, [](auto&&...) { throw Refused{ResultCode::NOT_VALUE}; });
        deeds();
        SetAnswer(command, honest);
    }
};
