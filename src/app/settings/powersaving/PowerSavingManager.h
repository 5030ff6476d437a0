#pragma once
#include "app/settings/powersaving/PowerSavingSetting.h"
#include "ground/core/Singleton.h"

class PowerSavingUI;
class UserItemData;
class UserPetData;
namespace ScreenWrapper { enum class ScreenMode : int; }

/// A game that nobody touches goes dark after some minutes and plays on. Afterwards it tells what was gained.
class PowerSavingManager : public SingletonGameObject<PowerSavingManager> {
public:
    // When it starts.

    Ref<PowerSavingSetting> Setting; // absent where it isn't offered
    bool IsOpenFeature = false;
    bool IsEnable = false; // the player's option, where it is offered
    void SetEnabled(bool enabled);

    void Init(); // with each load of the configuration
    /// The character has entered the game: from now on idle minutes count, once no tutorial plays.
    void DoAutoStartCheck();
    /// While anybody holds a lock no time counts. Afterwards it counts from nothing.
    void Lock() { locks++; }
    void Unlock();

    int GetIndexAutoStartElement() const; // of the choice in force; -1 for none
    void SetWaitTimeIndex(int index);
    void SetAutoStartTime(int minutes); // kept on the device; below 1 it never starts by itself

    // While it lasts.

    bool InPowerSavingMode = false;
    void Enter();
    void Exit(); // also closes its window, and shows what was gained
    void OnClosed(const PowerSavingUI& window);

    int GainEly = 0, GainExp = 0;
    bool IsCharcterAlive = true;
    std::vector<std::shared_ptr<UserItemData>> GainItems; // copies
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
    int savedLayers = 0; // that the field's camera shows
};
