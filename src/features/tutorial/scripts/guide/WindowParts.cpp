#include "features/tutorial/scripts/guide/WindowParts.h"

#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "game/hud/TutorialButton.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/Debugs.h"
#include "ground/ui/framework/helpers/CustomArea.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

namespace WindowParts {

Ref<SceneObject> PartOf(const SceneObject& top, std::string_view path, bool hiddenToo) {
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (SceneObject* each : top.Tree(hiddenToo)) {
        if (each == &top || each->name != name) continue;
        if (slash == path.npos) return each;
        if (const auto part = PartOf(*each, path.substr(slash + 1), hiddenToo)) return part;
    }
    return nullptr;
}

Ref<CustomArea> AreaOf(const SceneObject& top, std::string_view path) {
    const auto part = PartOf(top, path);
    if (!part && !PartOf(top, path, true))
        Debugs::LogErrorFormat("A guide explains {0}, which {1} doesn't have", path, top.name);
    if (!part) return nullptr;
    const auto area = part->Get<CustomArea>() ? part->Get<CustomArea>() : part->Add<CustomArea>();
    const Rect room = RoomOf(*part);
    area->center = {CenterOf(room).x, CenterOf(room).y, 0};
    area->size = {room.width, room.height, 1};
    return area;
}

Ref<Kit2dUIItem> ButtonOf(const SceneObject& top, std::string_view path) {
    const auto part = PartOf(top, path);
    return part ? part->GetInChildren<Kit2dUIItem>() : nullptr;
}

Ref<Kit2dUIItem> ButtonOf(TutorialTag tag) {
    const auto button = TutorialManager::FindTutorialButton(tag);
    return button ? button->UiItem : nullptr;
}

} // namespace WindowParts
