#pragma once
#include "game/hud/placement/BFUIPlacement.h"
#include "ground/core/config/ContentsInfo.h"

#include <deque>

class CustomTextMesh;

/// Announces features that the hero's new level has unlocked, one after another, and offers to go there.
class ContentsOpenNotification : public InSlot<&BFUIPlacement::PlacementReference::contentsNotiUI> {
public:
    void Reserve(const std::vector<ContentsInfo::Data>& contents);
    void Clear();

    void Init();
    void BeforePlacementDestroy() override { Clear(); }
    void NameFields(Fields& f) override;

private:
    void FollowCharacter();
    void Next();
    void OnClickExec();
    void Render();

    Ref<SceneObject> root;
    Ref<CustomTextMesh> descText;
    std::deque<ContentsInfo::Data> queue; // the first feature is on the screen, the others are waiting
    int cid = 0;                          // the hero who unlocked the features
};
