#include "ground/ui/widgets/controls/CheckBox.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIComponentExtensions.h"

COMPONENT(CheckBox);

void CheckBox::NameFields(Fields& f) {
    f("btnBox", btnBox);
    f("spriteCheck", spriteCheck);
    f("isChecked", isChecked);
    f.Event("OnCheckChange", OnCheckChange);
}

void CheckBox::Check(bool check) {
    isChecked = check;
    spriteCheck->Object().SetActive(check);
    OnCheckChange(check);
}

void CheckBox::Init(bool check) {
    Check(check);
    if (std::exchange(listening, true)) return;
    OnClickAsObservable(btnBox).Subscribe(this, [this] { if (!DoubleTap::IsSecondHalf()) Check(!isChecked); });
}
