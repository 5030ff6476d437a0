#pragma once
#include "ground/core/Singleton.h"

#include <functional>
#include <vector>

/// What can be set on the tools while they run: a row for each field and action that a component names (NameFields). A
/// switch sets a bool, a line to type in a number, text or colour; a button steps through an enumeration or calls an
/// action. The panel's title folds it up.
class FieldsPanel : public SingletonGameObject<FieldsPanel> {
public:
    std::string title;
    void Show(Ref<Component> component) { waiting.push_back(component); }

    void OnLateFrame() override; // shows also what the tools have changed themselves

private:
    friend struct PanelRows;
    void Build();
    std::vector<Ref<Component>> waiting; // until they have started
    Ref<SceneObject> panel, rows;
    std::vector<std::function<void()>> refresh;
};
