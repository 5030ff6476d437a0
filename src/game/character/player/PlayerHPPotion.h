#pragma once
#include "engine/Component.h"
#include "game/hub/UsablePotionCountUI.h"

class PlayerCharacterInit;
class UserCharacterData;
struct GameScene;

/// The hero's HP potions: a small stock that refills over time. The server decides on each use.
class PlayerHPPotion : public Component {
public:
    static constexpr int FullStock = 5;
    static constexpr float RechargePeriod = 1800; // seconds until the stock has one more potion

    static Ref<PlayerHPPotion> OfPlayer();
    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void SetData();

    /// Requests a potion if possible. If none is left, the player is only told after tapping the button (`byHand`): the
    /// messages from auto play would delay other notices.
    void UseHPPotion(bool byHand = false);
    void OnNoneLeft();      // called if the server refuses because no potion is left
    bool IsUseless() const; // true if there is no stock, potions aren't allowed, or HP is full
    // Call one of these when the server has replied: SetPlayerConsumeHpItem if the hero drank a potion, otherwise
    // SetIsCoolTime(false), so that the hero can try again immediately.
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

    // How many potions the scene still allows.
    int UseablePotionCount() const { return usablePotionCount; }
    void SetUseablePotionCount(int count) { usablePotionCount = count; }
    void SetPotionLimit();     // sets the limit of the current scene; the count continues from dungeon to dungeon
    static void ResetPotion(); // restarts the count, even between dungeons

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
    bool isByHand = false;               // whether the player tapped the button for the last request
    const GameScene* preScene = nullptr; // the scene that has set the limit
    UsablePotionCountUI allowance;       // shows how many potions the scene still allows
};
