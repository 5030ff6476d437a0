/*
 * Shows a number after a prefix and moves it by one per press, within inclusive limits and only if
 * OnChange agrees.
 */
#include "ground/ui/widgets/controls/ValueSelector.h"

#include "engine/Fields.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(ValueSelector);

void ValueSelector::NameFields(Fields& f) {
    f("valueText", valueText);
    f.Action("Plus", &ValueSelector::Plus);
    f.Action("Minus", &ValueSelector::Minus);
}

void ValueSelector::Set(int least, int most, int now, const std::string& before) {
    min = least;
    max = most;
    value = now;
    prefix = before;
    Show();
}

void ValueSelector::Show() { valueText->SetText(prefix + std::to_string(value)); }

void ValueSelector::Step(int by) {
    const int next = value + by;
    // OnChange is asked before the value is stored, so during the call Value() still returns the
    // old number.
    if (next < min || next > max || (OnChange && !OnChange(next))) return;
    value = next;
    Show();
}
