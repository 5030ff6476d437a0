#pragma once
#include "engine/Component.h"

#include <vector>

class Kit2dUIScrollableArea;
class SceneObject;

/// Deactivates the "Content" of rows that are scrolled out of sight, so that a long list needs no more time than its
/// visible part. The rows themselves keep their positions.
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
    std::vector<Row> rows; // as in the last frame
};
