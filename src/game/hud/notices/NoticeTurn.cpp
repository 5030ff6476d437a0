#include "game/hud/notices/NoticeTurn.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "features/tutorial/TutorialManager.h"
#include "features/tutorial/overlay/TutorialGameWorldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

#include <vector>

static std::vector<const NoticeTurn*>& TurnsOf(NoticeTurn::Kind kind) {
    static PerRun<std::vector<const NoticeTurn*>> news, answers; // in the order in which they are due
    return kind == NoticeTurn::News ? *news : *answers;
}

static bool LessonSpeaks() {
    const auto lessons = Tutorial()->OpenTutorialUI();
    return lessons && lessons->IsSpeaking();
}

NoticeTurn::NoticeTurn(Kind kind) : kind(kind) {
    auto& turns = TurnsOf(kind);
    turns.insert(kind == News ? turns.end() : turns.begin(), this);
}

NoticeTurn::~NoticeTurn() { std::erase(TurnsOf(kind), this); }

bool NoticeTurn::HasCome() const {
    const auto& turns = TurnsOf(kind);
    if (turns.empty() || turns.front() != this) return false;
    const auto windows = OrvaneUIManager::Instance();
    return kind == Answer || (!windows->IsActiveUIItem() && windows->SystemUIItemList().empty() && !LessonSpeaks());
}

Routine ShowAnswer(Ref<SceneObject> line, float realSeconds) {
    const NoticeTurn turn(NoticeTurn::Answer);
    for (float shown = 0; shown < realSeconds; shown += turn.HasCome() ? Clock::UnscaledDeltaTime() : 0) {
        line->SetActive(turn.HasCome());
        co_yield nullptr;
    }
    line->SetActive(false);
}
