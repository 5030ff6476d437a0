#include "engine/Clock.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "tests/game/world/MapWorld.h"

#include <random>
#include <set>

namespace {

/// Runs only the fixed steps of the movement, so that minutes pass quickly.
class RandomInputTest : public MapWorld, public testing::WithParamInterface<int> {
protected:
    void FixedStep() {
        Clock::Advance(0.02);
        Clock::BeginFrame();
        while (Clock::BeginFixedStep()) movement->OnFixedUpdate();
        Clock::EndFixedSteps();
    }
    void Keep(int horizontal, int vertical, bool jump, int steps) {
        movement->SetInput(HORIZONTALINPUT{horizontal}, VERTICALINPUT{vertical}, jump);
        while (steps-- > 0 && !HasFailure()) {
            FixedStep();
            const MapCell cell = Cell();
            const Vector2 at = movement->PlayerPosition();
            EXPECT_FALSE(world->TileAt(cell.x, cell.y).IsWall()) << at.x << ", " << at.y;
            EXPECT_TRUE(GroundBelow(cell)) << "below the ground at " << at.x << ", " << at.y;
            states.insert(movement->nowMovementState());
            columns.insert(cell.x);
        }
    }
    MapCell Cell() const { return MapGrid::CellAt(movement->PlayerPosition()); }
    bool GroundBelow(MapCell cell) const {
        for (int row = cell.y - 1; row <= world->mapHeight; row++)
            if (world->TileAt(cell.x, row).IsLand() || world->TileAt(cell.x, row).IsWall()) return true;
        return false;
    }

    Ref<PlayerMovement> movement = walker->Add<PlayerMovement>();
    std::set<MovementStates> states;
    std::set<int> columns;
};

TEST_P(RandomInputTest, TenMinutesOfRandomInputNeverGetStuck) {
    Enter(GetParam());
    movement->SetStateContainer(std::make_shared<CharacterStateContainer>());
    movement->Init(Vector3{2, -7.8f, 0});
    std::mt19937 dice(GetParam());
    const auto roll = [&](int sides) { return static_cast<int>(dice() % sides); };
    for (int round = 0, drift = 1; round < 30 && !HasFailure(); round++) {
        if (Cell().x > world->mapWidth - 6) drift = -1;
        if (Cell().x < 6) drift = 1;
        for (const double end = Clock::Time() + 16; Clock::Time() < end && !HasFailure();)
            Keep(roll(3) ? roll(3) - 1 : drift, roll(3) - 1, roll(3) == 0, 1 + roll(40));

        // Wherever the character is now, it must come to rest, and then be able to jump.
        Keep(0, 0, false, 150);
        EXPECT_THAT(movement->nowMovementState(), testing::AnyOf(MovementStates::Idle, MovementStates::Climb));
        const float rest = movement->PlayerPosition().y;
        Keep(0, 0, true, 3);
        EXPECT_LT(movement->PlayerPosition().y, rest);
        Keep(drift, 0, false, 50);
    }
    EXPECT_EQ(states.size(), 4u);
    EXPECT_GT(std::ssize(columns), world->mapWidth * 3 / 4);
}

INSTANTIATE_TEST_SUITE_P(SampleMaps, RandomInputTest, testing::Values(101, 102, 103, 201));

} // namespace
