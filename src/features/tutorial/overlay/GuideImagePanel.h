#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

#include <functional>
#include <string>

/// A picture from the server with captions, which explains a feature.
class GuideImagePanel : public Component {
public:
    using Action = std::function<void()>;

    void ShowImage(std::string fileName, Action OnAfterLoading) { PENDING("guide pictures"); }
    /// `OnClick` runs when the player closes it.
    void ActiveImageContainer(bool show, Action OnClick) {
        if (show) PENDING("guide pictures");
    }
    void SetText(int index, int text_id) { PENDING("guide pictures"); }
    void SetText(int index, int text_id, float x, float y, float size) { PENDING("guide pictures"); }
};
