/*
 * Sorts pooled objects into one PoolList per key and creates a list when its key is first needed.
 * A component's key is its class name followed by the additional key. A plain object's key is the
 * additional key alone, in a separate map. An object is returned or memorised by building this key
 * again, so the caller must pass the same additional key as when it took the object. When a
 * download of bundles ends, the lists are emptied and the stock is created again.
 */
#include "ground/ui/widgets/lists/SlotPoolManager.h"

#include "engine/Layers.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/widgets/lists/CommonPoolObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(CommonPoolObject);

void SlotPoolManager::OnStart() {
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, &SlotPoolManager::ClearAndCreate);
}

// References to a list stay valid while other keys are added, because std::map doesn't move its
// elements. The holder is named after the key, for example "MailSlot SlotPoolList".
PoolList& SlotPoolManager::Find(Pools& pools, const std::string& key, const ComponentType* slotType) {
    if (const auto found = pools.find(key); found != pools.end()) return found->second;
    const auto holder = SceneObject::Create(key + (slotType ? " SlotPoolList" : " ObjectPoolList"), &Object());
    if (slotType) holder->layer = Layers::ByName("UI"); // new slots get this layer, wherever they are used
    return pools.try_emplace(key, holder, slotType).first->second;
}

PoolList& SlotPoolManager::GetGlobalPoolList(const Component& of, Key additionalKey) {
    return Find(g_GlobalPoolListDic, of.Type().name + std::string(additionalKey), &of.Type());
}

PoolList& SlotPoolManager::GetObjectPoolList(Key additionalKey) {
    return Find(g_ObjectPoolListDic, std::string(additionalKey), nullptr);
}

Component* SlotPoolManager::Take(const Component& objTemplate, Key additionalKey) {
    PoolList& pool = GetGlobalPoolList(objTemplate, additionalKey);
    Component* taken = pool.SlotOf(*pool.Instantiate(&objTemplate.Object()));
    // A copy from the pool may have got a new parent, so its buttons must look for their parent
    // item again. The cast gives null for components that aren't an ISlot, which have no button
    // list.
    if (auto* slot = dynamic_cast<ISlot*>(taken)) UpdateUIItem(slot->GetPoolButtonList());
    return taken;
}

void SlotPoolManager::RemoveInstance(Ref<Component> objTarget, Key additionalKey) {
    if (objTarget) GetGlobalPoolList(*objTarget, additionalKey).Destroy(&objTarget->Object());
}

void SlotPoolManager::MemorizeInstance(Ref<Component> objTarget, Key additionalKey) {
    if (objTarget) GetGlobalPoolList(*objTarget, additionalKey).Memorize(&objTarget->Object());
}

void SlotPoolManager::RemoveMemorizeList(Ref<Component> objTarget, Key additionalKey) {
    if (objTarget) GetGlobalPoolList(*objTarget, additionalKey).DestroyMemList();
}

void SlotPoolManager::ClearSelectPoolList(const ComponentType& SelectType, Key additionalKey) {
    const std::string key = SelectType.name + std::string(additionalKey);
    // Searches the map directly, as Find would create a holder and an empty list for a class that
    // was never pooled. The whole key is compared: "MailSlot" keeps 10 free copies, but with the
    // additional key "X" it is "MailSlotX" and keeps none.
    if (const auto found = g_GlobalPoolListDic.find(key); found != g_GlobalPoolListDic.end())
        found->second.Trim(key == "MailSlot" ? D_MIN_COUNT_MAIL : D_MIN_COUNT_DEFAULT);
}

Ref<SceneObject> SlotPoolManager::GetInstance(Ref<SceneObject> objTemplate, Key additionalKey) {
    return objTemplate ? GetObjectPoolList(additionalKey).Instantiate(objTemplate) : nullptr;
}

void SlotPoolManager::RemoveInstance(Ref<SceneObject> objTarget, Key additionalKey) {
    if (objTarget) GetObjectPoolList(additionalKey).Destroy(objTarget);
}

void SlotPoolManager::MemorizeInstance(Ref<SceneObject> objTarget, Key additionalKey) {
    if (objTarget) GetObjectPoolList(additionalKey).Memorize(objTarget);
}

void SlotPoolManager::RemoveMemorizeList(Key additionalKey) { GetObjectPoolList(additionalKey).DestroyMemList(); }

void SlotPoolManager::UpdateUIItem(const std::vector<Ref<Kit2dUIItem>>& btnList) {
    for (const auto& item : btnList) {
        if (!item) return;
        UpdateUIItem(item);
    }
}

void SlotPoolManager::UpdateUIItem(Ref<Kit2dUIItem> btnTarget) {
    if (btnTarget && btnTarget->isChildOfAnotherUIItem) btnTarget->UpdateParent();
}

void SlotPoolManager::UpdateUIItem_Search(Ref<SceneObject> objTarget) {
    if (!objTarget) return;
    UpdateUIItem(objTarget->Get<Kit2dUIItem>());
    UpdateUIItem(objTarget->GetAllInChildren<Kit2dUIItem>());
}

void SlotPoolManager::ClearAndCreate() {
    for (Pools* pools : {&g_GlobalPoolListDic, &g_ObjectPoolListDic})
        for (auto& [key, pool] : *pools) pool.Clear();
    // Must follow the clearing, which would destroy the new stock too. The stock goes to the list
    // without an additional key, so requests with a key don't use it. Without a template nothing
    // is stocked.
    if (const auto slot = StockedSlot()) GetGlobalPoolList(*slot, {}).SetBasicSlotList(&slot->Object(), 100);
}
