#pragma once
#include "engine/SceneObject.h"

#include <unordered_set>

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

    int CountSelect() const { return m_InActiveObjectList.Count(); }
    void Trim(int keep); // of the parked ones
    void Clear();        // destroys all it has made, in use or not

    Component* SlotOf(const SceneObject& object) const;

private:
    /// Holds each object once. What was taken out of the middle stays among the entries until it would be the topmost.
    class Stack {
    public:
        void Push(Ref<SceneObject> object);
        void Remove(Ref<SceneObject> object);
        Ref<SceneObject> Pop(); // the topmost one that still exists
        bool Holds(Ref<SceneObject> object) const { return ids.contains(object.InstanceId()); }
        int Count() const { return static_cast<int>(ids.size()); } // with those that were destroyed

    private:
        std::vector<Ref<SceneObject>> entries;
        std::unordered_set<int> ids;
    };
    Ref<SceneObject> Create(Ref<SceneObject> objTemplate);
    void Reset(const SceneObject& object) const;

    std::vector<Ref<SceneObject>> m_AllObjectList;
    Stack m_MemorizedObjectList, m_InActiveObjectList;
    Ref<SceneObject> m_trList;
    const ComponentType* slotType;
};
