#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <memory>

class AChargeSkillProcess;
class ChattingBalloon;
class CustomTextMesh;
class EmblemSlot;
class Kit2dSlicedSprite;
class Kit2dSprite;
class MyUIProgressBar;
class PlayerCharacterInit;
class PlayerHealth;
class UserCharacterData;
struct ChatData;
enum class E_CHAT_TYPE : int;

/// The name plate above a player: level and name, guild, title, speech balloons and the charge gauge. The hero's own
/// name plate also shows auto play, and triggers the low HP warning.
class FieldPlayerUI : public Component {
public:
    static constexpr int ChargeGaugeWidthMaxPixel = 108;
    static constexpr float DangerAlertHPPercent = 0.2f;

    void Init(const Ref<PlayerCharacterInit>& character);
    void SetUI();
    void ShowUI() { SetUI(); }
    void RepaintForPVP() { RepaintNameColor(); }
    void SetTutoUI();
    void CreateCattingBallonForLocal(const std::string& message);
    // shows the message over the speaker's head
    static void CreateChattingBalloon(const std::shared_ptr<ChatData>& data);
    void AutoPlay(bool isAutoMode);

    /// The effect's name for a rank in the guild ranking; empty if the rank has none.
    static std::string GuildEffectOf(int rank);
    /// Returns the width in pixels. A charged skill fills the bar, a channelled skill empties it.
    static int ChargeGaugeWidth(float perc, bool isChanneling);

    Color enemyColor, allyColor, guildColor, baseColor, myColor;
    Ref<CustomTextMesh> charcterName, level, guildName, callName, AutoTMesh;
    Ref<MyUIProgressBar> hpBar; // may be null

    void NameFields(Fields& f) override;
    void OnFixedStep() override;
    void OnDestroy() override { RemoveGuildEffect(); }

private:
    bool isMe() const;
    bool isEnemy() const;
    bool isAlly() const;

    void FollowData();
    void Refresh();
    void OnChangeName(int targetCid);
    void RepaintNameColor();
    void ShowHpBar(bool shows);
    void CheckGuildMember();
    void SetCallName();
    void SetGuildInfoUI();
    void ActiveGuildInfo(bool active);
    void ActiveCharInfo(bool guildName_Info, bool callName_Info);
    void SetGuildEffect();
    void RemoveGuildEffect();
    void ShowBalloon(E_CHAT_TYPE type, const std::string& message);
    Routine SpellAutoPlay();

    void UpdateHP();
    void OnPlayerHit();
    Routine FlashHit();
    void OnPlayerDanger();
    void OnPlayerHPChange();

    void OnPlayerStartCharge(Ref<AChargeSkillProcess> process);
    void ChangeChargeTier();
    void SetChargeGauge(int tier, float perc);
    void EndChargeGauge();
    void ShowChargeEffect(Ref<SceneObject>& effect, const char* name);

    Ref<EmblemSlot> guildEmblem;
    Ref<Kit2dSprite> HitTextImage;
    Ref<SceneObject> guildEffect, chargeGaugeRoot, chargeGaugeBarFx_I, chargeGaugeBarFx_S;
    std::string guildEffectName;
    float AutoPlayAnimInterval = 1;                   // seconds per letter
    std::vector<Ref<Kit2dSlicedSprite>> chargeGauges; // one bar per tier
    Vector2 gaugeDimensions{150, 10};

    std::shared_ptr<UserCharacterData> ucd;
    Ref<PlayerCharacterInit> playerInit;
    Ref<PlayerHealth> playerHealth;
    Ref<ChattingBalloon> chattingBalloon;
    Ref<AChargeSkillProcess> proc;
    Routine autoPlayRoutine;
    bool isGuildMember = false, dangerAlert = false;
};
