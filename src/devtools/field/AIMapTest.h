#pragma once
#include "engine/Component.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/StageTiles.h"

class GameSettingsManager;
class OrvaneOnline_StageBatcher;

/// Numbers the ground cells of a map as regions after the map has changed. It must be on the same object as the map's
/// manager.
class AIMapTest : public Component {
public:
    struct Region {
        int id = 0;
        std::vector<StageATR> tiles;
    };
    int stageID = 0, mapGroupID = 0; // the map that is shown next
    const MAPDATA* curMapData = nullptr;
    Ref<OrvaneOnline_StageBatcher> mapGen;
    Ref<GameSettingsManager> mapManager;
    int mapWidth = 0, mapHeight = 0;       // in cells
    std::vector<std::vector<int>> atrData; // [x][y]; 0: no region
    bool reload = true;                    // starts as soon as the data is loaded
    bool loaded = false, mapChanging = false;

    void OnAssetLoad(); // call when the data has been loaded
    void DivideArea();
    /// The number for a cell: 0 if a neighbouring cell already has a number, otherwise the next number.
    int Check(int x, int y, int& c) const;

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;

private:
    Routine WaitForMap();
};
