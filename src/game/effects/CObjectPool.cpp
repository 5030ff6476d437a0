#include "game/effects/CObjectPool.h"

#include "engine/Fields.h"

void ObjPoolData::NameFields(Fields& f) {
    f("initCount", initCount);
    f("stepCount", stepCount);
    f("maxCount", maxCount);
}

CObjectPool::CObjectPool(ObjPoolData counts, std::function<Ref<SceneObject>()> createFunc)
    : counts(counts), createFunc(std::move(createFunc)) {
    allocate(counts.initCount);
}

void CObjectPool::allocate(int count) {
    for (; count > 0 && totalCount < counts.maxCount; count--, totalCount++) push(createFunc());
}

Ref<SceneObject> CObjectPool::pop() {
    if (objects.empty()) allocate(counts.stepCount);
    if (objects.empty()) return nullptr;
    const Ref<SceneObject> top = objects.back();
    objects.pop_back();
    return top;
}

void CObjectPool::Clear() {
    for (const auto& each : std::exchange(objects, {})) Destroy(each);
    totalCount = counts.maxCount;
}
