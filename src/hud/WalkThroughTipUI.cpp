#include "engine/Pending.h"
#include "ui/framework/windows/OrvaneUIPopup.h"

/// Advice on growing stronger, after a revival.
class WalkThroughTipUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest&) override { PENDING("tips after a revival", Close()); }
};

COMPONENT(WalkThroughTipUI);
