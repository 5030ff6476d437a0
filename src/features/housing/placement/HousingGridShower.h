#pragma once
#include "engine/SceneObject.h"
#include "features/housing/placement/CellSet.h"

class Kit2dSlicedSprite;

/// Highlights cells of a floor while something is being placed, with a coloured box for each run of cells. The boxes
/// are reused.
class HousingGridShower {
public:
    explicit HousingGridShower(Ref<SceneObject> floorRoot);
    ~HousingGridShower();
    HousingGridShower(const HousingGridShower&) = delete;
    void SetParent(Ref<SceneObject> floorRoot);

    struct DataToShow {
        CellSet cells;
        Color color;
    };
    void Show(const std::vector<DataToShow>& dataList);
    void Hide() { Show({}); }

private:
    struct Grid {
        Ref<SceneObject> object;
        Ref<Kit2dSlicedSprite> area;
        std::vector<Ref<Kit2dSlicedSprite>> lines;
        CellRun run;
        bool isUsed = false;
        void SetDimension(const CellRun& newRun, Color color);
    };
    Grid& FindGrid(XY start);
    Ref<SceneObject> gridShower;
    std::vector<Grid> grids;
};
