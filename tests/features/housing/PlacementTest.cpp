/*
 * Checks where furniture and pets can stand in a house, on a floor 48 cells wide. A test builds a
 * piece from rows of cells, moves it with Fits or Put, and then asks the floor which cells are
 * still free. The pieces share the fixture's floor and pet arranger, so placing one changes what
 * fits next. A position is the upper left cell of a piece, so the row it stands on is y plus the
 * index of its base row. Sorting, cell sets and footprints are tested without the fixture.
 */
#include "features/housing/placement/FurnitureArranger.h"
#include "features/housing/placement/HouseFurniture.h"
#include "ground/data/tables/housing/FurnitureATR.h"

#include <gmock/gmock.h>

using enum HousingLayerType;
using testing::ElementsAre, testing::FieldsAre, testing::IsEmpty;
using Node = PlacingPhysics2D;
using Type = eFurnitureType;

namespace {

constexpr int Root = 32, Top = 195; // furniture and people can stand on `Top`

// Spreads one value per row over the width, in row order: Rows(2, {195, 32}) gives 195, 195, 32,
// 32.
std::vector<int> Rows(int width, std::vector<int> rows) {
    std::vector<int> cells;
    for (const int row : rows) cells.insert(cells.end(), width, row);
    return cells;
}

/// One floor of a house, 48 cells wide, and the furniture on it.
class PlacementTest : public testing::Test {
protected:
    // Each pair is a width and one value per row, and becomes a footprint of its own. Several
    // pairs make a piece that stands in several layers, as in Bed.
    std::unique_ptr<Node> Make(std::vector<std::pair<int, std::vector<int>>> groups,
                               eFurnitureLayer layer = eFurnitureLayer::Floor, Type type = Type::Furniture) {
        std::vector<ATRRefinery> footprints;
        for (const auto& [width, rows] : groups)
            footprints.emplace_back(FurnitureATR::MakeATR(width, static_cast<int>(rows.size()), 0, Rows(width, rows)),
                                    layer);
        auto node = std::make_unique<Node>(std::move(footprints), layer, type);
        node->SetArranger(&floor, &pets);
        return node;
    }
    /// Returns a table, four cells wide, with a top that is four rows above the ground.
    std::unique_ptr<Node> Table() { return Make({{4, {Top, 0, 0, 0, Root}}}); }
    std::unique_ptr<Node> Vase() { return Make({{1, {0, Root}}}, eFurnitureLayer::Floor, Type::Decoration); }
    std::unique_ptr<Node> Pet() { return Make({{1, {0, Root}}}, eFurnitureLayer::Floor, Type::Pet); }
    /// Returns a bed with a base in each of the floor's three layers, which are 2 and 4 rows apart.
    std::unique_ptr<Node> Bed() {
        return Make({{3, {Root, 0, 0, 0, 0, 0, 0}}, {3, {0, 0, Root, 0, 0, 0, 0}}, {3, {0, 0, 0, 0, 0, 0, Root}}});
    }
    // Asking moves the piece, and it stays at the tried position even if it doesn't fit. Put
    // relies on this, as PutInNode takes no position.
    static bool Fits(Node& node, int x, int y, HousingLayerType layer = MidFloor) {
        node.MoveTo({x, y}, layer);
        return node.IsPlaceable(layer);
    }
    static void Put(Node& node, int x, int y, HousingLayerType layer = MidFloor) {
        // A failed ASSERT returns from Put alone: PutInNode is skipped, but the calling test goes
        // on.
        ASSERT_TRUE(Fits(node, x, y, layer)) << x << ", " << y;
        node.PutInNode();
    }
    int Free(HousingLayerType layer = MidFloor) const { return floor.GetUnusedPlaceableList(layer).Count(); }

