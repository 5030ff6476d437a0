#pragma once
#include "engine/Component.h"

#include <vector>

class Kit2dUIScrollableArea;
class SceneObject;

/// Switches off the "Content" of a list's rows while they are scrolled away, so that a long list costs no more than
/// what shows of it. The rows themselves keep their places.
///     "scrollArea": {"like": "Kit/List", "RowsInSight": {}}
class RowsInSight : public Component {
public:
    void OnWake() override;
    void OnLateFrame() override;

private:
    struct Row {
        Ref<SceneObject> object, content;
    };
    Ref<Kit2dUIScrollableArea> list;
    std::vector<Row> rows; // as last seen
};
