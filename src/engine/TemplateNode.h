#pragma once
#include "engine/Json.h"

#include <memory>

/// A node of a template once "like", "change" and "$" have been resolved (engine/Template.h).
struct TemplateNode {
    static constexpr int maxDepth = 64, maxValues = 200'000;

    std::string name;
    std::string inside; // path of the node to which templates "like" this one add their children
    Json::Map keys;     // its position, its components and so on
    std::vector<TemplateNode> children;

    /// Errors are logged with the file's name, and the faulty part is ignored. More than `maxDepth` or `maxValues`
    /// throws a FormatError.
    static std::shared_ptr<const TemplateNode> Read(const Json& json, const std::string& file);
};
