#pragma once
#include "engine/SceneObject.h"

class Kit2dSprite;

/// The capsule or box that the player has just opened. It moves down to its place, and the prize comes out of it.
class OpenedBox : public Component {
public:
    /// Shows the opened picture of `closed`, and moves it from there. If it is visible already, only the prize moves.
    /// `size` is the prize's final scale.
    void Show(const Kit2dSprite& closed, float size = 1);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> picture;
    Ref<SceneObject> prize; // the parent of all cards and their light
};
