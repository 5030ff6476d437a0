#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class Kit2dUIToggleButtonGroup;

/// The tabs of a window, with a template for each.
class OrvaneUITabView : public Component {
public:
    Ref<Kit2dUIToggleButtonGroup> toggleGroup;
    std::vector<Ref<SceneObject>> viewTemplates;
    std::vector<Ref<SceneObject>> viewObjects; // null until first shown
    Ref<OrvaneUIBase> currActiveView;

    int toggleButtonCount() const { return static_cast<int>(viewTemplates.size()); }
    void NameFields(Fields& f) override;
};

/// A window that creates each tab when it is first selected.
class OrvaneUITabWindow : public OrvaneUIWindow {
public:
    /// Subscribe this to the group's change event.
    virtual void OnChangeMenuToggle(Ref<Kit2dUIToggleButtonGroup> group);

protected:
    Ref<OrvaneUITabView> tabView;
    bool isSelectScreen = false; // true while the window itself initialises the selected tab, with its request
};

/// The items for each tab, in the order of the tabs.
template <class T>
class TabInfo {
public:
    explicit TabInfo(std::vector<std::pair<std::string, std::vector<T>>> items) : displayItems(std::move(items)) {
        for (const auto& each : displayItems) keys.push_back(each.first);
    }
    const std::vector<std::string>& TabKeys() const { return keys; }
    const std::vector<T>& operator[](int index) const { return displayItems.at(static_cast<size_t>(index)).second; }

private:
    std::vector<std::pair<std::string, std::vector<T>>> displayItems;
    std::vector<std::string> keys;
};
