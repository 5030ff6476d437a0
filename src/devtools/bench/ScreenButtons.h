#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <functional>
#include <string>
#include <vector>

class CommonButton;
class SceneObject;

/// The buttons that a tool shows on the screen while it exists. Their rectangles are fractions of the screen's size,
/// from its upper left corner: {0, 0.9, 1, 0.1} is a bar at the bottom.
class ScreenButtons {
public:
    explicit ScreenButtons(const Mortal* owner) : owner(owner) {}
    ScreenButtons(const ScreenButtons&) = delete;
    ~ScreenButtons() { Clear(); }

    Ref<CommonButton> Add(Rect part, const std::string& caption, std::function<void()> onPress);
    void Clear();

private:
    const Mortal* owner;
    Ref<SceneObject> node;
};

/// A column of buttons, one of which is selected.
class ScreenChoice {
public:
    explicit ScreenChoice(const Mortal* owner) : buttons(owner) {}

    /// `onPick` is only called when the selection changes.
    void Show(Rect part, const std::vector<std::string>& captions, int chosen, std::function<void(int)> onPick);

private:
    void Mark(int index);
    void Pick(int index);
    ScreenButtons buttons;
    std::vector<Ref<CommonButton>> each;
    int chosen = -1;
    std::function<void(int)> onPick;
};
