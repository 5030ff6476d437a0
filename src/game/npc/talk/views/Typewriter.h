#pragma once
#include "engine/Ref.h"
#include "ground/ui/framework/steps/Process.h"

#include <functional>

class CustomTextMesh;
class Kit2dUIScrollableArea;

/// The step that types a line. The text scrolls along, unless the player is holding it. If interrupted, shows the whole
/// line.
class Typewriter : public Process {
public:
    Ref<CustomTextMesh> nameText, talkText;
    Ref<Kit2dUIScrollableArea> scroll; // may be null
    std::string talkerName;
    std::vector<std::string> spanningText;
    float textAnimationTime = 0.02f; // seconds per character
    std::function<void()> onStart;

    void StartTask() override;
    void Update(float dt) override;
    void StopTask() override { Stop(); }
    void OnExecutorStop() override { Stop(); }

private:
    void Follow(float dt);
    void Stop();
    float elapsedTime = 0, scrollElapsedTime = 0;
    size_t textCount = 0;
    bool doScrollAnimation = false;
};
