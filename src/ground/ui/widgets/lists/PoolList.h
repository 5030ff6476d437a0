#pragma once
#include "engine/SceneObject.h"

/// The copies of one template. Those destroyed behind its back are passed over.
class PoolList {
public:
    /// `slotType` is the component that is told when its object comes and goes; null for plain objects.
    PoolList(Ref<SceneObject> holder, const ComponentType* slotType) : m_trList(holder), slotType(slotType) {}

    Ref<SceneObject> Instantiate(Ref<SceneObject> objTemplate); // a memorised one, else a parked one, else a new one
    void Destroy(Ref<SceneObject> objTarget);                   // parks it
    void Memorize(Ref<SceneObject> objTarget);
    void DestroyMemList();
    void SetBasicSlotList(Ref<SceneObject> objTemplate, int nCount);

    int CountSelect() const { return static_cast<int>(m_InActiveObjectList.size()); }
    void Trim(int keep); // of the parked ones
    void Clear();        // destroys all it has made, in use or not

    Component* SlotOf(const SceneObject& object) const;

private:
    using Stack = std::vector<Ref<SceneObject>>;
    Ref<SceneObject> Create(Ref<SceneObject> objTemplate);
    void Reset(const SceneObject& object) const;

    Stack m_AllObjectList, m_MemorizedObjectList, m_InActiveObjectList;
    Ref<SceneObject> m_trList;
    const ComponentType* slotType;
};
