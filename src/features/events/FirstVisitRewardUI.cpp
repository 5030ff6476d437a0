#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Shows what a town gives on the first visit.
class FirstVisitRewardUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override {
        OrvaneUIPopup::Init(data, bInitLocalPos);
        PENDING("the window of a first visit", Close());
    }
};

COMPONENT(FirstVisitRewardUI);
