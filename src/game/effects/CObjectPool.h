#pragma once
#include "engine/SceneObject.h"

#include <functional>

class Fields;

/// How many objects a pool creates at first, how many more each time it runs out, and the maximum.
struct ObjPoolData {
    int16_t initCount = 0, stepCount = 0, maxCount = 0;
    void NameFields(Fields& f);
};

/// A stack of unused scene objects.
class CObjectPool {
public:
    CObjectPool(ObjPoolData counts, std::function<Ref<SceneObject>()> createFunc);

    bool canPop() const { return !objects.empty() || totalCount < counts.maxCount; }
    Ref<SceneObject> pop(); // can be null even if canPop returned true
    void push(Ref<SceneObject> object) { objects.push_back(object); }
    void Clear(); // destroys the unused objects, and creates no more

private:
    void allocate(int count);

    ObjPoolData counts;
    int totalCount = 0;
    std::function<Ref<SceneObject>()> createFunc;
    std::vector<Ref<SceneObject>> objects;
};
