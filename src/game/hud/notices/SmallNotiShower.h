#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// One message of Notification_Upper: an icon and a text on a bubble that fits them.
class SmallNotiShower : public Component {
public:
    enum class State : int { Showing = 0, Hiding = 1, Hide = 2 };
    State state = State::Hide;
    float elapsedTime = 0; // seconds since the last change of state

    void Show(const std::string& contentsToShow);
    void UpdateProcess(float dt) { elapsedTime += dt; }
    void StartHiding() {
        state = State::Hiding;
        elapsedTime = 0;
    }
    void Hide();
    void SetAlpha(float alpha);

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void ChangeLayout();

    Ref<Kit2dSprite> alarmIcon;
    Ref<CustomTextMesh> alarmTMesh;
    Ref<Kit2dSlicedSprite> background; // may be null
    float maxScale = 2;
};
