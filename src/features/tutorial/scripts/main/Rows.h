#pragma once
// Helpers that find the things that the steps' tables point at.
#include "features/tutorial/scripts/main/MainTutorialStepController.h"
#include "game/Window.h"
#include "game/hud/TutorialButton.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/edition/Project.h"
#include "user/services/TrackedEvents.h"

namespace TutorialRows {

using Window = TutorialStepController::Window;
using Button = Ref<Kit2dUIItem>;

/// In these two editions, the HUD has buttons for the bag, pets and shops; in the other editions, they are in the menu.
inline bool HasShortcuts() {
    return Project::ContainProjectType(ProjectType::Castor_Global, ProjectType::Halden_Japan);
}

/// The button with that tag below an object, for example in the top window.
inline Button Tagged(const SceneObject& part, TutorialTag tag) {
    const auto button = TutorialButton::Find(part, tag);
    return button ? button->UiItem : nullptr;
}
inline auto InWindow(TutorialTag tag) {
    return [tag](const Window& window) { return Tagged(window->Object(), tag); };
}

/// The part of a slot or button that receives taps.
template <class T>
Button TouchOf(const Ref<T>& component) {
    return component ? component->Object().template GetInChildren<Kit2dUIItem>(true) : nullptr;
}

bool IsFulfilled();    // whether the step's quest is ready to be handed in
Button DetailButton(); // first button of the detail panel; null while hidden

} // namespace TutorialRows
