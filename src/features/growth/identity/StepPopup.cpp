/*
 * Shows one step by activating its scene object and deactivating the rest; with no steps listed,
 * any request closes the popup.
 */
#include "features/growth/identity/StepPopup.h"

#include "engine/Fields.h"

void StepPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("steps", steps);
}

void StepPopup::GoToStep(int step) {
    if (step >= std::ssize(steps)) return Close();
    curIdx = step;
    for (int i = 0; i < std::ssize(steps); i++) steps[i]->SetActive(i == step);
}
