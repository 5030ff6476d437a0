#include "features/shop/package/PackageADUI.h"

#include "engine/Pending.h"

COMPONENT(PackageADUI);

void PackageADUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    OnClose.Add(this, RequestAs<Game_Popup_PackageAD>(data).onClose);
    PENDING("advertised packages", Close());
}
