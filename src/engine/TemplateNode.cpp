/*
 * Turns a template's JSON into a tree of TemplateNodes that no longer depends on other templates
 * or "$" names. Expand first merges each node over the one it is like, and Fill then replaces the
 * names from the top down; this order lets a template change a value that its base uses. Both
 * count their work in the same NodeReader, which throws a FormatError when a limit is passed.
 * Lesser faults are logged and reading goes on, but then the result isn't kept for later runs.
 */
#include "engine/TemplateNode.h"

#include "engine/Errors.h"
#include "engine/Log.h"
#include "engine/ReadOnce.h"
#include "engine/Resources.h"

#include <charconv>
#include <filesystem>

namespace {

// Needs a letter after the "$", so a text such as "$5" stays plain text. "$width/2-8" counts as
// well.
bool IsValueName(std::string_view text) {
    return text.size() > 1 && text[0] == '$' && isalpha(static_cast<unsigned char>(text[1]));
}

/// "$width" of "$width/2-8".
std::string_view NameIn(std::string_view text) { return text.substr(0, text.find_first_of("+-*/")); }

/// Calculates "/2-8" from left to right; null if the steps are invalid.
Json Calculated(double value, std::string_view steps) {
    // With 100 for "/2-8", the first round reads 2, gives 50 and leaves "-8", and the second gives
    // 42. A rest that doesn't start with an operator ends in null.
    while (!steps.empty()) {
        double by = 0;
        const auto [end, error] = std::from_chars(steps.data() + 1, steps.data() + steps.size(), by);
        if (error != std::errc() || !NameIn(steps).empty()) return {};
        value = steps[0] == '+' ? value + by : steps[0] == '-' ? value - by : steps[0] == '*' ? value * by : value / by;
        steps.remove_prefix(static_cast<size_t>(end - steps.data()));
    }
    // A division by zero or an overflow ends here as null.
    return std::isfinite(value) ? value : Json();
}

auto Member(auto& map, std::string_view key) { return std::ranges::find(map, key, &Json::Member::key); }

// Looks only at values, not at keys, so defining a name doesn't count as using it. "$width/2" is a
// use of "$width".
bool Uses(const Json& json, const std::string& name) {
    return NameIn(json.AsText()) == name ||
           std::ranges::any_of(json.Items(), [&](const Json& each) { return Uses(each, name); }) ||
           std::ranges::any_of(json.Members(), [&](const Json::Member& each) { return Uses(each.value, name); });
}

/// A node and the list that contains it.
struct NodePlace {
    // Null if nothing was found. A place is only valid until its list changes.
    std::vector<TemplateNode>* list = nullptr;
    std::vector<TemplateNode>::iterator node;
};

/// Searches for each name of the path below the node found before, nearest first.
NodePlace Find(TemplateNode& top, std::string_view path) {
    // For "Panel/Close", takes the nearest "Panel" and then the nearest "Close" at any depth below
    // it. If that has none, another "Panel" isn't tried. The top node itself never matches.
    const size_t slash = path.find('/');
    std::vector<TemplateNode*> nearestFirst{&top};
    for (size_t i = 0; i < nearestFirst.size(); i++) {
        auto& list = nearestFirst[i]->children;
        const auto node = std::ranges::find(list, path.substr(0, slash), &TemplateNode::name);
        if (node != list.end())
            return slash == path.npos ? NodePlace{&list, node} : Find(*node, path.substr(slash + 1));
        for (TemplateNode& each : list) nearestFirst.push_back(&each);
    }
    return {};
}

using Bases = std::map<std::string, std::shared_ptr<const Json>>; // the content of other templates, by path

std::shared_ptr<const Json> ReadBase(const std::string& path) {
    const auto text = Resources::Load<TextResource>(path);
    return text ? ReadOnce::Of<&Json::Parse>(text->text) : nullptr;
}

class NodeReader {
public:
    explicit NodeReader(const std::string& file) : file(file) {}

    // The base is expanded first, under this node's name, and this node's keys are then laid over
    // it. Each "like" goes one level deeper, so templates that are like each other in a circle run
    // into the limit of Count.
    TemplateNode Expand(const std::string& name, const Json& json, int depth) {
        Count(depth);
        TemplateNode node;
        if (json.Has("like")) node = Expand(name, Base(json["like"].AsText()), depth + 1);
        node.name = name;
        Apply(node, json, depth);
        return node;
    }

