#pragma once
#include "engine/Component.h"
#include "ground/core/FromGame.h"

/// What lies behind the words of an alert that tells of a dungeon or a boss.
inline constinit FromGame<Ref<SceneObject>()> AlertStrip;

/// The row of the lines that can't wait: below the field's own display, and over a window at the screen's lower edge,
/// where neither titles nor buttons stand.
class NoticeRow : public Component {
public:
    void OnLateFrame() override;
};
