#pragma once
#include <span>
#include <string>
#include <string_view>

/// A tool for developers, made from the template "Workbench/<name>". Start it with ./play --tool NAME.
struct Tool {
    enum Place {
        Stage,   // without the game: the sample world's tables and bundles, but no server
        InField, // in a town, with the hero of ./play --veteran
    };
    std::string_view name;
    Place place;
    std::string_view what;
};

std::span<const Tool> Tools();
const Tool* FindTool(std::string_view name); // null if there is none
std::string ListOfTools();                   // one tool per line
