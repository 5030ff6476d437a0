#pragma once
#include "engine/Template.h"

#include <deque>

/// Pools copies of a component and its object, for lists that are often cleared and refilled. Returned copies are
/// reused, the oldest first, and keep their parent and position.
template <class T>
class TemplateObjectPool {
public:
    void SetTargetObject(Ref<T> original) { m_Template = original; }

    /// Returns an active copy. Throws AbsentError if a new copy is needed and there is no original.
    Ref<T> Instantiate() { return Instantiate(m_Template); }
    /// Returns an active copy. If none can be reused, makes one from this original. A returned copy is reused whatever
    /// it was made from.
    Ref<T> Instantiate(Ref<T> original) {
        Ref<T> copy;
        for (; !copy && !m_ObjectList.empty(); m_ObjectList.pop_front())
            copy = m_ObjectList.front(); // some copies may have been destroyed
        if (!copy) copy = ::Instantiate(original);
        copy->Object().SetActive(true);
        return copy;
    }

    /// Takes a copy back and deactivates it.
    void Destroy(Ref<T> targetObj) {
        if (!targetObj) return;
        m_ObjectList.push_back(targetObj);
        targetObj->Object().SetActive(false);
    }

private:
    Ref<T> m_Template;
    std::deque<Ref<T>> m_ObjectList;
};
