#pragma once

/// A widget that is told before the field's display is torn down.
struct IBFUI {
    virtual void BeforeDestroy() = 0;

protected:
    ~IBFUI() = default;
};
