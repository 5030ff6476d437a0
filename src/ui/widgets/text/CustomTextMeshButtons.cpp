#include "engine/Pending.h"
#include "ui/widgets/text/CustomTextMesh.h"

void CustomTextMesh::CreateCommonButtons() {
    if (!wrappedText.m_CommonButtonWaitingList.empty()) PENDING("buttons inside texts");
}
void CustomTextMesh::ClearCommonButtons() {}
void CustomTextMesh::MatchCommonButton(int, Ref<SceneObject>) const { PENDING("buttons inside texts"); }
