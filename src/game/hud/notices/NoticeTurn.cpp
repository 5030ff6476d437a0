#include "game/hud/notices/NoticeTurn.h"

#include "engine/PerRun.h"
#include "engine/SeenTime.h"
#include "game/hub/Channel.h"
#include "game/hud/notices/NoticeRow.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"

#include <vector>

static std::vector<const NoticeTurn*>& TurnsOf(NoticeTurn::Kind kind) {
    // the waiting turns, in the order in which their notices will be shown
    static PerRun<std::vector<const NoticeTurn*>> news, answers;
    return kind == NoticeTurn::Answer ? *answers : *news;
}

bool IsOnTheWay() { return OwnChannel().IsMoving() || GameSettingsManager::Instance()->IsDuringMapProcess(); }

bool IsFieldQuiet() { return !IsLessonSpeaking() && !IsOnTheWay() && !IsDuelCountedDown(); }

NoticeTurn::NoticeTurn(Kind kind) : kind(kind) {
    auto& turns = TurnsOf(kind);
    const auto isNews = [](const NoticeTurn* each) { return each->kind == News; };
    turns.insert(kind == News        ? turns.end()
                 : kind == FirstNews ? std::ranges::find_if(turns, isNews)
                                     : turns.begin(),
                 this);
}

NoticeTurn::~NoticeTurn() { std::erase(TurnsOf(kind), this); }

/// True while the player is asked to confirm a price, which nothing may cover.
static bool IsPriceAsked() {
    return bool(OrvaneUIManager::FindTopUIControlByUIView(UIControlType::COMMON_POPUP_YESorNO_SHOW_PRICE));
}

bool NoticeTurn::HasCome() const {
    const auto& turns = TurnsOf(kind);
    if (turns.empty() || turns.front() != this) return false;
    if (kind == Answer) return !IsPriceAsked();
    return !IsReading() && IsFieldQuiet() && (kind == Question || !ClearOfNotices::HoldNews());
}

Routine ShowInTurn(const UIControlType* type, std::function<void()> show, NewsWorth worth) {
    {
        const NoticeTurn turn(NoticeTurn::News);
        while (!turn.HasCome() && !OrvaneUIManager::CheckUIControl(type)) {
            if (!worth.IsWorthTelling()) co_return;
            co_yield nullptr;
        }
    }
    show();
}

Routine ShowAnswer(Ref<SceneObject> line, float realSeconds) {
    const NoticeTurn turn(NoticeTurn::Answer);
    for (float shown = 0; shown < realSeconds; shown += turn.HasCome() ? SeenSeconds() : 0) {
        line->SetActive(turn.HasCome());
        co_yield nullptr;
    }
    line->SetActive(false);
}
