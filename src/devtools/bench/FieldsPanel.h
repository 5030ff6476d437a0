#pragma once
#include "ground/core/Singleton.h"

#include <algorithm>
#include <functional>
#include <vector>

/// A component that is called when one of its fields was changed in the panel.
class PanelListener {
public:
    virtual void OnFieldsChanged() = 0;

protected:
    ~PanelListener() = default;
};

/// A panel for changing a tool's settings while it runs. It has a row for each field and action in a component's
/// NameFields: a switch for a bool, an input line for a number, text or colour, and a button to step through an
/// enumeration or to call an action. A click on the title folds the panel up. Its position leaves room for the tool's
/// own buttons, or for the hero in the field.
class FieldsPanel : public SingletonGameObject<FieldsPanel> {
public:
    std::string title;
    bool inField = false;
    void Show(Ref<Component> component) { waiting.push_back(component); }
    void SetHidden(const Ref<Component>& component, bool hide); // hides or shows its rows
    bool IsHidden(const Ref<Component>& component) const { return std::ranges::count(hidden, component) > 0; }

    void OnLateFrame() override; // also shows changes made by the tools themselves

private:
    friend struct PanelRows;
    void Build();
    void FitToRows();
    std::vector<Ref<Component>> waiting; // components that haven't started yet
    Ref<SceneObject> panel, list;
    struct Row {
        Ref<Component> component;
        Ref<SceneObject> object;
        std::function<void()> refresh;
    };
    std::vector<Row> rows;
    std::vector<Ref<Component>> hidden;
};
