// How a marriage ends: both agree, or one of them forces it.
#include "engine/Pending.h"
#include "features/marriage/service/WeddingManager.h"

void WeddingManager::RequestDivorce(const std::string&) { PENDING("divorces"); }
void WeddingManager::RequestForcedDivorce(const std::string&, std::shared_ptr<UserItemData>) { PENDING("divorces"); }
void WeddingManager::RequestDivorceResponse(bool) { PENDING("divorces"); }
