#pragma once
#include "engine/SceneObject.h"
#include "engine/Vector.h"

#include <optional>
#include <string>

class Kit2dSprite;
struct TagInfo;

/// What the tags of a line do to the screen and the field. Whoever shows a talk has one.
class TalkEffects {
public:
    /// `background` has its present colour whenever no mask is in force.
    void Init(Ref<SceneObject> view, Ref<Kit2dSprite> background, Ref<Kit2dSprite> colorMask);

    /// `talker` is what <shakeNpc> shakes, if anything. State tags are the masks and the removal of an NPC.
    void PlayTag(const TagInfo& tag, Ref<SceneObject> talker, bool playStateTagOnly);
    void OffFadeEffect(); // and a flash
    /// 0 covers what is behind the talk, 1 also its portraits, 2 its box too.
    void SetColorMask(int maskArrIndex, const std::string& maskColor);
    static void RemoveNPC(int npcNo);

    /// Four digits, red to alpha, in sixteenths; clear if they don't read. Nothing for "-1" and "", which end a mask.
    static std::optional<Color> MaskColor(const std::string& maskColor);

private:
    Ref<SceneObject> view;
    Ref<Kit2dSprite> background, colorMask;
    Color originBackMaskColor;
    bool isFadeFlash = false;
};
