#include "ground/ui/widgets/lists/PoolList.h"

#include "engine/Template.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <algorithm>
#include <utility>

void PoolList::Stack::Push(Ref<SceneObject> object) {
    if (ids.insert(object.InstanceId()).second) entries.push_back(object);
}

void PoolList::Stack::Remove(Ref<SceneObject> object) {
    ids.erase(object.InstanceId());
    if (ids.empty()) entries.clear();
}

Ref<SceneObject> PoolList::Stack::Pop() {
    while (!entries.empty()) {
        const Ref<SceneObject> top = entries.back();
        entries.pop_back();
        if (ids.erase(top.InstanceId()) && top) return top;
    }
    return nullptr;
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
    if (m_AllObjectList.size() == m_AllObjectList.capacity())
        std::erase(m_AllObjectList, nullptr); // removes the copies that were destroyed with their windows
    return m_AllObjectList.emplace_back(::Instantiate(objTemplate, m_trList));
}

Ref<SceneObject> PoolList::Instantiate(Ref<SceneObject> objTemplate) {
    Ref<SceneObject> object = m_MemorizedObjectList.Pop();
    if (object) {
        Reset(*object);
    } else {
        object = m_InActiveObjectList.Pop();
        if (object) object->SetActive(true);
        else object = Create(objTemplate);
    }
    object->SetParent(m_trList, false);
    if (auto* slot = dynamic_cast<ISlot*>(SlotOf(*object))) slot->OnInitInPoolMng();
    return object;
}

void PoolList::Destroy(Ref<SceneObject> objTarget) {
    Reset(*objTarget);
    objTarget->SetActive(false);
    objTarget->SetParent(m_trList, false);
    m_MemorizedObjectList.Remove(objTarget); // if it were in both lists, it could be handed out twice
    m_InActiveObjectList.Push(objTarget);
}

void PoolList::Memorize(Ref<SceneObject> objTarget) {
    if (!m_InActiveObjectList.Holds(objTarget)) m_MemorizedObjectList.Push(objTarget);
}

void PoolList::DestroyMemList() {
    while (const auto object = m_MemorizedObjectList.Pop()) Destroy(object);
}

void PoolList::SetBasicSlotList(Ref<SceneObject> objTemplate, int nCount) {
    while (nCount-- > 0) {
        const auto object = Create(objTemplate);
        object->SetActive(false);
        m_InActiveObjectList.Push(object);
    }
}

void PoolList::Trim(int keep) {
    Stack kept;
    while (const auto object = m_InActiveObjectList.Pop()) {
        if (kept.Count() < keep) kept.Push(object);
        else ::Destroy(object);
    }
    m_InActiveObjectList = std::move(kept);
}

void PoolList::Clear() {
    // Destroys them immediately, as otherwise an owner could still return an object that is about to be destroyed.
    for (const auto& object : std::exchange(m_AllObjectList, {})) DestroyNow(object);
    m_MemorizedObjectList = m_InActiveObjectList = {};
}
