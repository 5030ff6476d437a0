#pragma once
#include "engine/SceneObject.h"
#include "user/badges/InducingObject.h"

/// The "new" marks for one kind of shortcut. A parent's mark is visible while any of its children is new.
struct NewIcon {
    explicit NewIcon(E_SHORTCUT_ORDER_TYPE parent) : m_eParentOrderType(parent) {}

    std::vector<Ref<SceneObject>> m_spriteList;
    E_SHORTCUT_ORDER_TYPE m_eParentOrderType;
    bool m_bIsNew = false;
    int m_nChildNewCount = 0;

    void SetActive(bool bIsNew) {
        m_bIsNew = bIsNew;
        Repaint();
    }
    /// Call this on the parent when one of its children becomes new, or is no longer new.
    void SetParent(bool bIsNew) {
        m_nChildNewCount += bIsNew ? 1 : -1;
        if (bIsNew || m_nChildNewCount <= 0) SetActive(bIsNew);
    }
    void Repaint() const {
        for (const auto& sprite : m_spriteList)
            if (sprite) sprite->SetActive(m_bIsNew);
    }
};
