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

/// The hero's whole state in one panel: job, levels, battle power, HP, energy, experience and fever. For screens
/// without the field's separate gauges.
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
    Ref<SceneObject> sparks[2]; // 0: while the fever builds up, 1: during a fever

    Ref<PlayerCharacterInit> character;
    std::optional<Handlers> binding; // owns the handlers for the events of the shown character
};
