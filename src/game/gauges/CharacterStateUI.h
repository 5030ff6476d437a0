#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"

#include <optional>

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
class MyUIBlendingModel;
class PlayerCharacterInit;
enum class JobBaseType : int;

/// All of the own character's state on one panel: job, levels, battle power, life, energy, experience and fever. It is
/// for screens that don't have the field's separate gauges.
class CharacterStateUI : public Component, public IBFUI {
public:
    void Init(Ref<CustomTextMesh> xpText);
    void InformTarget(const Ref<PlayerCharacterInit>& playerInit);
    void UpdateStatusUI();
    void SetJobFace(JobBaseType job);

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;

private:
    struct Gauge {
        Ref<CustomUIProgressBar> bar;
        Ref<CustomTextMesh> text;
        void Show(int value, int max) const;
    };

    void UpdateGauges();
    void UpdateXP();
    void UpdateMainInfo();
    void UpdateFeverGauge();
    void BlendBattlePower(int power, float seconds);

    Ref<Kit2dUIItem> statButton;
    Ref<Kit2dSprite> characterJobIcon;
    Ref<CustomTextMesh> levelNameTMesh, xpTMesh, powerTMesh;
    Gauge hp, mp, fp;
    Ref<CustomUIProgressBar> m_FeverGauge;
    Ref<Kit2dSlicedSprite> m_FeverSprite;
    Ref<MyUIBlendingModel> m_BattlePowerFader;
    Ref<SceneObject> sparks[2]; // while the fever builds up, and during it

    Ref<PlayerCharacterInit> character;
    std::optional<Handlers> binding; // what listens to that character ends with it
};
