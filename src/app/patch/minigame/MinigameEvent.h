#pragma once
#include "engine/PerRun.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

/// The events between the minigame's controls, character, stars, rules and view.
namespace MinigameEvent {

enum class ActionType : int { Jump = 0, StartGame = 1, RestartGame = 2, GoToLobby = 3 };
enum class InputType : int { Click = 0, Press = 1 };
struct InputData {
    int horizontal = 0, vertical = 0; // -1 (left, down), 0 or 1
    bool operator==(const InputData&) const = default;
};

template <class... Args>
class Event {
public:
    void AddListener(auto* owner, auto method) { handlers->Add(owner, method); }
    void RemoveListener(auto* owner, auto method) { handlers->Remove(owner, method); }
    void Invoke(Args... args) { (*handlers)(args...); }

private:
    PerRun<Signal<Args...>> handlers;
};

inline Event<ActionType, InputType> OnPlayerInput;
inline Event<InputData> OnPlayerLeverInput; // fires in each frame
inline Event<Vector3> OnPlayerMove;
inline Event<int, int, int> OnPlayerEatStar; // stage, star, points
inline Event<int, int> OnScoreRefreshed;     // score, best
inline Event<int> OnRemainTimeChanged;       // hundredths of a second
inline Event<int, int> OnMinigameEnd;        // score, best

} // namespace MinigameEvent
