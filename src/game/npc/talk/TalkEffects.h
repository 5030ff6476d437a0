#pragma once
#include "engine/SceneObject.h"
#include "engine/Vector.h"

#include <optional>
#include <string>

class Kit2dSprite;
struct TagInfo;

/// Applies the tags in a line of talk to the screen and the field. Each window that shows talks has one.
class TalkEffects {
public:
    /// Call while `background` has its normal colour, which it gets back when a mask is removed.
    void Init(Ref<SceneObject> view, Ref<Kit2dSprite> background, Ref<Kit2dSprite> colorMask);

    /// Applies a tag. `talker` is the object that <shakeNpc> shakes, or null. With playStateTagOnly, applies only masks
    /// and the removal of an NPC.
    void PlayTag(const TagInfo& tag, Ref<SceneObject> talker, bool playStateTagOnly);
    void OffFadeEffect(); // also stops a flash
    /// 0 covers everything behind the talk, 1 also the portraits, 2 also the text box.
    void SetColorMask(int maskArrIndex, const std::string& maskColor);
    static void RemoveNPC(int npcNo);

    /// Reads four hex digits, from red to alpha. Malformed text gives a transparent colour. "-1" and "", which remove a
    /// mask, give no value.
    static std::optional<Color> MaskColor(const std::string& maskColor);

private:
    Ref<SceneObject> view;
    Ref<Kit2dSprite> background, colorMask;
    Color originBackMaskColor;
    bool isFadeFlash = false;
};
