#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A notification during a match that rises and fades. It can show a kill, with an icon and its own text.
class PVPNotificationUI : public Component {
public:
    Ref<CustomTextMesh> text, notiKillTMesh;
    Ref<SceneObject> notiKillGO;
    Ref<Kit2dSprite> notiKillSprite;

    void Init(float fadeoutTime); // starts fading; later calls do nothing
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
