#pragma once
#include "ground/core/Singleton.h"

#include <algorithm>
#include <functional>
#include <vector>

/// A component that hears when the panel has changed one of its fields.
class PanelListener {
public:
    virtual void OnFieldsChanged() = 0;

protected:
    ~PanelListener() = default;
};

/// What can be set on the tools while they run: a row for each field and action that a component names (NameFields). A
/// switch sets a bool, a line to type in a number, text or colour; a button steps through an enumeration or calls an
/// action. The panel's title folds it up. It stands between the buttons that tools have on an empty stage, or else
/// clear of the hero.
class FieldsPanel : public SingletonGameObject<FieldsPanel> {
public:
    std::string title;
    bool inField = false;
    void Show(Ref<Component> component) { waiting.push_back(component); }
    void SetHidden(const Ref<Component>& component, bool hide); // its rows, for now
    bool IsHidden(const Ref<Component>& component) const { return std::ranges::count(hidden, component) > 0; }

    void OnLateFrame() override; // shows also what the tools have changed themselves

private:
    friend struct PanelRows;
    void Build();
    void FitToRows();
    std::vector<Ref<Component>> waiting; // until they have started
    Ref<SceneObject> panel, list;
    struct Row {
        Ref<Component> component;
        Ref<SceneObject> object;
        std::function<void()> refresh;
    };
    std::vector<Row> rows;
    std::vector<Ref<Component>> hidden;
};
