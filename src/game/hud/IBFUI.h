#pragma once

/// A widget that is notified before the HUD is destroyed.
struct IBFUI {
    virtual void BeforeDestroy() = 0;

protected:
    ~IBFUI() = default;
};
