// Proposals, and the answer to them.
#include "engine/Pending.h"
#include "features/marriage/service/WeddingManager.h"

void WeddingManager::RequestPropose(std::shared_ptr<UserItemData>, std::shared_ptr<UserCharacterData>,
                                    const std::string&) { PENDING("proposals"); }
void WeddingManager::RequestProposeAccept(std::shared_ptr<UserCharacterData>, bool) { PENDING("proposals"); }
