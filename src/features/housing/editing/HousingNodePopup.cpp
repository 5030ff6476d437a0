/*
 * Shows one node at a time and fills in its description late. Show stores the node and state and
 * starts the shower, whose callback then picks the buttons and runs the window's fill function.
 */
#include "features/housing/editing/HousingNodePopup.h"

#include "features/housing/placement/FObject.h"
#include "features/housing/windows/HousingSlots.h"
#include "game/Window.h"

COMPONENT(HousingNodePopup);

void HousingNodePopup::NameFields(Fields& f) {
    f("shower", shower);
    f("slotPos", slotPos);
    f("itemName", itemName);
    f("lines", lines);
    f("contents", contents);
}

void HousingNodePopup::Init(Fill fill) {
    slot = SlotAt(slotPos);
    shower->beforeStartToShow = [this, fill = std::move(fill)] {
        // The old timer is dropped before fill, which may follow a new one.
        listening = nullptr;
        if (!curSelectedNode) return;
        SetState(state);
        fill();
    };
}

void HousingNodePopup::Show(FObject& node, int newState, float distance) {
    // The same node keeps its description and timer; just the button group changes.
    if (&node == curSelectedNode.Get()) return SetState(newState);
    listening = nullptr;
    curSelectedNode = &node;
    state = newState;
    shower->ShowAt(node, distance);
}

void HousingNodePopup::Hide() {
    listening = nullptr;
    curSelectedNode = nullptr;
    shower->Hide();
}

void HousingNodePopup::SetState(int newState) {
    state = newState;
    for (int i = 0; i < std::ssize(contents); i++) contents[i]->SetActive(i == state);
}

void HousingNodePopup::SetContent(CommonSlot::Showable data, const std::string& name) {
    slot->Init(std::move(data));
    itemName->SetText(name);
}

void HousingNodePopup::SetLine(int line, const std::string& text) { lines.at(line)->SetText(text); }

void HousingNodePopup::Follow(Signal<int>& timer, int left, std::function<void(int)> tick) {
    listening = std::make_unique<Handlers>();
    timer.Add(listening.get(), tick);
    // Called at once, so that the text doesn't have to wait for the timer's next change.
    tick(left);
}
