#pragma once
#include "engine/Component.h"

#include <memory>

class SpriteCollection;

/// In portrait, takes its object's sprite from another collection, which is loaded only then.
///     "Kit2dSprite": {"collection": "Public/UIRESOURCE/FairByDay", "sprite": "fair", "size": [854, 480]},
///     "UprightPicture": {"from": "Public/UIRESOURCE/FairByDayUpright"}
class UprightPicture : public Component {
public:
    std::string from;

    void NameFields(Fields& f) override;
    void OnWake() override { OnLateFrame(); }
    void OnLateFrame() override;

private:
    std::shared_ptr<SpriteCollection> other; // the collection that isn't shown now
    bool isUpright = false;
};
