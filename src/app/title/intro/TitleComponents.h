#pragma once
#include "engine/sprites/SpriteCollection.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

struct GameScene;

/// Puts the edition's own logo, if it has one, on its object's sprite.
class LogoRepainter : public Component {
public:
    SpriteAnchor anchor = SpriteAnchor::MiddleCenter;
    void NameFields(Fields& f) override;
    void OnStart() override;
};

/// Carries the title's effect until the lobby is reached.
class LoginBackground : public OrvaneUIControl {
public:
    Ref<SceneObject> fx_title;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Stop(const GameScene* gameScene);
    void NameFields(Fields& f) override;
};

/// Scales its object, made for `size`, until it covers the screen.
class CoverScreen : public Component {
public:
    Vector2 size;
    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};

/// Moves a piece of scenery about its place, for ever.
class Drift : public Component {
public:
    Vector2 speed;    // a second
    Vector2 range;    // what leaves this room about the parent's origin comes in on the other side
    Vector2 sway;     // to either side
    float rock = 0;   // degrees to either side
    float squash = 0; // by this part it gets wider and lower, and back
    float period = 4; // of those three, in seconds
    float spin = 0;   // degrees a second
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    Vector3 place, scale;
    double age = 0;
};

/// The first scene after the logos: it starts the client.
class ClientStarter : public Component {
public:
    void OnWake() override;
};
