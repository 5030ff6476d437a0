#include "game/character/player/PlayerForce.h"

#include "engine/PerRun.h"

#include <set>

namespace PlayerForce {

namespace {
struct Side {
    std::set<int> cids;
    Signal<> OnUpdate;
};
PerRun<Side> enemies, allies;
} // namespace

void AddEnemy(int targetCid) {
    enemies->cids.insert(targetCid);
    enemies->OnUpdate();
}
void RemoveEnemy(int targetCid) {
    enemies->cids.erase(targetCid);
    enemies->OnUpdate();
}
bool isEnemy(int targetCid) { return enemies->cids.contains(targetCid); }
Signal<>& OnUpdateEnemy() { return enemies->OnUpdate; }

void AddAlly(int targetCid) {
    allies->cids.insert(targetCid);
    allies->OnUpdate();
}
void RemoveAlly(int targetCid) {
    allies->cids.erase(targetCid);
    allies->OnUpdate();
}
bool isAlly(int targetCid) { return allies->cids.contains(targetCid); }
Signal<>& OnUpdateAlly() { return allies->OnUpdate; }

} // namespace PlayerForce
