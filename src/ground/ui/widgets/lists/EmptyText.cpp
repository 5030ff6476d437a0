#include "ground/ui/widgets/lists/EmptyText.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/lists/WrapContent.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(EmptyText);

static constexpr float Patience = 0.1f; // in seconds; a new window may not have asked the server yet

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
    // The reply to the player's own request may fill the list or replace it, as after a change of tab. A request in the
    // background only delays the text.
    if (!list->Object().ActiveInScene() || !IsEmpty() || OrvaneUIManager::Instance()->isNetworkLoadingOn) emptyFor = 0;
    else if (!IsReplyAwaited()) emptyFor += Clock::DeltaTime();
    words->SetActive(emptyFor > Patience);
    const Vector3 middle = list->Object().Position();
    Object().SetPosition({middle.x, middle.y, Object().Position().z});
}
