#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class CommonButton;
class Kit2dSprite;

/// A button and the check mark that its clicks show and hide.
class CheckBox : public Component {
public:
    Ref<CommonButton> btnBox;
    Ref<Kit2dSprite> spriteCheck;

    Signal<bool> OnCheckChange; // at every Check, changed or not

    bool IsChecked() const { return isChecked; }
    void Check(bool check);
    void Init(bool check);

    void NameFields(Fields& f) override;
    void OnStart() override { Init(isChecked); }

private:
    bool isChecked = false, listening = false;
};
