#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <string>

class SceneObject;

/// Shows a web page inside a window, with its own close button.
namespace SettingPopupWebView {

void Show(const std::string& url, SceneObject& target, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight,
          Ref<SceneObject> closeButton);
void Hide();
/// The rectangle between two points of a window, in pixels from the screen's upper left corner.
Rect CalculateWebViewFrame(Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight);

} // namespace SettingPopupWebView
