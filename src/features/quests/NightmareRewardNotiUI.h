#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class RemainTimeText;

/// What a nightmare quest has brought, for a few seconds or until it is touched.
class NightmareRewardNotiUI : public OrvaneUIPopup {
public:
    float closeTime = 5;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    Routine CloseLater();
    std::vector<Ref<SceneObject>> roots; // a line for each gain, with a slot and a name
    Ref<RemainTimeText> remainTimeText;
};
