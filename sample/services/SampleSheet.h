#pragma once
#include "engine/SceneObject.h"

#include <functional>

class Json;

/// What an outside service lays over the game: plain paper with a text and buttons, which all take it
/// away. The back key is the last of them. What stands in the table of InPlayersLanguage is translated.
namespace SampleSheet {

using Choice = std::pair<std::string, std::function<void()>>;
Ref<SceneObject> Open(const std::string& title, const std::string& text, const std::vector<Choice>& choices);

/// Any other template, in front of all windows.
Ref<SceneObject> OpenInFront(const Json& layout);
void Write(SceneObject& sheet, std::string_view node, const std::string& text);
std::string InPlayersLanguage(const std::string& english);

} // namespace SampleSheet
