#pragma once
#include "app/settings/powersaving/PowerSavingSetting.h"
#include "ground/core/Singleton.h"

class PowerSavingUI;
class UserItemData;
class UserPetData;
namespace ScreenWrapper { enum class ScreenMode : int; }

/// The power-saving mode: after some minutes without a touch, the screen goes dark while the game continues. When the
/// mode ends, a window shows what the hero has received.
class PowerSavingManager : public SingletonGameObject<PowerSavingManager> {
public:
    // Starting.

    Ref<PowerSavingSetting> Setting; // null until the configuration has loaded
    bool IsOpenFeature = false;
    bool IsEnable = false; // the player's option; false if not offered
    void SetEnabled(bool enabled);

    void Init(); // called whenever the configuration is loaded
    /// Call when the hero enters the game. From then on idle minutes are counted, but not during a tutorial.
    void DoAutoStartCheck();
    /// While there is a lock, idle time isn't counted. After the last Unlock, counting starts from 0.
    void Lock() { locks++; }
    void Unlock();

    int GetIndexAutoStartElement() const; // the current choice; -1 for none
    void SetWaitTimeIndex(int index);
    void SetAutoStartTime(int minutes); // saved on the device; below 1 the mode never starts automatically

    // While the mode is on.

    bool InPowerSavingMode = false;
    void Enter();
    void Exit(); // also closes the mode's window, and shows what the hero has received
    void OnClosed(const PowerSavingUI& window);

    int GainEly = 0, GainExp = 0;
    bool IsCharcterAlive = true;
    std::vector<std::shared_ptr<UserItemData>> GainItems; // copies, which contain only the received amounts
    std::vector<std::shared_ptr<UserPetData>> GainPets;

    void OnWake() override;

private:
    void StartAutoStartCheck();
    void StopAutoStartCheck();
    Routine AutoStartRoutine();
    Routine EnterSavingMode();
    Routine WaitForFinishTutorial();
    void OnMapChange();
    void ShowWindow();
    void ApplyCurrentPowerSavingMode(bool modeOn);
    void SetEventHandlers();
    bool IsGaining() const;
    void OnHandleAddItem(int64_t serial);

    Routine autoStartCheckRoutine;
    bool isWatching = false, isEntering = false;
    int locks = 0, autoStartWaitMinutes = 0;
    double recentlyUserInputTime = 0;
    int prevNotificationSeconds = 0;

    int StartEly = 0, StartExp = 0;
    Ref<PowerSavingUI> powerSavingUI;
    ScreenWrapper::ScreenMode savedScreenMode{};
    int savedLayers = 0; // layers that the field's camera normally shows
};
