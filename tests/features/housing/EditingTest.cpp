/*
 * Lets a finger drag a placed vase through a furnished house and checks where it may be put down.
 * Lift takes the piece out of the room and connects its touch events with the mover, DragIt plays
 * the finger, and the grid is worked out again as the piece moves. A piece must be lifted before
 * it is dragged and put back in before editing ends.
 */
#include "features/housing/editing/EditingModeGridShower.h"
#include "features/housing/editing/HousingEditing.h"
#include "features/housing/editing/NodeMover.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "tests/features/housing/HouseWorld.h"

namespace {

class EditingTest : public HouseWorld {
protected:
    /// Takes a piece of furniture from its place, so that the finger can move it.
    void Lift(const Ref<FObject>& node) {
        // The piece leaves the room first, so that it doesn't stand in its own way when the grid
        // is worked out.
        node->physicsComp->PutOutNode();
        node->shower->SetPlacingRenderOrder(IFurnitureShower::PlacingOrder);
        node->shower->onTouchDown = [this](FObject& touched) {
            mover.Start(touched, [](FObject& moved) { EditingModeGridShower::UpdateGrid(Home(), moved); });
        };
        node->shower->onTouchRelease = [this](FObject&) { mover.Finish(); };
        EditingModeGridShower::UpdateGrid(Home(), *node);
        Home().stageBatcher->SetDarkenEffectEnabled(true);
    }
    void DragIt(const Ref<FObject>& node, Vector2 by, int steps = 10) {
        const Vector2 from = PlaceOf(node->shower);
        Press(from);
        Wait(0.05);
        for (int i = 1; i <= steps; i++) {
            // Each position is calculated from the start and not from the last step, so rounding
            // doesn't add up and the last step ends exactly at the full distance.
            Move(from + by * (static_cast<float>(i) / static_cast<float>(steps)));
            Wait(0.05);
            // Nothing else drives this mover, so it has to be updated by hand after each step.
            mover.Update();
        }
        Player::Lift();
    }
    int scrolled = 0;
    NodeMover mover{[this](int side) { scrolled += side; }};
};

TEST_F(EditingTest, FurnitureFollowsTheFinger) {
    EnterFurnished(
        {{Table, 20, 18, MidFloor}, {Vase, 30, 20, MidFloor}, {Rug_, 19, 23, Rug}, {Fern, 28, 23, FrontFloor}});
    const auto vase = Home().GetPlacedFurniNodeList()[1];
    {
        // Editing lasts as long as this object. The Furnish button is hidden inside the block and
        // returns after it.
        const HousingEditing editing;
        Lift(vase);
        DragIt(vase, {-120, 60});
        Picture("house_editing");
        EXPECT_LT(vase->Cell().x, 27);
        // The finger stayed away from the edges of the screen, so the view mustn't have moved.
        EXPECT_EQ(scrolled, 0);
        EXPECT_EQ(EditingModeGridShower::ChooseLayer(*vase->physicsComp), None);
        vase->MoveTo({22, 16});
        EXPECT_EQ(EditingModeGridShower::ChooseLayer(*vase->physicsComp), MidFloor);
        // The filter rules out the one layer that would fit here, so no other may be chosen
        // instead.
        EXPECT_EQ(EditingModeGridShower::ChooseLayer(*vase->physicsComp, [](auto layer) { return layer != MidFloor; }),
                  None);
        vase->physicsComp->PutInNode();
        EXPECT_FALSE(Sees("Furnish"));
    }
    Wait(0.3);
    Picture("house_edited");
    EXPECT_TRUE(Sees("Furnish"));
    EXPECT_EQ(vase->physicsComp->Parents().size(), 1u);
}

} // namespace
