#pragma once
#include <map>
#include <string>

/// The tables of the tile data base that follow from the drawings in sample/maps, by name, as TextTable reads them.
std::map<std::string, std::string> TablesOfDrawnMaps();