    FurnitureArranger floor{48};
    PetArranger pets;
};

// The bottom edge, y plus height, decides: 10 for the shelf and 24 for both rug and lamp. The lamp
// wins the tie because its x of 25 is left of 30.
TEST(HouseFurnitureTest, LowestThenLeftmostFurnitureIsSortedFirst) {
    const HouseFurniture shelf{.seq = 1, .x = 20, .y = 4, .height = 6}, rug{.seq = 2, .x = 30, .y = 22, .height = 2},
        lamp{.seq = 3, .x = 25, .y = 14, .height = 10};
    std::vector all{shelf, rug, lamp};
    std::ranges::sort(all, std::less());
    EXPECT_THAT(all, ElementsAre(testing::Field(&HouseFurniture::seq, 3), testing::Field(&HouseFurniture::seq, 2),
                                 testing::Field(&HouseFurniture::seq, 1)));
}

// Columns 18 to 45 are free, both included. MidFloor is the single row 22, hence the 28 free cells
// that later tests start from.
TEST_F(PlacementTest, EmptyFloorHasFreeCellsInEachLayer) {
    const struct {
        HousingLayerType layer;
        int top, bottom;
    } lines[] = {{Rug, 20, 27},      {Wall, 0, 19},        {Curtain, 0, 0}, {BackFloor, 20, 20},
                 {MidFloor, 22, 22}, {FrontFloor, 26, 26}, {Ceiling, 0, 0}};
    for (const auto& [layer, top, bottom] : lines)
        EXPECT_EQ(floor.GetUnusedPlaceableList(layer), CellSet::Rectangle(18, 45, top, bottom)) << TextOf(layer);
    EXPECT_TRUE(floor.GetUnusedPlaceableList(None).Empty());
    EXPECT_EQ(FurnitureArranger(20).GetUnusedPlaceableList(Wall).Count(), 0);
}

TEST_F(PlacementTest, VaseFitsOnATableButNotInsideIt) {
    const auto table = Table(), other = Table();
    const auto vase = Vase(), second = Vase();
    // The base is four rows below y, so y 18 puts it on the ground in row 22 and y 17 leaves it
    // too high. At x 42 the table covers columns 42 to 45; x 43 would reach 46, and x 17 starts
    // left of the first free column.
    for (const auto& [x, y, fits] :
         {std::tuple(20, 18, true), {42, 18, true}, {43, 18, false}, {17, 18, false}, {20, 17, false}})
        EXPECT_EQ(Fits(*table, x, y), fits) << x << ", " << y;
    Put(*table, 20, 18);
    EXPECT_EQ(Free(), 28 - 4 + 4) << "the ground under the table is taken, but its top is free";
    EXPECT_THAT(floor.GetMovementATRList(), testing::Each(FieldsAre(3, testing::_, 18)));

    Put(*vase, 21, 17);
    EXPECT_EQ(Free(), 27);
    EXPECT_THAT(vase->Parents(), ElementsAre(table.get()));
    EXPECT_FALSE(Fits(*second, 21, 17)) << "this place is taken";
    EXPECT_FALSE(Fits(*second, 20, 21)) << "the vase would be inside the table";
    EXPECT_FALSE(Fits(*other, 23, 18)) << "both would be inside the table";
    EXPECT_TRUE(Fits(*other, 24, 18));
    // IsUnplaceable tells whether a piece can be taken away, which the vase on the table prevents
    // until it is removed itself.
    EXPECT_FALSE(table->IsUnplaceable());

    vase->PutOutNode();
    EXPECT_TRUE(table->IsUnplaceable());
    EXPECT_EQ(Free(), 28);
    table->PutOutNode();
    EXPECT_THAT(floor.GetMovementATRList(), IsEmpty());
}

TEST_F(PlacementTest, FurnitureAcrossLayersNeedsThemAllFree) {
    const auto bed = Bed();
    const auto front = Vase(), back = Vase();
    // The vase's base is in column 31 of row 26. The bed at 30, 20 needs that cell, as its three
    // bases land on rows 20, 22 and 26.
    Put(*front, 31, 25, FrontFloor);
    EXPECT_FALSE(Fits(*bed, 30, 20));
    front->PutOutNode();
    Put(*bed, 30, 20);
    EXPECT_FALSE(Fits(*back, 31, 19, BackFloor));
    EXPECT_EQ(bed->multiLayerRank, 1);
    EXPECT_EQ(Free(BackFloor) + Free(MidFloor) + Free(FrontFloor), 3 * 25);
}

TEST_F(PlacementTest, FurnitureOnTopIsDrawnLater) {
    const auto table = Table(), chest = Make({{2, {Top, Root}}});
    const auto vase = Vase();
    Put(*table, 20, 18);
    // The chest's base lands on row 18, the table's top, and its own top is row 17. The vase at y
    // 16 stands on that, which makes a pile with ranks 0, 1 and 2.
    Put(*chest, 20, 17);
    Put(*vase, 21, 16);
    EXPECT_THAT((std::vector{table->rank, chest->rank, vase->rank}), ElementsAre(0, 1, 2));
    vase->PutOutNode();
    Put(*vase, 30, 21);
    EXPECT_EQ(vase->rank, 0) << "the vase is on the ground now";
}

TEST_F(PlacementTest, LoadedFurnitureIsPlacedAndInvalidPiecesAreReported) {
    const auto table = Table(), lost = Table();
    const auto vase = Vase();
    int told = 0;
    for (Node* node : {table.get(), vase.get(), lost.get()}) node->onPlaced.Add(nullptr, [&](Node&) { told++; });
    table->MoveTo({20, 18}, MidFloor);
    vase->MoveTo({20, 17}, MidFloor);
    // The base would be in row 9, far above the ground in row 22, so this table can't be placed.
    lost->MoveTo({30, 5}, MidFloor);
    for (int i = 0; i < 2; i++) {
        EXPECT_THAT(floor.PutInNodeForInit({table.get(), vase.get(), lost.get()}), ElementsAre(lost.get()));
        // onPlaced is called for the rejected piece too. The counter goes back to 0, as the second
        // round repeats the same load after ResetFurnitures.
        EXPECT_EQ(std::exchange(told, 0), 3);
        EXPECT_TRUE(vase->IsPlaced() && !lost->IsPlaced() && !lost->IsValid);
        floor.ResetFurnitures();
        EXPECT_EQ(Free(), 28);
    }
}

TEST_F(PlacementTest, PetsCanStandOnFurnitureButNotOnEachOther) {
    const auto table = Table();
    const auto pet = Pet(), second = Pet();
    Put(*table, 20, 18);
    Put(*pet, 21, 17);
    EXPECT_FALSE(Fits(*second, 21, 17));
    EXPECT_TRUE(Fits(*second, 22, 17));
    // The base would be in row 21, between the table's top in row 18 and the ground in row 22.
    EXPECT_FALSE(Fits(*second, 22, 20));
    EXPECT_TRUE(table->IsUnplaceable()) << "the pet on the table must not keep it from being taken away";
}

TEST_F(PlacementTest, FloorCanBeNarrowedOnlyWhereItIsEmpty) {
    const auto picture = Make({{2, {Root, Root}}}, eFurnitureLayer::Wall);
    // Narrowing drops columns 38 to 45. At x 37 the picture covers 37 and 38 and is in the way; at
    // x 36 it ends at 37 and can stay.
    Put(*picture, 37, 3, Wall);
    EXPECT_FALSE(floor.IsContractable());
    picture->PutOutNode();
    Put(*picture, 36, 3, Wall);
    EXPECT_TRUE(floor.IsContractable());
    floor.Contract();
    EXPECT_EQ(Free(Wall), 20 * 20 - 4);
    floor.Expand();
    EXPECT_EQ(Free(Wall), 28 * 20 - 4);
}

TEST_F(PlacementTest, DestroyingAPieceOrTheHouseLeavesNothingBehind) {
    auto table = Table();
    const auto vase = Vase();
    Put(*table, 20, 18);
    Put(*vase, 21, 17);
    // The table is destroyed while it carries the vase. It must leave the vase's parents, or a
    // dangling pointer would remain there, and give back its ground cells.
    table.reset();
    EXPECT_THAT(vase->Parents(), IsEmpty());
    EXPECT_EQ(Free(), 28);
    auto house = std::make_unique<FurnitureArranger>(48);
    const auto chair = Vase();
    chair->SetArranger(house.get(), &pets);
    Put(*chair, 21, 21);
    // Here the chair outlives its house, so it must no longer use the arranger when it is asked
    // whether it can be placed.
    house.reset();
    EXPECT_FALSE(chair->IsPlaced() || chair->IsPlaceable(MidFloor));
}

TEST(CellSetTest, RunsAreSortedRowByRow) {
    // Neighbours join only within a row, so {95, 3} and {0, 4} stay apart. Columns -1 and 96 and
    // row 32 are outside the grid and are dropped.
    const CellSet cells({{22, 22}, {20, 22}, {21, 22}, {25, 22}, {20, 26}, {95, 3}, {0, 4}, {-1, 5}, {96, 5}, {4, 32}});
    EXPECT_THAT(cells.Runs(), ElementsAre(CellRun{{95, 3}, 1}, CellRun{{0, 4}, 1}, CellRun{{20, 22}, 3},
                                          CellRun{{25, 22}, 1}, CellRun{{20, 26}, 1}));
    EXPECT_EQ(CellSet(cells.List()), cells);
}

TEST(ATRRefineryTest, FloorFurnitureStartsAtItsFirstSurface) {
    // The three rows are 1, 195, then 195, 32, then 32, 300. The first column has its first
    // surface in the second row, so a floor piece loses the top row and keeps 4 of 6 cells.
    const auto atr = FurnitureATR::MakeATR(2, 3, 0, {1, Top, Top, Root, Root, 300});
    EXPECT_EQ(ATRRefinery(atr, eFurnitureLayer::Floor).cells.size(), 4u)
        << "the floor piece starts at the first surface of its first column";
    EXPECT_EQ(ATRRefinery(atr, eFurnitureLayer::Wall).cells.size(), 6u);
    // A value is cut to one byte: 300 - 256 = 44.
    EXPECT_EQ(atr.GetATR().back(), 44);
}

} // namespace
