#pragma once
#include "engine/Component.h"
#include "features/pvp/arena/PVPSeasonData.h"

class ACharacterHealth;
class CustomTextMesh;
class Kit2dSprite;
class MyUIProgressBar;

/// The name plate of a player in the arena, which replaces the usual one.
class PVPPlayerUI : public Component {
public:
    void Init(BrawlType type, int score, int team, Ref<ACharacterHealth> health);
    void UpdateScore(int newScore);
    void NameFields(Fields& f) override;

private:
    void UpdateHP();

    Ref<CustomTextMesh> pointText;
    Ref<Kit2dSprite> teamIcon;
    Ref<MyUIProgressBar> hpBar;          // may be null
    Ref<ACharacterHealth> healthManager; // set by the first Init
};
