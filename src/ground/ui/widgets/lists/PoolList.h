#pragma once
#include "engine/SceneObject.h"

#include <unordered_set>

/// The pooled copies of one template. Copies that other code has destroyed are skipped.
class PoolList {
public:
    /// `slotType` is the component that is notified when its object leaves the pool or returns; null for plain objects.
    PoolList(Ref<SceneObject> holder, const ComponentType* slotType) : m_trList(holder), slotType(slotType) {}

    Ref<SceneObject> Instantiate(Ref<SceneObject> objTemplate); // memorised copies first, then free ones, then new ones
    void Destroy(Ref<SceneObject> objTarget);                   // returns the object to the pool
    void Memorize(Ref<SceneObject> objTarget);
    void DestroyMemList();
    void SetBasicSlotList(Ref<SceneObject> objTemplate, int nCount);

    int CountSelect() const { return m_InActiveObjectList.Count(); }
    void Trim(int keep); // number of free copies to keep
    void Clear();        // destroys all copies, even those in use

    Component* SlotOf(const SceneObject& object) const;

private:
    /// Contains each object at most once. An object removed from the middle stays in `entries` until it reaches the
    /// top.
    class Stack {
    public:
        void Push(Ref<SceneObject> object);
        void Remove(Ref<SceneObject> object);
        Ref<SceneObject> Pop(); // the top one that still exists
        bool Holds(Ref<SceneObject> object) const { return ids.contains(object.InstanceId()); }
        int Count() const { return static_cast<int>(ids.size()); } // includes destroyed objects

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
