#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class RebirthPanel;

/// Offers the ways back to life that the scene of the death has. Nothing but a choice, or the wait's end, closes it.
class ReBirthPopup : public OrvaneUIPopup {
public:
    const struct GameScene* deathScene = nullptr;

    static void Open(const GameScene* deathScene); // but not over the results of a match that has ended meanwhile
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override { return false; }
    void NameFields(Fields& f) override;

private:
    void Show();

    Ref<RebirthPanel> fieldRebirth, dungeonRebirth, pvpRebirth;
    Ref<CustomTextMesh> reviveTMesh;
};
