#pragma once
#include "features/housing/hud/HousingDynamicPopupShower.h"
#include "user/slots/CommonSlot.h"

/// The popup beside what is being arranged: what it is, and a group of buttons for each state that it can be in. Its
/// buttons call the actions of its window.
class HousingNodePopup : public Component {
public:
    using Fill = std::function<void()>;

    /// `fill` is called each time when it is about to show something else; it may call what follows.
    void Init(Fill fill);
    void StayLeftOf(Ref<SceneObject> neighbour) { shower->neighbour = neighbour; }
    /// The same node again only changes its state.
    void Show(FObject& node, int state, float distance);
    void Hide();
    Ref<FObject> Node() const { return curSelectedNode; }
    int State() const { return state; }
    void SetState(int newState);

    void SetContent(CommonSlot::Showable data, const std::string& name);
    void SetLine(int line, const std::string& text);
    /// Calls `tick` with the whole seconds left: now, and each time they change, until something else shows.
    void Follow(Signal<int>& timer, int left, std::function<void(int left)> tick);

    void NameFields(Fields& f) override;

private:
    Ref<HousingDynamicPopupShower> shower;
    Ref<SceneObject> slotPos;
    Ref<CustomTextMesh> itemName;
    std::vector<Ref<CustomTextMesh>> lines;
    std::vector<Ref<SceneObject>> contents; // by state
    Ref<CommonSlot> slot;
    Ref<FObject> curSelectedNode;
    int state = 0;
    std::unique_ptr<Handlers> listening;
};
