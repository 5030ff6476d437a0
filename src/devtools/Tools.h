#pragma once
#include <span>
#include <string>
#include <string_view>

/// A tool for developers: the template "Workbench/<name>". ./play --tool NAME starts it.
struct Tool {
    enum Place {
        Stage,   // alone, with the sample world's tables and bundles but no server
        InField, // in town, with the hero of ./play --veteran
    };
    std::string_view name;
    Place place;
    std::string_view what;
};

std::span<const Tool> Tools();
const Tool* FindTool(std::string_view name); // null if there is none
std::string ListOfTools();                   // a line each
