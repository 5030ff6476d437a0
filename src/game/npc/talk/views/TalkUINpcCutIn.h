#pragma once
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/RectPos.h"

class Kit2dSprite;
class Kit2dSpriteFromTexture;
struct NpcTalkData;
struct RTSetPosition;
enum class SpriteAnchor : int;

/// The portrait of a talker: bright while speaking, grey while listening. Animated in real time.
class TalkUINpcCutIn : public Component {
public:
    enum class State : int { Highlighted = 0, Show = 1, Hide = 2 };
    State CurState = State::Hide;
    float CurScaleFactor = 1;

    void Init();
    /// If the picture is missing, keeps the previous one.
    void SetCutIn(const NpcTalkData& talkData);
    void SetCutInTexture(int cutInImage);
    /// The picture of the hero; 10000 to 10003 are expressions.
    static int GetuserCutInID(int cutIn);

    void SetState(State state, float time);
    void SetLocalPos(float x, float time);
    void FlipX(bool value);
    void SetAnchor(RectPos posAnchor, SpriteAnchor spriteAnchor);

    Ref<SceneObject> ShakeRoot() const { return shakeRoot; }
    float CutXPos() const { return cutInRoot->LocalPosition().x; }

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    /// The time of an animation, in real seconds.
    struct Span {
        double start = 0, finish = 0;
        void Begin(float time);
        bool IsRunning() const { return finish > start; }
        float Advance(); // progress from 0 to 1; ends at 1
    };
    void BlendLook(float t);
    void SetScale(float val);
    void SetZOffset(float offset);
    void SetPos(float x);

    Ref<SceneObject> cutInRoot, shakeRoot;
    Ref<Kit2dSpriteFromTexture> texture;
    Ref<Kit2dSprite> sprite;
    Ref<RTSetPosition> rtSetPosition;
    float highlightScale = 1.2f, maximalLocalY = 0;
    Vector3 cutInScale{1, 1, 1};
    bool fitToUp = false, useIOSScale = false;
    Color highligtedColor{1, 1, 1, 1}, showColor{0.5f, 0.5f, 0.5f, 1}, hideColor{0, 0, 0, 0};

    Span stateAnim, moveAnim;
    float destinationPos = 0, refZPos = 0;
};
