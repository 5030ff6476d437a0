#pragma once
#include "engine/Component.h"

#include <vector>

class Animation;

/// Keeps playing one of its object's clips.
class AnimationTrigger : public Component {
public:
    int playIndex = 0;

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<Animation> animation;
    std::vector<std::string> animationList;
};
