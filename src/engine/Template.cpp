/*
 * Turns parsed templates into trees of objects, and copies such trees. BuildTemplate creates all
 * objects and components first and only then connects the references collected while reading their
 * fields, since a path may lead to a node that is built later. Instantiate also takes two passes:
 * TreeCopy duplicates the objects with their components, then copies the fields and points
 * references inside the original at the copy. Both work outside the scene. A copy joins it last,
 * through Enter, so its layers and fields are complete by then.
 */
#include "engine/Template.h"

#include "engine/EventWires.h"
#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/Scene.h"
#include "engine/TemplateNode.h"

#include <algorithm>
#include <filesystem>

/// All fields of a component that a template can set.
struct TemplateFields {
    // The pointer must have been a Component* before it became a void*, not a pointer to a derived
    // class, as the cast back can't adjust the address.
    static void Name(void* component, Fields& f) {
        f("enabled", static_cast<Component*>(component)->enabled);
        static_cast<Component*>(component)->NameFields(f);
    }
    static constexpr FieldType type{.kind = FieldKind::Record, .nameFields = Name};
};

// Loading.

static std::map<std::string, ShortForm>& ShortForms() {
    // Created by the first call, so RegisterShortForm also works while statics of other source
    // files are being initialised, in whatever order that happens.
    static std::map<std::string, ShortForm> forms;
    return forms;
}
void RegisterShortForm(const char* name, ShortForm form) { ShortForms()[name] = form; }

namespace {

struct Placement {
    Vector3 position;
    Quaternion rotation;
    Vector3 scale{1, 1, 1};
    int layer = 0;
    bool active = true;
    void NameFields(Fields& f) {
        f("position", position);
        InPixels(f, "at", position);
        f("rotation", rotation);
        f("scale", scale);
        f("layer", layer);
        f("active", active);
    }
};

bool SameButForCase(std::string_view a, std::string_view b) {
    // The characters are taken as unsigned, since tolower is undefined for negative values, which
    // the bytes of non-ASCII names can be.
    return std::ranges::equal(a, b, [](unsigned char x, unsigned char y) { return tolower(x) == tolower(y); });
}

// Connecting references can load further templates, whose builders then run inside this one. Each
// builder links to the one around it, so that OtherTemplate can find trees that aren't finished.
// The builders of a thread must therefore end in the reverse order of their creation.
class Builder {
public:
    explicit Builder(std::string file) : file(std::move(file)), outer(std::exchange(innermost, this)) {}
    ~Builder() { innermost = outer; }

    SceneObject* BuildAll(const TemplateNode& node) {
        // Must be set before the first reference is connected: Locate searches from it, and a
        // template loaded by the loop below may refer back to this tree.
        top = Build(node, nullptr, file);
        for (const auto& each : references.entries) each.byOwnName ? ConnectByOwnName(each) : Connect(each);
        return top;
    }

private:
    SceneObject* Build(const TemplateNode& node, SceneObject* parent, const std::string& where) {
        SceneObject* object = Scene::CreateTemplate(node.name, parent);
        Json::Map placing;
        for (const auto& [key, value] : node.keys) {
            // A capital letter is enough, so that a misspelt type is reported by AddComponents
            // instead of ending up among the placement keys.
            const bool isComponent = (key[0] >= 'A' && key[0] <= 'Z') || ComponentType::ByName(key);
            if (isComponent) AddComponents(key, value, object, where);
            else if (key != "on") placing.push_back({key, value});
        }
        // "on" waits for the other keys, so that the node's other components exist when the wires
        // are read, whatever the order in the file.
        for (const auto& [key, value] : node.keys)
            if (key == "on") object->Add<EventWires>()->Read(value, where);
        Place(*object, placing, where);
        for (const TemplateNode& child : node.children) Build(child, object, where + "/" + child.name);
        return object;
    }

    static void Place(SceneObject& object, const Json& json, const std::string& where) {
        Placement placement;
        FromJson(placement, json, where);
        // Layers go from 0 to 31. With 32, the error is logged, the object keeps its layer, and
        // the rest of the placement still applies.
        if (placement.layer >= 0 && placement.layer < 32) object.layer = placement.layer;
        else PlatformLog::Error(where + ": there is no layer " + std::to_string(placement.layer));
        object.SetActive(placement.active);
        object.SetLocalPosition(placement.position);
        object.SetLocalRotation(placement.rotation);
        object.SetLocalScale(placement.scale);
    }

