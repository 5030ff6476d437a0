#pragma once
#include "engine/SceneObject.h"

#include <functional>

class Fields;

/// How many objects a pool makes: when it is built, whenever it runs out, and at most.
struct ObjPoolData {
    int16_t initCount = 0, stepCount = 0, maxCount = 0;
    void NameFields(Fields& f);
};

/// A stack of spare scene objects.
class CObjectPool {
public:
    CObjectPool(ObjPoolData counts, std::function<Ref<SceneObject>()> createFunc);

    bool canPop() const { return !objects.empty() || totalCount < counts.maxCount; }
    Ref<SceneObject> pop(); // may be absent although canPop said yes
    void push(Ref<SceneObject> object) { objects.push_back(object); }
    void Clear(); // destroys the spare ones, and makes no more

private:
    void allocate(int count);

    ObjPoolData counts;
    int totalCount = 0;
    std::function<Ref<SceneObject>()> createFunc;
    std::vector<Ref<SceneObject>> objects;
};
