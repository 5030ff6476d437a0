#pragma once
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "ground/core/NamedEnum.h"
#include "user/badges/NewsWorth.h"

struct UIControlType;

/// Decides when a notice shows, so that none lies on another, on a title, a button, a question or a talk. A notice has
/// a turn of its own and asks it in every frame; while the turn hasn't come, it hides and its time stands still. How
/// long it may wait is its NewsWorth.
///     const NoticeTurn turn(NoticeTurn::News);
///     for (float shown = 0; shown < seconds; shown += turn.HasCome() ? Clock::DeltaTime() : 0) {
///         box->SetActive(turn.HasCome());
///         co_yield nullptr;
///     }
class NoticeTurn {
public:
    NAMED_MEMBER_ENUM(
        Kind, int,
        News, // can wait: it comes after the others that do, while nothing is read, no lesson speaks and the map stands
        FirstNews, // tells where he is: it goes ahead of the others
        Question,  // another player's, who won't wait long: it goes ahead of all news
        Answer, // says at once what came of a touch, the newest first; it stands where windows leave room (NoticeRow)
    )
    using enum Kind;
    const Kind kind;
    explicit NoticeTurn(Kind kind);
    ~NoticeTurn();
    NoticeTurn(const NoticeTurn&) = delete;
    NoticeTurn& operator=(const NoticeTurn&) = delete;
    bool HasCome() const;
};

/// From the request for another map until its loading page has gone.
bool IsOnTheWay();

bool IsLessonSpeaking();  // game/tutorial: it shows a message or a help text
bool IsDuelCountedDown(); // game/duel: the own one

/// No lesson speaks, no duel counts down, and the map stands.
bool IsFieldQuiet();

/// Shows a window that is news, as soon as its turn comes or one of its type is open.
Routine ShowInTurn(const UIControlType* type, std::function<void()> show, NewsWorth worth = {});

/// Shows a line that answers a touch for so long, and hides it.
Routine ShowAnswer(Ref<SceneObject> line, float realSeconds);
