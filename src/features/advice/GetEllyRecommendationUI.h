#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Opens when the player is short of gold: four ways to earn some, each with a shortcut.
class GetEllyRecommendationUI : public OrvaneUIPopup {
public:
    /// The first NPC in that map's stage who buys items from players; -1 if there is none.
    static int GetCacheData(int mapIdx);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void Hunt();
    void Sell();
    void BuyGold();
    void EnterDungeon();
};
