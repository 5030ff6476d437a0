#pragma once
#include "engine/Errors.h"
#include "engine/SceneObject.h"

#include <map>
#include <optional>

/// The parts of a view, accessible by name. The template defines them in two lists, one with names and one with nodes.
class UIContainer {
public:
    void Init();
    void Clear();
    /// Throws if Init wasn't called, if the name is unknown, or if the node doesn't have this component.
    template <class T>
    Ref<T> Get(const std::string& key) const {
        if (const auto part = Find(key)->Get<T>()) return part;
        throw TypeError("The part is of another type than " + TypeName(typeid(T)));
    }
    void NameFields(Fields& f);

private:
    Ref<SceneObject> Find(const std::string& key) const;
    std::vector<std::string> keyList;
    std::vector<Ref<SceneObject>> valueList;
    std::optional<std::map<std::string, Ref<SceneObject>>> containerDic;
};

/// A view that doesn't need its own class.
class OrvaneUIBaseView : public Component {
public:
    UIContainer uiContainer;
    template <class T>
    Ref<T> Get(const std::string& key) const { return uiContainer.Get<T>(key); }

    void NameFields(Fields& f) override;
    void OnWake() override { uiContainer.Init(); }
    void OnDestroy() override { uiContainer.Clear(); }
};
