#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"
#include "engine/Template.h"

/// Hands out the slots and rows of every list, and takes them back.
class SlotPoolManager : public SingletonGameObject<SlotPoolManager> {
public:
    template <class T>
    Ref<T> GetInstance(Ref<T> objTemplate, std::string_view /*additionalKey*/ = {}) {
        return PENDING("slot pools", Instantiate(objTemplate));
    }
    template <class T>
    void RemoveInstance(Ref<T> objTarget, std::string_view /*additionalKey*/ = {}) {
        PENDING("slot pools");
        if (!objTarget) return;
        objTarget->Object().SetActive(false);
        Destroy(Ref<SceneObject>(&objTarget->Object()));
    }
};
