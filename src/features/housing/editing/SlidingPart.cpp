#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"

/// Deactivates a part of the screen while its toggle has moved it out of view.
class SlidingPart : public Component {
public:
    void NameFields(Fields& f) override { f("part", part); }
    void OnWake() override;

private:
    Ref<SceneObject> part;
};

COMPONENT(SlidingPart);

void SlidingPart::OnWake() {
    const auto toggle = Object().Get<MyUIToggle>();
    part->SetActive(toggle->IsOn());
    toggle->onBeforeToggleStart.Add(this, [this](Ref<MyUIToggle> sliding) {
        if (sliding->IsOn()) part->SetActive(true);
    });
    toggle->onAfterToggleFinish.Add(this, [this](Ref<MyUIToggle> slid) { part->SetActive(slid->IsOn()); });
}
