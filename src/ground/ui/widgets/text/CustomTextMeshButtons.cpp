/*
 * Places pooled buttons over the parts of a text that its markup declares as buttons. A rebuild
 * returns the old ones to the pool during layout and creates new ones once the size and start
 * offset are known. The other methods look up the current buttons, so a result is only valid until
 * the next layout.
 */
#include "engine/BoxCollider.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/TextButtonOwner.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

/// Null if the UI resources aren't loaded yet.
static Ref<CommonButton> TakeButton(E_COMMON_BUTTON_DATA_TYPE type) {
    const auto windows = OrvaneUIManager::Instance();
    const auto pool = SlotPoolManager::Instance();
    if (!windows || !pool) return nullptr;
    const bool visible = type == E_COMMON_BUTTON_DATA_TYPE::SPRITE;
    // The pool sorts instances by the type's name, so ClearCommonButtons has to return them under
    // such a name too.
    return pool->GetInstance(visible ? windows->g_CommonButton_Sprite() : windows->g_CommonButton_Collider(),
                             EnumName(type));
}

void CustomTextMesh::CreateCommonButtons() {
    if (wrappedText.m_CommonButtonWaitingList.empty()) return;
    const float size = properties.charSize;
    const auto owner = Object().GetInParents<TextButtonOwner>();
    // A copy, because SetDatas changes it and the list in wrappedText should keep its values.
    for (CommonButtonCreateData part : wrappedText.m_CommonButtonWaitingList) {
        if (part.m_strData_All.empty()) continue;
        const int line = part.m_nCurrLine - 1;
        const Vector2 lineStart{wrappedText.LineIndent(properties.textAlignment, line),
                                -line * wrappedText.LineAdvance(properties)};
        part.SetDatas(size, m_StartOffset.XY() + lineStart * size, wrappedText.lineHeight);

        const auto button = TakeButton(part.m_eType);
        if (!button) continue;
        button->Object().SetParent(&Object(), false);
        button->Object().SetLayerOfTree(Object().layer);
        button->InitByData(part);
        if (button->m_btnButton) button->m_btnButton->UpdateParent();
        // Skipped parts get no entry, so the indices count only buttons that exist.
        m_CommonButtonList.push_back({part.m_strData_All, button});
        if (owner) owner->Wire(*button);
    }
}

void CustomTextMesh::ClearCommonButtons() {
    // The list is emptied before the buttons are returned, so a nested call can't return them
    // twice.
    for (const InlineButton& each : std::exchange(m_CommonButtonList, {}))
        if (const auto pool = SlotPoolManager::Instance(); pool && each.button)
            pool->RemoveInstance(each.button, EnumName(each.button->m_eInitType));
}

// Can return several buttons, since parts with the same m_strData_All share a key.
std::vector<Ref<CommonButton>> CustomTextMesh::GetCommonButtons(std::string_view strKey) const {
    std::vector<Ref<CommonButton>> parts;
    for (const InlineButton& each : m_CommonButtonList)
        if (each.key == strKey) parts.push_back(each.button);
    return parts;
}

Ref<CommonButton> CustomTextMesh::GetCommonButton(int nIndex) const {
    return nIndex >= 0 && nIndex < std::ssize(m_CommonButtonList) ? m_CommonButtonList[nIndex].button : nullptr;
}

void CustomTextMesh::MatchCommonButton(int nIndex, Ref<SceneObject> trTarget) const {
    const auto button = GetCommonButton(nIndex);
    if (!button || !trTarget) return;
    const Vector3 middle = button->Object().Matrix().Point(button->m_collButton->center);
    // Keeps the target's own depth, so that its drawing order doesn't change with the button's.
    trTarget->SetPosition({middle.x, middle.y, trTarget->Position().z});
}
