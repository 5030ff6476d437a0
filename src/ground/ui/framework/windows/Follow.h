#pragma once
#include "engine/Component.h"

#include <functional>

/// What a window has worked out from a value it works out anew once that value differs, whatever changed it: a
/// monster's gold, a purchase from the purse, a reconnect, midnight. Say so once, in OnWake:
///     Follow(this, [] { return std::pair(OwnData().Gold(), OwnData().Level()); }, &HousingExpansionUI::ShowPrice);
/// The value is read in each frame in which the window shows, so it must be cheap.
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
    // From now on, not from the first frame: by then the server may have answered what the window asked as it opened.
    window->Object().template Add<Follower>()->look = [=, seen = Value(read())]() mutable {
        const Value now = read();
        if (seen == now) return;
        seen = now;
        if constexpr (std::is_member_function_pointer_v<Show>) (window->*show)();
        else show();
    };
}
