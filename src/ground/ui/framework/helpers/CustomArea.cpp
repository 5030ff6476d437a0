#include "ground/ui/framework/helpers/CustomArea.h"

#include "engine/Pixels.h"
#include "ground/ui/util/CommonUtilLayout.h"

COMPONENT(CustomArea);

void CustomArea::NameFields(Fields& f) {
    InPixels(f, "center", center);
    InPixels(f, "size", size);
}

void CustomArea::Reshape(Vector3 dCenter, Vector3 dSize) {
    center = center + dCenter;
    size = size + dSize;
}

void CustomArea::Fit() {
    const Bounds all = CommonUtil::GetBounds(&Object());
    center = all.center;
    size = all.Size();
}
