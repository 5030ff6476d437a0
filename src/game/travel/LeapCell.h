#pragma once
#include "ground/data/tables/maps/MapATR.h"

struct MapNodeLeap;

/// Where in the current map it is now; (-1, -1) if it isn't there.
MapCell GetMapXY(const MapNodeLeap& leap);
