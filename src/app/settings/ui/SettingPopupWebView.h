#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <string>

class SceneObject;

/// One page of the web inside a window, with a button of its own that closes it.
namespace SettingPopupWebView {

void Show(const std::string& url, SceneObject& target, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight,
          Ref<SceneObject> closeButton);
void Hide();
/// The rectangle between two points of a window, in pixels from the upper left corner of the screen.
Rect CalculateWebViewFrame(Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight);

} // namespace SettingPopupWebView
