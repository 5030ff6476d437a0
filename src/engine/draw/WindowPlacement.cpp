#include "engine/draw/WindowPlacement.h"

#include <algorithm>
#include <cmath>

static WindowPlace Scaled(const WindowPlace& place, double scale) {
    return {place.x, place.y, static_cast<int>(std::lround(place.width * scale)),
            static_cast<int>(std::lround(place.height * scale))};
}

WindowPlace WindowPlace::Within(const WindowPlace& room) const {
    WindowPlace place = Scaled(*this, std::min({1.0, double(room.width) / width, double(room.height) / height}));
    place.x = std::clamp(x, room.x, room.x + room.width - place.width);
    place.y = std::clamp(y, room.y, room.y + room.height - place.height);
    return place;
}

WindowPlacement::WindowPlacement(const Screen::Settings& settings, const WindowPlace& room)
    : isUpright(settings.height > settings.width) {
    using enum Screen::Settings::Place;
    constexpr int titleBar = 32;
    double scale = std::max(std::min(room.width / 1920.0, room.height / 1080.0), 1.0);
    // leave half of the display to the other player, but keep texts readable
    if (settings.place != Middle) scale = std::min(scale, std::max(room.width / 2.0 / settings.width, 0.75));
    wanted = Scaled({room.x, room.y, settings.width, settings.height}, scale);
    const int freeWidth = room.width - wanted.width, freeHeight = room.height - wanted.height;
    if (settings.place == Middle) {
        wanted.x += freeWidth / 2;
        wanted.y += freeHeight / 2;
    } else {
        const bool isRight = settings.place == Right;
        // without room for two windows, the right one is in the corner, where most of the left one stays visible
        wanted.x += isRight ? freeWidth : 0;
        wanted.y += isRight && freeWidth < wanted.width ? freeHeight : titleBar;
    }
    wanted = wanted.Within(room);
}

WindowPlace WindowPlacement::Turn(bool upright, const WindowPlace& now, const WindowPlace& room, bool canMove) {
    // whether somebody else has stretched a side to the edges of the desktop
    const bool isFitted = (now.width != wanted.width && now.width >= room.width) ||
                          (now.height != wanted.height && now.height >= room.height);
    if (upright == isUpright || isFitted) return now;
    isUpright = upright;
    // if the desktop refused the last turn, this place has the shape of the other mode
    if (beforeTurn && (beforeTurn->height > beforeTurn->width) != upright) beforeTurn.reset();
    const auto [shorter, longer] = std::minmax({now.width, now.height});
    WindowPlace next = beforeTurn.value_or(WindowPlace{0, 0, upright ? shorter : longer, upright ? longer : shorter});
    const bool wasMoved = now.x != wanted.x || now.y != wanted.y;
    if (!beforeTurn || wasMoved) next.x = now.x, next.y = now.y;
    beforeTurn = now;
    return wanted = next.Within({room.x, room.y, room.width, canMove ? room.height : now.height});
}

// The game keeps to the shapes of tablets and phones, from 4:3 to 5:2. If it were closer to a square, some scenes would
// not fill it, and tall windows would lose their title and close button. In a longer shape, players would see where
// small maps and houses end.
Rect WindowPlacement::GameIn(int width, int height, bool upright) {
    const int gameWidth = std::min(width, upright ? height * 3 / 4 : height * 5 / 2);
    const int gameHeight = std::min(height, upright ? width * 5 / 2 : width * 3 / 4);
    // rounded up, so that the game fills the window if this is 0
    const int left = (width - gameWidth + 1) / 2, bottom = (height - gameHeight + 1) / 2;
    return {static_cast<float>(left), static_cast<float>(bottom), static_cast<float>(gameWidth),
            static_cast<float>(gameHeight)};
}
