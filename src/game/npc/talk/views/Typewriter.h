#pragma once
#include "engine/Ref.h"
#include "ground/ui/framework/steps/Process.h"

#include <functional>

class CustomTextMesh;
class Kit2dUIScrollableArea;

/// The step that types a line, and scrolls along with it unless the player holds the text. Cut short, it shows all.
class Typewriter : public Process {
public:
    Ref<CustomTextMesh> nameText, talkText;
    Ref<Kit2dUIScrollableArea> scroll; // may be absent
    std::string talkerName;
    std::vector<std::string> spanningText;
    float textAnimationTime = 0.02f; // a character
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
