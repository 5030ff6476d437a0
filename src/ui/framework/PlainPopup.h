#pragma once
#include "ui/framework/OrvaneUIControl.h"

/// A question to the player that is not shown yet: what it says and what its buttons do.
class PlainPopup : public OrvaneUIControl {
public:
    std::string message;
    std::function<void()> yesClick, cancelClick; // no cancelClick: it has one button

    void Yes() { Press(yesClick); }
    void Cancel() { Press(cancelClick); }

private:
    void Press(const std::function<void()>& click) {
        Close();
        if (click) click();
    }
};
