#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// Offers, over the field, the downloads that were deferred.
class ExtraDownloadUI : public Component {
public:
    void CancelUpdate() { PENDING("the widget of deferred downloads"); }
};
