#include "ground/ui/widgets/controls/ClaimButton.h"

COMPONENT(ClaimButton);

void ClaimButton::NameFields(Fields& f) {
    CommonButton::NameFields(f);
    f("claimText", claimText);
    f("takenText", takenText);
    f("tick", tick);
}

void ClaimButton::Show(State state) {
    SetBlock(state != Ready);
    SetText(state == Taken ? takenText : claimText);
    tick->SetActive(state == Taken);
}
