#pragma once
#include "engine/sprites/SpriteCollection.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

struct GameScene;

/// Shows the edition's own logo, if there is one, on the sprite of its object.
class LogoRepainter : public Component {
public:
    SpriteAnchor anchor = SpriteAnchor::MiddleCenter;
    void NameFields(Fields& f) override;
    void OnStart() override;
};

/// Shows the title screen's effect until the lobby opens.
class LoginBackground : public OrvaneUIControl {
public:
    Ref<SceneObject> fx_title;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Stop(const GameScene* gameScene);
    void NameFields(Fields& f) override;
};

/// Scales its object to cover the screen. `size` is the object's original size.
class CoverScreen : public Component {
public:
    Vector2 size;
    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};

/// Moves an object around its position in an endless loop.
class Drift : public Component {
public:
    Vector2 speed;    // per second
    Vector2 range;    // an object that leaves this area comes back on the other side
    Vector2 sway;     // how far it swings to each side
    float rock = 0;   // how many degrees it tilts to each side
    float squash = 0; // how much wider and lower it gets, as a fraction
    float period = 4; // seconds for one cycle of sway, rock and squash
    float spin = 0;   // degrees per second
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    Vector3 place, scale;
    double age = 0;
};

/// The first scene after the logos. It starts the client.
class ClientStarter : public Component {
public:
    void OnWake() override;
};
