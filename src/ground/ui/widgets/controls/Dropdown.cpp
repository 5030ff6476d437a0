#include "ground/ui/widgets/controls/Dropdown.h"

#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/framework/windows/TouchBesideCloses.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"

COMPONENT(Dropdown);

void Dropdown::NameFields(Fields& f) {
    f("_content", _content);
    f("_toggleButton", _toggleButton);
}

void Dropdown::OnWake() {
    const auto close = Bound(this, [this] { CloseList(); });
    BackKeyCloses::AddTo(_content->Object(), close);
    TouchBesideCloses::AddTo(_content->Object(), &Object(), close);
    _toggleButton->OnToggle.Add(this, [this](auto) { _content->Refresh(); });
}

void Dropdown::SetSelectedIndex(int index) {
    selectedIndex = index;
    if (const auto tell = _onSelectedEvents) tell(index); // a copy, as the call may initialise this again
    CloseList();
}

void Dropdown::CloseList() {
    if (_toggleButton) _toggleButton->SetIsOn(false);
}
