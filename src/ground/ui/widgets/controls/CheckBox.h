#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class CommonButton;
class Kit2dSprite;

/// A button with a check mark that each click shows or hides.
class CheckBox : public Component {
public:
    Ref<CommonButton> btnBox;
    Ref<Kit2dSprite> spriteCheck;

    Signal<bool> OnCheckChange; // raised by every call of Check, even if nothing changes

    bool IsChecked() const { return isChecked; }
    void Check(bool check);
    void Init(bool check);

    void NameFields(Fields& f) override;
    void OnStart() override { Init(isChecked); }

private:
    bool isChecked = false, listening = false;
};
