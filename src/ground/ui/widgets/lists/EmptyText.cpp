#include "ground/ui/widgets/lists/EmptyText.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "ground/ui/widgets/lists/WrapContent.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(EmptyText);

static constexpr float Patience = 0.3f; // in seconds; gives the server time to reply

void EmptyText::NameFields(Fields& f) {
    f.Optional("list", list); // not set in the kit's own template
    f("words", words);
}

bool EmptyText::IsEmpty() const {
    if (const auto recycling = list->Object().Get<WrapContent>()) return recycling->MaxCount() == 0;
    const SceneObject& rows = *list->contentContainer;
    for (int i = 0; i < rows.ChildCount(); i++)
        if (rows.Child(i)->ActiveSelf()) return false;
    return true;
}

void EmptyText::OnLateFrame() {
    if (!list) return;
    emptyFor = list->Object().ActiveInScene() && IsEmpty() ? emptyFor + Clock::DeltaTime() : 0;
    words->SetActive(emptyFor > Patience);
    const Vector3 middle = list->Object().Position();
    Object().SetPosition({middle.x, middle.y, Object().Position().z});
}
