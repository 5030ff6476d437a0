#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <string>

class CustomTextMesh;
struct LocalDungeonDatas;

/// The names and colours of the four difficulties: `Difficulty::Text(0)` is "Easy".
namespace Difficulty {
std::string Text(int difficulty);
void Show(CustomTextMesh& text, int difficulty);
} // namespace Difficulty

/// A row in the lists of the day, experience and elly dungeons.
class DayDungeonSlotUIView : public Component {
public:
    Signal<> OnSelectEvent;
    void Init(const LocalDungeonDatas& stage, const std::string& lockCondition);
    void Select(bool selected) { SelectGO->SetActive(selected); }
    void Lock(bool locked); // shows how to unlock the stage instead of its requirements
    void NameFields(Fields& f) override;

private:
    void Touch() { OnSelectEvent(); }
    Ref<CustomTextMesh> LevelValueTextMesh, TitleTextMesh, LevelLimitationText, RecomAttackTextMesh, LockedTextMesh;
    Ref<SceneObject> SelectGO, LockedGO;
};
