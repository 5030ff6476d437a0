/*
 * Looks up the buttons inside a text, either by key, which can match several, or by position in
 * the list.
 */
#include "engine/Pending.h"
#include "ui/widgets/controls/CommonButton.h"
#include "ui/widgets/text/CustomTextMesh.h"

void CustomTextMesh::CreateCommonButtons() {
    if (!wrappedText.m_CommonButtonWaitingList.empty()) PENDING("buttons inside texts");
}
void CustomTextMesh::ClearCommonButtons() {}
void CustomTextMesh::MatchCommonButton(int, Ref<SceneObject>) const { PENDING("buttons inside texts"); }

// An unknown key gives an empty list.
std::vector<Ref<CommonButton>> CustomTextMesh::GetCommonButtons(std::string_view strKey) const {
    std::vector<Ref<CommonButton>> parts;
    for (const InlineButton& each : m_CommonButtonList)
        if (each.key == strKey) parts.push_back(each.button);
    return parts;
}

Ref<CommonButton> CustomTextMesh::GetCommonButton(int nIndex) const {
    // Out of range gives null: with three buttons, 2 is the last, while -1 and 3 give null. The
    // signed size keeps the comparison right for negative numbers.
    return nIndex >= 0 && nIndex < std::ssize(m_CommonButtonList) ? m_CommonButtonList[nIndex].button : nullptr;
}
