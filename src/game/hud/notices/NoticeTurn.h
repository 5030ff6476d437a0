#pragma once
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "ground/core/NamedEnum.h"
#include "user/badges/NewsWorth.h"

struct UIControlType;

/// Decides when a notice may be shown, so that it doesn't cover other notices, titles, buttons, popups or talks. Each
/// notice owns a turn and checks it in every frame. Until HasCome() returns true, the notice is hidden, and its time
/// doesn't run. NewsWorth limits how long it may wait.
///     const NoticeTurn turn(NoticeTurn::News);
///     for (float shown = 0; shown < seconds; shown += turn.HasCome() ? Clock::DeltaTime() : 0) {
///         box->SetActive(turn.HasCome());
///         co_yield nullptr;
///     }
class NoticeTurn {
public:
    NAMED_MEMBER_ENUM(
        Kind, int,
        News,      // can wait: shown last, when no window is open, no tutorial is talking and the map is loaded
        FirstNews, // says where the hero is: shown before other news
        Question,  // an invitation or challenge from another player, who won't wait long: shown before all news
        Answer,    // the immediate result of a tap: newest first, and where windows leave room (NoticeRow)
    )
    using enum Kind;
    const Kind kind;
    explicit NoticeTurn(Kind kind);
    ~NoticeTurn();
    NoticeTurn(const NoticeTurn&) = delete;
    NoticeTurn& operator=(const NoticeTurn&) = delete;
    bool HasCome() const;
};

/// True from the request for another map until the loading screen has gone.
bool IsOnTheWay();

bool IsLessonSpeaking();  // game/tutorial: a message or help text is visible
bool IsDuelCountedDown(); // game/duel: the countdown to the player's own duel is running

/// True if no tutorial is talking, no duel is about to start, and the map is loaded.
bool IsFieldQuiet();

/// Calls `show` to open a window with news, as soon as its turn has come or a window of that type is already open.
Routine ShowInTurn(const UIControlType* type, std::function<void()> show, NewsWorth worth = {});

/// Shows a line for some seconds, as the result of a tap, and hides it again.
Routine ShowAnswer(Ref<SceneObject> line, float realSeconds);
