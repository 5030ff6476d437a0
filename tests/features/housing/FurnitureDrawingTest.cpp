/*
 * Checks that furniture looks the same whether it is built from a template or from table rows, and
 * that rows can be read back from placed objects. Drawn turns everything visible on a node into
 * comparable numbers, and AttachResourceObjects builds the parts that belong to one row. The first
 * test replaces the template's objects under the same node, so that both pictures are taken at the
 * same place.
 */
#include "engine/Numbers.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/housing/placement/GameFurnitureShower.h"
#include "features/housing/placement/OrvaneResourceData.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "tests/features/housing/HouseWorld.h"
#include "user/house/HouseHole.h"

namespace {

class FurnitureDrawingTest : public HouseWorld {
protected:
    /// Returns the position, size and drawing order of the node's sprites and holes.
    static std::multiset<std::array<int, 5>> Drawn(SceneObject& node) {
        // A multiset ignores the order of the children but still notices when a part is there
        // twice or is missing.
        std::multiset<std::array<int, 5>> all;
        const auto add = [&](const MeshRenderer& renderer, Vector2 middle, Vector2 size) {
            // Positions are relative to the node, so its place in the room doesn't matter.
            // Hundredths as whole numbers hide tiny differences between floats: 0.32 becomes 32.
            const Vector3 at = renderer.Object().Position() - node.Position();
            all.insert({RoundToInt((at.x + middle.x) * 100), RoundToInt((at.y + middle.y) * 100),
                        RoundToInt(size.x * 100), RoundToInt(size.y * 100), renderer.sortingOrder});
        };
        for (const auto& sprite : node.GetAllInChildren<Kit2dSprite>()) {
            const Bounds bounds = sprite->GetBounds();
            add(*sprite, bounds.center.XY(), bounds.Size().XY());
        }
        // Holes aren't sprites and have no bounds of that kind, so their own size is used, with
        // the middle at the object's position.
        for (const auto& hole : node.GetAllInChildren<HouseHole>()) add(*hole, {}, hole->size);
        return all;
    }
    static auto Fields(const FurnitureResourceData& row) {
        return std::tuple(row.resource, row.posx, row.posy, row.scalex, row.scaley, row.extra);
    }
};

TEST_F(FurnitureDrawingTest, RowsDrawTheSameAsTemplates) {
    EnterFurnished({{Rug_, 19, 23, Rug},
                    {Table, 20, 18, MidFloor},
                    {Vase, 22, 16, MidFloor},
                    {Bed, 28, 17, MidFloor},
                    {Pendulum, 36, 13, BackFloor},
                    {Lantern, 24, 0, Ceiling},
                    {Painting, 20, 8, Wall},
                    {Chest, 19, 23, FrontFloor},
                    {Clock, 34, 5, Wall},
                    {Curtains, 28, 0, Curtain},
                    {Fern, 24, 23, FrontFloor}},
                   {64, 0, 0}, 3);
    const auto tables = HousingDataManager::Instance();
    Home().GetHousingInven({});
    Wait(0.3);
    for (const auto& node : Home().GetPlacedFurniNodeList()) {
        SCOPED_TRACE(node->Object().name);
        const auto fromTemplate = Drawn(node->Object());
        // The template's objects must be gone at once. If they stayed until the end of the frame,
        // Drawn would count them together with the new ones.
        DestroyNow(node->Object().Child(0));
        // The rows belong to the look of a piece, which is found by its appearanceID.
        const auto* look = tables->GetFurnitureDataByID(Home().FindFurniture(node->seq)->appearanceID);
        for (const auto* row : GameFurnitureShower::GetResourceDataList(*look))
            As<GameFurnitureShower>(node->shower)->AttachResourceObjects(*row, node->Object());
        EXPECT_EQ(Drawn(node->Object()), fromTemplate);
    }
    Wait(0.2);
    Picture("house_from_rows");
}

TEST_F(FurnitureDrawingTest, RowsCanBeReadBackFromPlacedObjects) {
    EnterFurnished({{Chair, 22, 18, MidFloor}});
    const auto node = Home().GetPlacedFurniNodeList()[0];
    const FurnitureResourceData rows[] = {{1, 0, "chair", 0, 0, 0.32f, -0.5f, 1, 2, 0, 0},
                                          {2, 0, "mask", 0, 0, 1, 1, 1.5f, 0.5f, 0, -1},
                                          {3, 1, "wall_clock", 0, 0, 0.5f, -0.25f, 1, 1, 5000, 1},
                                          {4, 2, "pendulum_clock", 0, 0, 0.25f, 0.5f, 1, 1, 1, 0}};
    for (const FurnitureResourceData& row : rows) {
        As<GameFurnitureShower>(node->shower)->AttachResourceObjects(row, node->Object());
        // The objects of earlier rows stay under the node, so the newest marker is the last one.
        const auto marker = node->Object().GetAllInChildren<OrvaneResourceData>().back();
        // Only these two values are handed over. RefreshValues has to find the rest on the object
        // itself, and Fields compares just that rest.
        marker->res = {.type = row.type, .specialSetting = row.specialSetting};
        EXPECT_TRUE(marker->RefreshValues());
        EXPECT_EQ(Fields(marker->res), Fields(row));
        if (row.type == 2) EXPECT_EQ(marker->groupAniSpriteList.size(), 8u);
    }
    // The error has to be announced before it occurs. An object without a sprite can't be
    // described, so the result is false.
    ExpectError("sprite is missing");
    EXPECT_FALSE(SceneObject::Create("bare")->Add<OrvaneResourceData>()->RefreshValues());
}

} // namespace
