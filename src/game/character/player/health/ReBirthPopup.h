#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class RebirthPanel;

/// Offers the ways to revive in the scene where the hero died. It stays open until the player chooses one or the
/// countdown ends.
class ReBirthPopup : public OrvaneUIPopup {
public:
    const struct GameScene* deathScene = nullptr;

    static void Open(const GameScene* deathScene); // does nothing if the results of an ended match are shown
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override { return false; }
    void NameFields(Fields& f) override;

private:
    void Show();

    Ref<RebirthPanel> fieldRebirth, dungeonRebirth, pvpRebirth;
    Ref<CustomTextMesh> reviveTMesh;
};