    void AddComponents(const std::string& typeName, const Json& value, SceneObject* object, const std::string& where) {
        const ComponentType* type = ComponentType::ByName(typeName);
        // A component type wins over a short form of the same name.
        if (const auto form = ShortForms().find(typeName); !type && form != ShortForms().end())
            return form->second(*object, value, where + ": " + typeName);
        if (!type) return PlatformLog::Error(where + ": no component type " + typeName);
        const auto add = [&](const Json& fields) {
            references.from = object;
            const auto& all = object->Components(); // a short form may have added this component already
            // Types are compared by address, so a component of a derived type doesn't count. A
            // list never reuses a component: two items add two.
            const auto made = std::ranges::find(all, type, [](Component* each) { return &each->Type(); });
            Component* component = made != all.end() && !value.IsList() ? *made : object->Add(*type);
            if (component) ReadField(component, TemplateFields::type, fields, where + ": " + typeName, &references);
        };
        if (!value.IsList()) return add(value);
        for (const Json& each : value.Items()) add(each);
    }

    bool IsFileOf(std::string_view path) const {
        // The slash in front lets a full path match too. For "Prefabs/Common/Slot.json" and the
        // path "Common/Slot", own has 20 characters, before is 20 - 11 - 1 = 8, and own[8] is the
        // slash before "Common". "mon/Slot" fails, as no slash precedes it. If the path is too
        // long, before wraps around, so the size is tested before it is used.
        const std::string own = "/" + std::filesystem::path(file).replace_extension().string();
        const size_t before = own.size() - path.size() - 1;
        return own.size() > path.size() && own[before] == '/' && SameButForCase(own.substr(before + 1), path);
    }

    // The other template may be one that is still loading; then its tree already exists.
    SceneObject* OtherTemplate(std::string_view path) const {
        int depth = 0;
        for (const Builder* each = this; each; each = each->outer, depth++)
            if (each->top && each->IsFileOf(path)) return each->top;
        // The loop has counted the builders at work in this thread. The limit ends a chain of
        // templates that keep loading each other.
        return depth < TemplateNode::maxDepth ? Resources::Load<SceneObject>(path).Get() : nullptr;
    }

    // The order decides between nodes of the same name: first those found from the object or a
    // parent, then those below the object, then the whole file. The top's own name comes last,
    // because Find only looks below an object.
    SceneObject* Locate(const std::string& path, SceneObject* from) const {
        if (path == ".") return from;
        if (path.starts_with('@')) return OtherTemplate(path.substr(1));
        for (Ref<SceneObject> above = from; above; above = above->Parent())
            if (const auto found = above->Find(path)) return found.Get();
        for (const SceneObject* under : {from, top})
            for (SceneObject* each : under->Tree(true))
                if (const auto found = each->Find(path)) return found.Get();
        return top->name == path ? top : nullptr;
    }

    void Connect(const NodeReferences::Entry& entry) const {
        SceneObject* target = Locate(entry.path, entry.from);
        if (!target || !PointAt(entry.ref, *entry.type, *target))
            PlatformLog::Error(entry.where + (target ? ": nothing of its type on " : ": no object ") + entry.path);
    }

    // Searches level by level, so a nearer node wins over a deeper one. A node with the right name
    // but nothing of the right type doesn't end the search. No match is not logged; the field
    // stays as it is. The loop uses an index because the list grows while it runs.
    static void ConnectByOwnName(const NodeReferences::Entry& entry) {
        std::vector<SceneObject*> nearestFirst{entry.from};
        for (size_t i = 0; i < nearestFirst.size(); i++) {
            SceneObject& each = *nearestFirst[i];
            if (SameButForCase(each.name, entry.path) && PointAt(entry.ref, *entry.type, each)) return;
            for (int child = 0; child < each.ChildCount(); child++) nearestFirst.push_back(each.Child(child).Get());
        }
    }

    inline static thread_local Builder* innermost = nullptr;
    const std::string file;
    Builder* const outer;
    SceneObject* top = nullptr;
    NodeReferences references;
};

struct LooseFinder final : Fields {
    std::vector<std::string> found;
    std::string where;

    void Visit(const char* name, void* field, const FieldType& type) override { Look(where + "." + name, field, type); }
    void VisitOptional(const char*, void*, const FieldType&) override {}

    // Names the field by its whole path: an empty second item is listed as "Window:
    // Shop.slots[1]". Optional fields never get here. The items of a list are reached by their
    // size in bytes, as their type is only known at run time.
    void Look(const std::string& name, void* field, const FieldType& type) {
        if (type.kind == FieldKind::Object && !*static_cast<Ref<SceneObject>*>(field)) found.push_back(name);
        if (type.kind == FieldKind::Component && !type.get(field)) found.push_back(name);
        if (type.kind == FieldKind::List)
            for (size_t i = 0; i < type.count(field); i++)
                Look(name + "[" + std::to_string(i) + "]", static_cast<char*>(type.items(field)) + i * type.itemSize,
                     *type.item);
        if (type.kind != FieldKind::Record) return;
        // Fields visited inside the record put this name before their own; the old one is restored
        // for the fields that follow it.
        const std::string outer = std::exchange(where, name);
        type.nameFields(field, *this);
        where = outer;
    }

