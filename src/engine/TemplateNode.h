#pragma once
#include "engine/Json.h"

#include <memory>

/// A node of a template with everything spelled out: no "like", no "change" and no "$" is left (engine/Template.h).
struct TemplateNode {
    static constexpr int maxDepth = 64, maxValues = 200'000;

    std::string name;
    std::string inside; // where the children of one that is like it go
    Json::Map keys;     // its placement and its components
    std::vector<TemplateNode> children;

    /// Faults are logged with the file's name and passed over; beyond the bounds it throws a FormatError.
    static std::shared_ptr<const TemplateNode> Read(const Json& json, const std::string& file);
};
