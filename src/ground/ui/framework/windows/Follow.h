#pragma once
#include "engine/Component.h"

#include <functional>

/// Calls `show` whenever a value has changed, for whatever reason: gold from a monster, a purchase, a reconnect,
/// midnight. Use it for everything that a window calculates from such a value. Call it once, in OnWake:
///     Follow(this, [] { return std::pair(OwnData().Gold(), OwnData().Level()); }, &HousingExpansionUI::ShowPrice);
/// The value is read in every frame while the window is visible, so reading it must be cheap.
template <class Window, class Read, class Show>
void Follow(Window* window, Read read, Show show);

class Follower : public Component {
public:
    std::function<void()> look;
    void OnFrame() override {
        if (look) look();
    }
};

template <class Window, class Read, class Show>
void Follow(Window* window, Read read, Show show) {
    using Value = std::decay_t<std::invoke_result_t<Read&>>;
    // Compare with the value at this moment, not in the first frame: by then the reply to the window's first request
    // may have changed it.
    window->Object().template Add<Follower>()->look = [=, seen = Value(read())]() mutable {
        const Value now = read();
        if (seen == now) return;
        seen = now;
        if constexpr (std::is_member_function_pointer_v<Show>) (window->*show)();
        else show();
    };
}
