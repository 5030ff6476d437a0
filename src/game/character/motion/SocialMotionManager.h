#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <array>

enum class E_SOCIAL_MOTION_KIND : int;
enum class SOCIAL_MOTION_LIST_TYPE : int { NORMAL = 0, LAST = 1 };

/// Which greetings and dances the player can show, in what order, and when.
class SocialMotionManager : public SingletonGameObject<SocialMotionManager> {
public:
    /// Whether a motion can begin now: idle, in the field, in a house or at a wedding. If not, the message bar can say
    /// so.
    bool isTouchAvaliable(bool showMsg) const;
    static bool IsPlaceForMotions();                                    // some editions allow them in towns only
    void SetAvaliableState(bool bState) { m_bAvaliableState = bState; } // false while a house is furnished

    // The quick slots that are open. They open with the growth of any of the account's characters.
    void SetBasicSocialMotionState(); // after each list of the characters
    bool GetOpenState(E_SOCIAL_MOTION_KIND eKind) const;
    Signal<E_SOCIAL_MOTION_KIND> g_OnOpenSocialMotionSlot; // with the player's growth
    Signal<E_SOCIAL_MOTION_KIND> g_OnShowFailMsg;          // a tap on a slot that can't be used
    void ShowFailMsg(E_SOCIAL_MOTION_KIND eKind);
    Signal<int> OnRefuse; // a motion now, with the text that tells why

    // The party has taken the own hero elsewhere in the map; his duel is counted down. What is being shown ends.
    Signal<> OnPartyMapMove, OnDuelCountdown;

    /// NORMAL: all that he has, in his order. LAST: those used last, the latest at the end. Both are kept on the
    /// device.
    std::vector<int> GetSocialList(SOCIAL_MOTION_LIST_TYPE type);
    void SaveSocialList(SOCIAL_MOTION_LIST_TYPE type, const std::vector<int>& saveList);
    PerHero<int> socialPopupPage = 0; // that the window showed last

    /// Keeps an effect's particles inside the mask of the window that shows it.
    static void UseStencilShaders(Ref<SceneObject> effect);

    void OnWake() override;

private:
    void SetupEvents();
    bool m_bAvaliableState = true;
    PerAccount<std::array<bool, 9>> g_QuickSlotOpenState; // by kind
    std::unique_ptr<Handlers> growth;                     // of the playing character
};
