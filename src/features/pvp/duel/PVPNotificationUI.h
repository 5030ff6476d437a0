#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A line over a match that rises and fades. It may show a kill: an icon with a text of its own.
class PVPNotificationUI : public Component {
public:
    Ref<CustomTextMesh> text, notiKillTMesh;
    Ref<SceneObject> notiKillGO;
    Ref<Kit2dSprite> notiKillSprite;

    void Init(float fadeoutTime); // it begins to fade; once
    float Height() const;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    Routine Fade(float seconds);
    void ShowAlpha();

    Ref<Kit2dSlicedSprite> bgItem, notiKillBGSprite;
    float textAlpha = 1;
    Routine fadeRoutine;
};
