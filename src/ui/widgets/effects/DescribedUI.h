/*
 * Two separate singletons with the same three calls, one for item tooltips and one for plain text;
 * creating, hiding or destroying one does not touch the other.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The tooltip of an item.
class DescribedUI : public SingletonGameObject<DescribedUI> {
public:
    void Hide() { PENDING("tooltips"); }
    void CreateUIResource(bool isBundle) { PENDING("tooltips"); }
    void DestroyUIResouce() { PENDING("tooltips"); }
};

/// A tooltip of one text.
class SimpleDescribedUI : public SingletonGameObject<SimpleDescribedUI> {
public:
    void Hide() { PENDING("tooltips"); }
    void CreateUIResource(bool isBundle) { PENDING("tooltips"); }
    void DestroyUIResouce() { PENDING("tooltips"); }
};
