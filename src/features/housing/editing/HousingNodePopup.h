#pragma once
#include "features/housing/hud/HousingDynamicPopupShower.h"
#include "user/slots/CommonSlot.h"

/// The popup next to the selected furniture or pet: a description, and a group of buttons for each state. The buttons
/// call actions of the window.
class HousingNodePopup : public Component {
public:
    using Fill = std::function<void()>;

    /// `fill` is called each time before the popup shows something else; it may call the functions below.
    void Init(Fill fill);
    void StayLeftOf(Ref<SceneObject> neighbour) { shower->neighbour = neighbour; }
    /// If `node` is already shown, only changes the state.
    void Show(FObject& node, int state, float distance);
    void Hide();
    Ref<FObject> Node() const { return curSelectedNode; }
    int State() const { return state; }
    void SetState(int newState);

    void SetContent(CommonSlot::Showable data, const std::string& name);
    void SetLine(int line, const std::string& text);
    /// Calls `tick` with the remaining whole seconds: now and after each change, until the popup shows something else.
    void Follow(Signal<int>& timer, int left, std::function<void(int left)> tick);

    void NameFields(Fields& f) override;

private:
    Ref<HousingDynamicPopupShower> shower;
    Ref<SceneObject> slotPos;
    Ref<CustomTextMesh> itemName;
    std::vector<Ref<CustomTextMesh>> lines;
    std::vector<Ref<SceneObject>> contents; // indexed by state
    Ref<CommonSlot> slot;
    Ref<FObject> curSelectedNode;
    int state = 0;
    std::unique_ptr<Handlers> listening;
};
