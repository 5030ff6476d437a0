#pragma once
#include "ground/ui/widgets/controls/CommonButton.h"

/// A button for something that can be claimed once (Kit/ClaimButton).
///     claim->Init(this, &AttendanceUI::Claim);
///     claim->Show(ClaimButton::Ready);
class ClaimButton : public CommonButton {
public:
    enum State { NotYet, Ready, Taken };
    void Show(State state);

    int claimText = 0, takenText = 0;
    Ref<SceneObject> tick; // shown after the reward was claimed
    void NameFields(Fields& f) override;
};
