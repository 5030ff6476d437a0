#pragma once
// What the tables of the steps point at.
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

/// These two editions have the bag, the pets and the shops on the field's display; the others in the menu.
inline bool HasShortcuts() {
    return Project::ContainProjectType(ProjectType::Castor_Global, ProjectType::Halden_Japan);
}

/// The button with that tag in the top window, or below a part of it.
inline Button Tagged(const SceneObject& part, TutorialTag tag) {
    const auto button = TutorialButton::Find(part, tag);
    return button ? button->UiItem : nullptr;
}
inline auto InWindow(TutorialTag tag) {
    return [tag](const Window& window) { return Tagged(window->Object(), tag); };
}

/// What takes the touches of a slot or a button.
template <class T>
Button TouchOf(const Ref<T>& component) {
    return component ? component->Object().template GetInChildren<Kit2dUIItem>(true) : nullptr;
}

bool IsFulfilled();    // the step's quest waits to be handed in
Button DetailButton(); // the first one of the detail panel; absent until it shows

} // namespace TutorialRows
