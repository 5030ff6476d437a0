#include "features/social/FriendManager.h"

COMPONENT(FriendManager);

void FriendManager::SetFriendPoint(int points) {
    friendPoint = points;
    OnUpdateFriendPoint();
}