    void Walk(const SceneObject& object, const std::string& path) {
        for (Component* each : object.Components()) Look(path + ": " + each->Type().name, each, TemplateFields::type);
        for (int i = 0; i < object.ChildCount(); i++) Walk(*object.Child(i), path + "/" + object.Child(i)->name);
    }
};

} // namespace

// The builder is created before the file's nodes are read, and its destructor removes it from the
// chain even if reading throws a FormatError.
SceneObject* BuildTemplate(const Json& json, const std::string& file) {
    // the TemplateNode is only needed until the end of this line
    return Builder(file).BuildAll(*TemplateNode::Read(json, file));
}

std::vector<std::string> LooseFields(const SceneObject& top) {
    LooseFinder finder;
    finder.Walk(top, top.name);
    return finder.found;
}

// Copying.

namespace {

struct TreeCopy final : Counterparts {
    // Must stay declared before top, whose initialiser already fills it through Copy.
    std::vector<std::pair<SceneObject*, SceneObject*>> pairs; // original and copy; sorted once all have been created
    SceneObject* top;

    explicit TreeCopy(SceneObject& original) : top(Copy(original, nullptr)) {
        // Sorting by address is for the binary search in Of. The fields are still copied in tree
        // order, parents first, which doesn't depend on addresses.
        const auto unsorted = pairs;
        std::sort(pairs.begin(), pairs.end());
        for (const auto& [from, to] : unsorted)
            for (size_t i = 0; i < from->Components().size(); i++)
                CopyField(to->Components()[i], from->Components()[i], TemplateFields::type, *this);
    }

    SceneObject* Copy(SceneObject& from, SceneObject* parent) {
        SceneObject* to = Scene::CreateTemplate(from.name, parent);
        pairs.emplace_back(&from, to);
        to->layer = from.layer;
        to->SetActive(from.ActiveSelf());
        to->SetLocalPosition(from.LocalPosition());
        to->SetLocalRotation(from.LocalRotation());
        to->SetLocalScale(from.LocalScale());
        for (const Component* each : from.Components()) to->Add(each->Type());
        for (int i = 0; i < from.ChildCount(); i++) Copy(*from.Child(i), to);
        return to;
    }

    // A null second pointer sorts before any copy, so the search stops at the object's own pair.
    // Objects outside the original, and null, are returned unchanged.
    SceneObject* Of(SceneObject* object) override {
        const std::pair<SceneObject*, SceneObject*> wanted(object, nullptr);
        const auto found = std::lower_bound(pairs.begin(), pairs.end(), wanted);
        return found != pairs.end() && found->first == object ? found->second : object;
    }

    // Finds the counterpart by its position, which works because Copy adds the components in the
    // original's order.
    Component* Of(Component* component) override {
        if (!component) return nullptr;
        SceneObject& from = component->Object();
        SceneObject* to = Of(&from);
        if (to == &from) return component;
        const auto& all = from.Components();
        return to->Components()[static_cast<size_t>(std::find(all.begin(), all.end(), component) - all.begin())];
    }
};

} // namespace

// With a parent on layer 5, objects on layer 0 move to 5 and those on layer 3 stay there. This
// comes before Scene::Enter, so components wake with their final layer.
static void Enter(SceneObject& copy, Ref<SceneObject> parent, bool keepWorldPlacement = false) {
    if (parent && parent->layer != 0)
        for (SceneObject* each : copy.Tree(true))
            if (each->layer == 0) each->layer = parent->layer;
    Scene::Enter(copy, parent, keepWorldPlacement);
}

Ref<SceneObject> Instantiate(Ref<SceneObject> original, Ref<SceneObject> parent) {
    if (!original) return nullptr;
    // Being a Ref, the result turns null if a component destroys the copy with DestroyNow while
    // waking.
    const Ref<SceneObject> top = TreeCopy(*original).top;
    Enter(*top, parent);
    return top;
}

Ref<SceneObject> Instantiate(Ref<SceneObject> original, Vector3 position, const Quaternion& rotation,
                             Ref<SceneObject> parent) {
    if (!original) return nullptr;
    const Ref<SceneObject> top = TreeCopy(*original).top;
    // The copy has no parent yet, so its local position is its world position, and Enter is told
    // to keep it.
    top->SetLocalPosition(position);
    top->SetLocalRotation(rotation);
    Enter(*top, parent, true);
    return top;
}

Ref<Component> InstantiateComponent(Ref<Component> original, Ref<SceneObject> parent) {
    if (!original) return nullptr;
    TreeCopy copy(original->Object());
    // Looked up before Enter, as waking components may add or remove others, and then the
    // positions would no longer match.
    const Ref<Component> component = copy.Of(original.Get());
    Enter(*copy.top, parent);
    return component;
}
