#include "ground/ui/widgets/lists/PoolList.h"

#include "engine/Template.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <algorithm>
#include <utility>

/// The topmost one that still exists.
static Ref<SceneObject> Pop(std::vector<Ref<SceneObject>>& stack) {
    Ref<SceneObject> top;
    for (; !top && !stack.empty(); stack.pop_back()) top = stack.back();
    return top;
}

static void PushOnce(std::vector<Ref<SceneObject>>& stack, Ref<SceneObject> object) {
    if (std::ranges::find(stack, object) == stack.end()) stack.push_back(object);
}

Component* PoolList::SlotOf(const SceneObject& object) const {
    for (Component* each : object.Components())
        if (&each->Type() == slotType) return each;
    return nullptr;
}

void PoolList::Reset(const SceneObject& object) const {
    if (auto* slot = dynamic_cast<ISlot*>(SlotOf(object))) slot->OnDestroyInPoolMng();
}

Ref<SceneObject> PoolList::Create(Ref<SceneObject> objTemplate) {
    std::erase(m_AllObjectList, nullptr); // those that ended with their windows
    return m_AllObjectList.emplace_back(::Instantiate(objTemplate, m_trList));
}

Ref<SceneObject> PoolList::Instantiate(Ref<SceneObject> objTemplate) {
    Ref<SceneObject> object = Pop(m_MemorizedObjectList);
    if (object) Reset(*object);
    else if ((object = Pop(m_InActiveObjectList))) object->SetActive(true);
    else object = Create(objTemplate);

    object->SetParent(m_trList, false);
    if (auto* slot = dynamic_cast<ISlot*>(SlotOf(*object))) slot->OnInitInPoolMng();
    return object;
}

void PoolList::Destroy(Ref<SceneObject> objTarget) {
    Reset(*objTarget);
    objTarget->SetActive(false);
    objTarget->SetParent(m_trList, false);
    std::erase(m_MemorizedObjectList, objTarget); // on two stacks it would be given out twice
    PushOnce(m_InActiveObjectList, objTarget);
}

void PoolList::Memorize(Ref<SceneObject> objTarget) {
    if (std::ranges::find(m_InActiveObjectList, objTarget) == m_InActiveObjectList.end())
        PushOnce(m_MemorizedObjectList, objTarget);
}

void PoolList::DestroyMemList() {
    while (const auto object = Pop(m_MemorizedObjectList)) Destroy(object);
}

void PoolList::SetBasicSlotList(Ref<SceneObject> objTemplate, int nCount) {
    while (nCount-- > 0) m_InActiveObjectList.emplace_back(Create(objTemplate))->SetActive(false);
}

void PoolList::Trim(int keep) {
    std::erase(m_InActiveObjectList, nullptr);
    while (CountSelect() > keep) ::Destroy(Pop(m_InActiveObjectList));
}

void PoolList::Clear() {
    // At once: a holder could else hand back one that is about to end.
    for (Stack all = std::exchange(m_AllObjectList, {}); const auto object = Pop(all);) DestroyNow(object);
    m_MemorizedObjectList.clear();
    m_InActiveObjectList.clear();
}
