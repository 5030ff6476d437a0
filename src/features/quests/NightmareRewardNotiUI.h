#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class RemainTimeText;

/// Shows the rewards of a nightmare quest for a few seconds, or until tapped.
class NightmareRewardNotiUI : public OrvaneUIPopup {
public:
    float closeTime = 5;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    Routine CloseLater();
    std::vector<Ref<SceneObject>> roots; // a row for each reward, with a slot and a name
    Ref<RemainTimeText> remainTimeText;
};
