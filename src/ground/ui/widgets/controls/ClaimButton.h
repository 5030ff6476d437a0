#pragma once
#include "ground/ui/widgets/controls/CommonButton.h"

/// The button of something that is given once (Kit/ClaimButton).
///     claim->Init(this, &AttendanceUI::Claim);
///     claim->Show(ClaimButton::Ready);
class ClaimButton : public CommonButton {
public:
    enum State { NotYet, Ready, Taken };
    void Show(State state);

    int claimText = 0, takenText = 0;
    Ref<SceneObject> tick; // shown once it is taken
    void NameFields(Fields& f) override;
};
