#pragma once
#include "engine/Component.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/StageTiles.h"

class GameSettingsManager;
class OrvaneOnline_StageBatcher;

/// Beside the map's manager: once a map has been changed, gives its ground cells the numbers of regions.
class AIMapTest : public Component {
public:
    struct Region {
        int id = 0;
        std::vector<StageATR> tiles;
    };
    int stageID = 0, mapGroupID = 0; // of the map to come
    const MAPDATA* curMapData = nullptr;
    Ref<OrvaneOnline_StageBatcher> mapGen;
    Ref<GameSettingsManager> mapManager;
    int mapWidth = 0, mapHeight = 0;       // in cells
    std::vector<std::vector<int>> atrData; // by x and y; 0 for none
    bool reload = true;                    // runs once the data is there
    bool loaded = false, mapChanging = false;

    void OnAssetLoad(); // the data is there
    void DivideArea();
    /// The number of a cell: none if one around it has a number, else the next.
    int Check(int x, int y, int& c) const;

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;

private:
    Routine WaitForMap();
};
