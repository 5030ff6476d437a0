#pragma once
#include "engine/SceneObject.h"

#include <functional>

class Json;

/// A sheet that an external service shows on top of the game: plain paper with a text and buttons. Each button closes
/// it; the back key is the last button. Texts in the table of InPlayersLanguage are translated.
namespace SampleSheet {

using Choice = std::pair<std::string, std::function<void()>>;
Ref<SceneObject> Open(const std::string& title, const std::string& text, const std::vector<Choice>& choices);

/// Opens any other template, in front of all windows.
Ref<SceneObject> OpenInFront(const Json& layout);
void Write(SceneObject& sheet, std::string_view node, const std::string& text);
std::string InPlayersLanguage(const std::string& english);

} // namespace SampleSheet
