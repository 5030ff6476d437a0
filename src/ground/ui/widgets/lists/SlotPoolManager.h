#pragma once
#include "engine/Template.h"
#include "ground/core/Hook.h"
#include "ground/core/Singleton.h"
#include "ground/ui/widgets/lists/ISlot.h"
#include "ground/ui/widgets/lists/PoolList.h"

#include <map>

/// The template of the slots that the pool creates in advance.
inline constinit Hook<Ref<Component>()> StockedSlot;

/// Provides the slots and rows of all lists, and takes them back for reuse. Components are pooled by class and
/// additional key, plain objects only by key. Null is ignored. To refresh a list:
///     pool->MemorizeInstanceList(rows);
///     for (...) rows.push_back(pool->GetInstance(rowTemplate)); // the same rows again, never switched off
///     pool->RemoveMemorizeList(rowTemplate);
class SlotPoolManager : public SingletonGameObject<SlotPoolManager> {
public:
    using Key = std::string_view;
    static constexpr int D_MIN_COUNT_DEFAULT = 0, D_MIN_COUNT_MAIL = 10;

    template <std::derived_from<ISlot> T>
    Ref<T> GetInstance(Ref<T> objTemplate, Key additionalKey = {}) {
        return objTemplate ? static_cast<T*>(Take(*objTemplate, additionalKey)) : nullptr;
    }
    void RemoveInstance(Ref<Component> objTarget, Key additionalKey = {});
    /// Marks the object for reuse without moving it.
    void MemorizeInstance(Ref<Component> objTarget, Key additionalKey = {});
    /// `objTarget` can be any object of the class.
    void RemoveMemorizeList(Ref<Component> objTarget, Key additionalKey = {});
    // These also empty the list that is passed to them.
    template <class T>
    void MemorizeInstanceList(std::vector<Ref<T>>& objList, Key additionalKey = {}) {
        for (const auto& each : std::exchange(objList, {})) MemorizeInstance(each, additionalKey);
    }
    template <class T>
    void RemoveInstanceList(std::vector<Ref<T>>& objList, Key additionalKey = {}) {
        for (const auto& each : std::exchange(objList, {})) RemoveInstance(each, additionalKey);
    }
    template <class T>
    Ref<T> GetSlot(Ref<T> slotTemplate) { return GetInstance(slotTemplate); }
    void ReleaseSlot(Ref<Component> slot) { RemoveInstance(slot); }
    /// Destroys the free objects of a class, but keeps up to ten mail slots.
    void ClearSelectPoolList(const ComponentType& SelectType, Key additionalKey = {});

    Ref<SceneObject> GetInstance(Ref<SceneObject> objTemplate, Key additionalKey);
    void RemoveInstance(Ref<SceneObject> objTarget, Key additionalKey);
    void MemorizeInstance(Ref<SceneObject> objTarget, Key additionalKey);
    void RemoveMemorizeList(Key additionalKey);

    // When touch items have moved to another parent, they must find their parent item again.
    static void UpdateUIItem(const std::vector<Ref<Kit2dUIItem>>& btnList); // stops at the first null
    static void UpdateUIItem(Ref<Kit2dUIItem> btnTarget);
    static void UpdateUIItem_Search(Ref<SceneObject> objTarget);

    /// Destroys all pooled objects, even those in use, and creates new ones.
    void ClearAndCreate();

    void OnStart() override;

private:
    using Pools = std::map<std::string, PoolList, std::less<>>;
    Component* Take(const Component& objTemplate, Key additionalKey);
    PoolList& GetGlobalPoolList(const Component& of, Key additionalKey);
    PoolList& GetObjectPoolList(Key additionalKey);
    PoolList& Find(Pools& pools, const std::string& key, const ComponentType* slotType);

    Pools g_GlobalPoolListDic, g_ObjectPoolListDic;
};

using ISlotPoolManager = SlotPoolManager;
