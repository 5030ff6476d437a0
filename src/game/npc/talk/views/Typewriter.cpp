#include "game/npc/talk/views/Typewriter.h"

#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

static constexpr float ShortestLine = 0.3f;

void Typewriter::StartTask() {
    if (onStart) onStart();
    nameText->SetText(talkerName);
    talkText->SetText("");
    if (scroll) {
        scroll->StopTouch();
        scroll->SetContentLength(0);
        scroll->SetValue(0);
    }
}

void Typewriter::Update(float dt) {
    elapsedTime += dt;
    if (scroll) Follow(dt);
    const auto due = static_cast<size_t>(std::fmin(elapsedTime / textAnimationTime, spanningText.size()));
    if (due > textCount) {
        talkText->SetText(spanningText[(textCount = due) - 1]);
        if (scroll && scroll->ContentLength() != talkText->GetTextMeshHeight()) {
            scroll->SetContentLength(talkText->GetTextMeshHeight());
            if (!scroll->IsScrolling()) {
                scrollElapsedTime = 0;
                doScrollAnimation = true;
            }
        }
    }
    if (textCount == spanningText.size() && elapsedTime >= ShortestLine) Stop();
}

void Typewriter::Follow(float dt) {
    scrollElapsedTime += dt;
    if (scroll->IsScrolling() || scroll->Value() == 1 || scroll->ContentLength() <= scroll->VisibleAreaLength())
        doScrollAnimation = false;
    if (doScrollAnimation) scroll->SetValue(std::lerp(scroll->Value(), 1.f, std::fmin(scrollElapsedTime, 1.f)));
}

void Typewriter::Stop() {
    if (IsFinished()) return;
    SetState(ProcessState::Finish);
    nameText->SetText(talkerName);
    talkText->SetText(spanningText.empty() ? "" : spanningText.back());
    if (!scroll || scroll->IsScrolling()) return;
    scroll->SetContentLength(talkText->GetTextMeshHeight());
    scroll->SetValue(1);
}
