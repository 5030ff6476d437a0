#include "devtools/Tools.h"

#include <algorithm>

static constexpr Tool tools[] = {
    {"icons", Tool::Stage, "the sprite ids of icon names"},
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
