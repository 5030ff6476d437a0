#include "user/requests/PetInfoPopup.h"

#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

void PetInfoPopup::Open(const PetGameData& pet) {
    const auto request = std::make_shared<CreateData>(UIControlType::PET_INFO_POPUP);
    request->Put(PetKey, &pet);
    OrvaneUIManager::OpenUIControl(request);
}
