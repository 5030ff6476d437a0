#include "devtools/Tools.h"

#include <algorithm>

static constexpr Tool tools[] = {
    {"publisher", Tool::Stage, "all that the publisher's kit can do, and what it answers"},
    {"nearby", Tool::InField, "finding and inviting players nearby"},
    {"tables", Tool::Stage, "the maps and NPCs of the sample data base"},
    {"pets", Tool::InField, "three pets beside the hero"},
    {"market", Tool::InField, "the market's window with offers that no server made"},
    {"chain", Tool::Stage, "clips that follow and fade into each other"},
    {"text", Tool::Stage, "the room that a text needs"},
    {"icons", Tool::Stage, "the sprite ids of icon names"},
    {"triggers", Tool::InField, "a chat line, a talk, a skill's move, the hero's speed: one at a time"},
    {"furniture", Tool::Stage, "a floor's cells, the free ones of a layer, and how footprints belong together"},
    {"minimap", Tool::Stage, "a map painted in small, and a second camera's picture"},
    {"capture", Tool::InField, "the field without display, map or creatures, on a colour to cut out"},
    {"clips", Tool::Stage, "clip after clip on a model, with the move of a skill"},
    {"blend", Tool::Stage, "a clip over a part of the body while another runs"},
    {"combine", Tool::Stage, "a character put together from its parts, and how long that takes"},
    {"regions", Tool::InField, "the ground of a map in regions"},
    {"camera", Tool::Stage, "the area that a camera sees"},
    {"timeline", Tool::Stage, "marks on the layers of a canvas"},
    {"dress", Tool::Stage, "a figure with hair, hat and weapon, its clips and its sides"},
};

std::span<const Tool> Tools() { return tools; }

const Tool* FindTool(std::string_view name) {
    const auto found = std::ranges::find(tools, name, &Tool::name);
    return found != std::end(tools) ? found : nullptr;
}

std::string ListOfTools() {
    std::string list;
    for (const Tool& each : tools)
        list.append("  ").append(each.name).append(12 - each.name.size(), ' ').append(each.what).append("\n");
    return list;
}
