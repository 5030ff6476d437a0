#include "engine/Template.h"

#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/Scene.h"

#include <algorithm>

/// All that a template says about a component.
struct TemplateFields {
    static void Name(void* component, Fields& f) {
        f("enabled", static_cast<Component*>(component)->enabled);
        static_cast<Component*>(component)->NameFields(f);
    }
    static constexpr FieldType type{.kind = FieldKind::Record, .nameFields = Name};
};

// Loading.

static std::map<std::string, ShortForm>& ShortForms() {
    static std::map<std::string, ShortForm> forms;
    return forms;
}
void RegisterShortForm(const char* name, ShortForm form) { ShortForms()[name] = form; }

namespace {

struct Builder {
    NodeReferences references;

    SceneObject* Build(const Json& json, const std::string& name, SceneObject* parent, const std::string& where) {
        SceneObject* object = Scene::CreateTemplate(name, parent);
        Placement placement{object->LocalPosition(), object->LocalRotation(), object->LocalScale()};
        for (const auto& [key, value] : json.Members()) {
            if (key == "children") BuildChildren(value, object, where);
            else if (key == "active") object->SetActive(value.AsBool(true));
            else if ((key[0] >= 'A' && key[0] <= 'Z') || ComponentType::ByName(key))
                AddComponents(key, value, object, where);
            else ReadField(&placement, fieldType<Placement>, Json::Map{{key, value}}, where);
        }
        object->layer = placement.layer;
        object->SetLocalPosition(placement.position);
        object->SetLocalRotation(placement.rotation);
        object->SetLocalScale(placement.scale);
        return object;
    }

    void BuildChildren(const Json& children, SceneObject* parent, const std::string& where) {
        for (const auto& [name, child] : children.Members()) Build(child, name, parent, where + "/" + name);
    }

    void AddComponents(const std::string& typeName, const Json& value, SceneObject* object, const std::string& where) {
        if (const auto form = ShortForms().find(typeName); form != ShortForms().end())
            return form->second(*object, value, where + ": " + typeName);
        const ComponentType* type = ComponentType::ByName(typeName);
        if (!type) return PlatformLog::Warning(where + ": no component type " + typeName);
        const auto add = [&](const Json& fields) {
            references.from = object;
            const auto& all = object->Components(); // a short form may have made it already
            const auto made = std::ranges::find(all, type, [](Component* each) { return &each->Type(); });
            Component* component = made != all.end() && !value.IsList() ? *made : object->Add(*type);
            if (component) ReadField(component, TemplateFields::type, fields, where + ": " + typeName, &references);
        };
        if (!value.IsList()) return add(value);
        for (const Json& each : value.Items()) add(each);
    }

    static SceneObject* Locate(const std::string& path, SceneObject* from) {
        if (path == ".") return from;
        for (Ref<SceneObject> above = from; above; above = above->Parent())
            if (const auto found = above->Find(path)) return found.Get();
        for (SceneObject* each : from->Root()->Tree(true))
            if (each->name == path) return each;
        return nullptr;
    }

    void Connect() const {
        for (const auto& each : references.entries) {
            SceneObject* target = Locate(each.path, each.from);
            if (!target || !PointAt(each.ref, *each.type, *target))
                PlatformLog::Warning(each.where + (target ? ": nothing of its type on " : ": no object ") + each.path);
        }
    }

    struct Placement {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
        int layer = 0;
        void NameFields(Fields& f) {
            f("position", position);
            InPixels(f, "at", position);
            f("rotation", rotation);
            f("scale", scale);
            f("layer", layer);
        }
    };
};

} // namespace

SceneObject* BuildTemplate(const Json& json, const std::string& name) {
    Builder builder;
    SceneObject* top = builder.Build(json, name, nullptr, name);
    builder.Connect();
    return top;
}

// Copying.

namespace {

struct TreeCopy final : Counterparts {
    std::vector<std::pair<SceneObject*, SceneObject*>> pairs; // original and copy; sorted once all stand
    SceneObject* top;

    explicit TreeCopy(SceneObject& original) : top(Copy(original, nullptr)) {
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

    SceneObject* Of(SceneObject* object) override {
        const std::pair<SceneObject*, SceneObject*> wanted(object, nullptr);
        const auto found = std::lower_bound(pairs.begin(), pairs.end(), wanted);
        return found != pairs.end() && found->first == object ? found->second : object;
    }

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

Ref<SceneObject> Instantiate(Ref<SceneObject> original, Ref<SceneObject> parent) {
    if (!original) return nullptr;
    const Ref<SceneObject> top = TreeCopy(*original).top;
    Scene::Enter(*top, parent);
    return top;
}

Ref<SceneObject> Instantiate(Ref<SceneObject> original, Vector3 position, const Quaternion& rotation,
                             Ref<SceneObject> parent) {
    if (!original) return nullptr;
    const Ref<SceneObject> top = TreeCopy(*original).top;
    top->SetLocalPosition(position);
    top->SetLocalRotation(rotation);
    Scene::Enter(*top, parent, true);
    return top;
}

Ref<Component> InstantiateComponent(Ref<Component> original, Ref<SceneObject> parent) {
    if (!original) return nullptr;
    TreeCopy copy(original->Object());
    const Ref<Component> component = copy.Of(original.Get());
    Scene::Enter(*copy.top, parent);
    return component;
}
