#pragma once
#include "engine/Template.h"

#include <deque>

/// Copies of a component with its object, for lists that are emptied and filled again: what is given back is handed out
/// again, the oldest first. A copy keeps its parent and its place.
template <class T>
class TemplateObjectPool {
public:
    void SetTargetObject(Ref<T> original) { m_Template = original; }

    /// An active copy. Throws AbsentError where a new one is needed and there is nothing to copy.
    Ref<T> Instantiate() { return Instantiate(m_Template); }
    /// The same with another original for a new copy; one that was given back serves whatever it was made from.
    Ref<T> Instantiate(Ref<T> original) {
        Ref<T> copy;
        for (; !copy && !m_ObjectList.empty(); m_ObjectList.pop_front())
            copy = m_ObjectList.front(); // some may be gone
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
