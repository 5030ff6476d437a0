#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::onResponseUserInfo(bool, const Record&, const ResultCode*) { PENDING("the account's data"); }
