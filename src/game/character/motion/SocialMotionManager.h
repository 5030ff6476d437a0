#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <array>

enum class E_SOCIAL_MOTION_KIND : int;
enum class SOCIAL_MOTION_LIST_TYPE : int { NORMAL = 0, LAST = 1 };

/// The greetings and dances that the player can use, their order, and when they are possible.
class SocialMotionManager : public SingletonGameObject<SocialMotionManager> {
public:
    /// Whether a motion can start now: the hero must be idle, in the field, a house or at a wedding. If not, `showMsg`
    /// shows a message.
    bool isTouchAvaliable(bool showMsg) const;
    // some editions allow social motions only in towns
    static bool IsPlaceForMotions();
    // call with false while the player decorates a house
    void SetAvaliableState(bool bState) { m_bAvaliableState = bState; }

    // The unlocked quick slots. Progress of any of the account's characters unlocks them.
    void SetBasicSocialMotionState(); // call after receiving the list of characters
    bool GetOpenState(E_SOCIAL_MOTION_KIND eKind) const;
    Signal<E_SOCIAL_MOTION_KIND> g_OnOpenSocialMotionSlot; // raised when a level-up unlocks a slot
    Signal<E_SOCIAL_MOTION_KIND> g_OnShowFailMsg;          // raised when the player taps a slot that can't be used
    void ShowFailMsg(E_SOCIAL_MOTION_KIND eKind);
    Signal<int> OnRefuse; // raised if no motion is possible now; passes the id of the text to show

    // The party has moved the hero within the map; the countdown of the hero's duel has started. Both end the current
    // motion.
    Signal<> OnPartyMapMove, OnDuelCountdown;

    /// NORMAL: all the player's motions, in the player's order. LAST: the motions used last, with the latest at the
    /// end. Both lists are saved on the device.
    std::vector<int> GetSocialList(SOCIAL_MOTION_LIST_TYPE type);
    void SaveSocialList(SOCIAL_MOTION_LIST_TYPE type, const std::vector<int>& saveList);
    PerHero<int> socialPopupPage = 0; // the page that was shown last

    /// Clips an effect's particles to the mask of the window that shows it.
    static void UseStencilShaders(Ref<SceneObject> effect);

    void OnWake() override;

private:
    void SetupEvents();
    bool m_bAvaliableState = true;
    PerAccount<std::array<bool, 9>> g_QuickSlotOpenState; // whether each slot is unlocked, by kind of motion
    std::unique_ptr<Handlers> growth;                     // handlers for the hero's progress
};
