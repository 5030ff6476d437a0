#pragma once
#include "engine/Observable.h"
#include "game/hub/GameScene_Base.h"

struct SocialNetworkConfiguration;
enum class ePlatformType : int;

/// The scene of the title screen. It signs in with the chosen provider and then connects to the server. If the player
/// cancels or the sign-in fails, the title screen goes back one state.
class GameScene_Login : public GameScene_Base {
public:
    ReactiveProperty<ePlatformType> selectedPlatformType;
    Subscriptions dis;

    void ConnectToServer();
    /// Whether there is a guest account that is only known to this device. Signing in again would lose it.
    static bool HasUnlinkedAccount();

    void OnStart() override;
    void OnDestroy() override { dis.Dispose(); }

private:
    void AskForEmailAccount();
    void SignInWith(const SocialNetworkConfiguration& config);
};
