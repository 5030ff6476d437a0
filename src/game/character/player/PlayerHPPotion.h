#pragma once
#include "engine/Component.h"
#include "game/hub/UsablePotionCountUI.h"

class PlayerCharacterInit;
class UserCharacterData;
struct GameScene;

/// The own character's HP potions: a small stock that refills with time. The server decides on each use.
class PlayerHPPotion : public Component {
public:
    static constexpr int FullStock = 5;
    static constexpr float RechargePeriod = 1800; // seconds for a potion

    static Ref<PlayerHPPotion> OfPlayer();
    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void SetData();

    /// Asks for a drink if one is possible. Who has tapped is told if there is none left; auto play's own tries say
    /// nothing, as that would hold up the news.
    void UseHPPotion(bool byHand = false);
    void OnNoneLeft(); // the server refuses, as it knows of none
    bool IsUseless() const; // no stock, no allowance, or no HP missing
    // The server's answer: it drank, or (false) it didn't and may try again at once.
    void SetPlayerConsumeHpItem(int remaindHp, int remaindSec, uint8_t useHpCount, int curHP, int addHP);
    void SetIsCoolTime(bool value);
    bool IsRequesting() const { return isRequesting; }
    void SetIsRequesting(bool value) {
        isRequesting = value;
        potionRequestingTime = 0;
    }

    // In real seconds.
    static float CoolTime();
    float LeftCoolTime() const { return leftCoolTime; }
    bool IsCoolTime() const { return leftCoolTime > 0; }

    // The uses that the scene still allows.
    int UseablePotionCount() const { return usablePotionCount; }
    void SetUseablePotionCount(int count) { usablePotionCount = count; }
    void SetPotionLimit();     // from the scene; within a dungeon the count runs on
    static void ResetPotion(); // there too

    void OnFrame() override;

private:
    void Recharge(float seconds);
    void RefreshButton() const;
    void ShowAllowance(int left);

    Ref<PlayerCharacterInit> playerInit;
    std::shared_ptr<UserCharacterData> ucd;
    float leftCoolTime = 0, potionRequestingTime = 0;
    bool isRequesting = false;
    int usablePotionCount = 0, potionLimit = 0;
    bool isByHand = false; // the last request
    const GameScene* preScene = nullptr; // whose limit that is,
    UsablePotionCountUI allowance;       // and where it shows it
};