    /// Replaces the "$" names with their values, from the top down.
    void Fill(TemplateNode& node, Json::Map values, int depth) {
        // Inside this method, values is the map of names, not the counter that Count raises. The
        // map is passed by value, so a node's names reach its children but not its siblings.
        Count(depth);
        Json::Map own;
        for (const auto& [key, value] : node.keys)
            if (IsValueName(key)) own.push_back({key, Filled(value, values, 0)});
        std::erase_if(node.keys, [](const Json::Member& each) { return IsValueName(each.key); });
        // Comes before the node's own values are added. If "$width" is 100 above and the node sets
        // it to "$width/2", its "at" still gets 100, while its components and children get 50.
        if (const auto at = Member(node.keys, "at"); at != node.keys.end()) at->value = Filled(at->value, values, 0);
        for (Json::Member& each : own) {
            if (const auto outer = Member(values, each.key); outer != values.end()) values.erase(outer);
            values.push_back(std::move(each));
        }
        node.keys = Filled(node.keys, values, 0).Members();
        for (TemplateNode& child : node.children) Fill(child, values, depth + 1);
    }

private:
    void Fault(const std::string& what) const {
        PlatformLog::Error(file + ": " + what);
        isSound = false;
    }

    // The depth limits recursion and the total limits the size, as a few short templates that use
    // each other repeatedly can expand to a huge tree.
    void Count(int depth) {
        if (depth > TemplateNode::maxDepth) throw FormatError(file + " is too deep");
        if (++values > TemplateNode::maxValues) throw FormatError(file + " is too large");
    }

    // Tries to read each path once, so a missing template is reported once and then acts as an
    // empty node. The result stays valid while nested calls add more bases, because the map's
    // entries don't move.
    const Json& Base(const std::string& path) {
        static const Json none;
        const auto [base, isNew] = bases.try_emplace(path);
        if (isNew && !(base->second = ReadBase(path))) Fault("no template " + path);
        return base->second ? *base->second : none;
    }

    // If a key occurs twice, only the first counts.
    bool IsRepeated(const Json& map, const Json::Member& member, const std::string& owner) const {
        // Compares addresses, so the member must be the element of the map itself and not a copy.
        if (&map[member.key] == &member.value) return false;
        Fault(owner + " has " + member.key + " twice");
        return true;
    }

    void Apply(TemplateNode& node, const Json& json, int depth) {
        if (!json.IsMap() && !json.IsNull()) return Fault(node.name + " is no node");
        // Taken before the keys are applied, so children go where the base wants them, even if
        // this node sets its own "inside" for templates like it.
        const std::string inside = node.inside;
        for (const Json::Member& member : json.Members()) {
            const auto& [key, value] = member;
            if (IsRepeated(json, member, node.name) || key == "like") continue;
            if (key == "children") AddChildren(InsideOf(node, inside), value, depth + 1);
            else if (key == "inside") node.inside = value.AsText();
            else if (key == "change") ChangeBelow(node, value, depth + 1);
            else if (IsValueName(key)) {
                if (Member(node.keys, key) == node.keys.end() && !Uses(json, key)) Fault("nothing uses " + key);
                // A null is stored here instead of removing the key, as Fill needs it to leave out
                // the fields that use the name.
                Merge(node.keys, member, 0);
            } else if (value.IsNull()) std::erase_if(node.keys, [&](const auto& each) { return each.key == key; });
            else Merge(node.keys, member, 0);
        }
    }

    // Only maps are merged. {"size": [80, 40]} over {"size": [40, 40], "layer": 5} replaces the
    // whole list and keeps the layer.
    void Merge(Json::Map& into, const Json::Member& member, int depth) {
        Count(depth);
        auto old = Member(into, member.key);
        if (old == into.end()) old = into.insert(old, {member.key, {}});
        if (!member.value.IsMap()) {
            old->value = Copy(member.value, depth);
            return;
        }
        Json::Map merged = old->value.Members();
        for (const Json::Member& each : member.value.Members())
            if (!IsRepeated(member.value, each, member.key)) Merge(merged, each, depth + 1);
        old->value = std::move(merged);
    }

    // Only counts what the caller is about to copy, and returns the same object. A text of 200
    // bytes counts as 1 + 200 / 64 = 4.
    const Json& Copy(const Json& json, int depth) {
        Count(depth);
        values += static_cast<int>(json.AsText().size() / 64);
        for (const Json& each : json.Items()) Copy(each, depth + 1);
        for (const Json::Member& each : json.Members()) Copy(each.value, depth + 1);
        return json;
    }

