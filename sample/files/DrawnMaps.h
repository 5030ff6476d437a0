#pragma once
#include <map>
#include <string>

/// The tables of the tile database made from the drawings in sample/maps, by name, in TextTable's format.
std::map<std::string, std::string> TablesOfDrawnMaps();
