#pragma once
#include "engine/SceneObject.h"

class Kit2dUIScrollableArea;

/// Shows a text in a list that is empty, but not while the list may still be loading.
class EmptyText : public Component {
public:
    void OnLateFrame() override;
    void NameFields(Fields& f) override;

private:
    bool IsEmpty() const;
    Ref<Kit2dUIScrollableArea> list;
    Ref<SceneObject> words;
    float emptyFor = 0; // in seconds
};