    void Change(NodePlace place, const Json& json, int depth) {
        Count(depth);
        if (json.IsNull()) place.list->erase(place.node);
        else if (json.Has("like")) *place.node = Expand(place.node->name, json, depth);
        else Apply(*place.node, json, depth);
    }

    TemplateNode& InsideOf(TemplateNode& node, const std::string& path) const {
        if (path.empty()) return node;
        // The node found may pass its children on to an "inside" of its own. This ends, as each
        // step leads further down.
        if (const NodePlace place = Find(node, path); place.list) return InsideOf(*place.node, place.node->inside);
        return Fault("no node " + path + " below " + node.name), node;
    }

    void AddChildren(TemplateNode& node, const Json& children, int depth) {
        for (const Json::Member& member : children.Members()) {
            const auto& [name, child] = member;
            if (IsRepeated(children, member, node.name)) continue;
            const auto old = std::ranges::find(node.children, name, &TemplateNode::name);
            if (old != node.children.end()) Change({&node.children, old}, child, depth);
            else node.children.push_back(Expand(name, child, depth));
        }
    }

    // Changes apply one after the other: once "Panel" is removed, a change of "Panel/Close" is
    // reported as a fault.
    void ChangeBelow(TemplateNode& node, const Json& changes, int depth) {
        for (const auto& [path, change] : changes.Members()) {
            if (const NodePlace place = Find(node, path); place.list) Change(place, change, depth);
            else Fault("no node " + path + " below " + node.name);
        }
    }

    Json Filled(const Json& json, const Json::Map& named, int depth) {
        if (IsValueName(json.AsText())) {
            const std::string_view text = json.AsText(), name = NameIn(text);
            const auto found = Member(named, name);
            // A bare name can stand for a value of any kind, even null or a map; only calculations
            // need a number. The value isn't filled again, as Fill has already done that.
            if (found != named.end() && name == text) return Copy(found->value, depth);
            const bool isNumber = found != named.end() && found->value.IsNumber();
            const Json result = isNumber ? Calculated(found->value.AsDouble(), text.substr(name.size())) : Json();
            if (result.IsNull()) Fault("no value " + json.AsText());
            return result;
        }
        if (json.IsList()) {
            Json::List items;
            // Items that become null stay in the list, so the others keep their positions. In a
            // map, such a member is dropped, unless it was null from the start.
            for (const Json& each : json.Items()) items.push_back(Filled(each, named, depth + 1));
            return items;
        }
        if (!json.IsMap()) return json;
        Json::Map members;
        for (const auto& [key, value] : json.Members())
            if (Json filled = Filled(value, named, depth + 1); !filled.IsNull() || value.IsNull())
                members.push_back({key, std::move(filled)});
        return members;
    }

    const std::string& file;
    int values = 0;

public:
    Bases bases;
    mutable bool isSound = true;
};

/// A template's result, kept for later runs in the same process. It is reused if the templates it is based on are
/// unchanged.
struct Kept {
    Json json;
    Bases bases;
    std::shared_ptr<const TemplateNode> top;

    bool IsOf(const Json& other) const {
        // Bases are compared by pointer, so one that was parsed anew counts as changed. As the
        // kept pointers hold the old objects, no new one can have the same address.
        return json == other &&
               std::ranges::all_of(bases, [](const auto& base) { return ReadBase(base.first) == base.second; });
    }
};

} // namespace

std::shared_ptr<const TemplateNode> TemplateNode::Read(const Json& json, const std::string& file) {
    static auto& kept = *new std::unordered_map<std::string, Kept>;
    if (const auto found = kept.find(file); found != kept.end() && found->second.IsOf(json)) return found->second.top;
    NodeReader reader(file);
    const auto top = std::make_shared<TemplateNode>(reader.Expand(std::filesystem::path(file).stem(), json, 0));
    // Starts without any values, so the top node's own "$" values can't use other names.
    reader.Fill(*top, {}, 0);
    // Not reached after a FormatError. A template with faults isn't kept either, so the next run
    // reads it again and repeats its messages.
    if (ReadOnce::on && reader.isSound) kept[file] = {json, std::move(reader.bases), top};
    return top;
}
