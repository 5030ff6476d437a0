#pragma once
#include "engine/Observable.h"
#include "game/hub/GameScene_Base.h"

struct SocialNetworkConfiguration;
enum class ePlatformType : int;

/// The scene of the title. It turns the chosen way to sign in into a sign-in record, which starts the connection; a
/// cancel or a refusal takes the title one state back.
class GameScene_Login : public GameScene_Base {
public:
    ReactiveProperty<ePlatformType> selectedPlatformType;
    Subscriptions dis;

    void ConnectToServer();
    /// Whether the device has an account that nothing else leads to: a new sign-in would lose it.
    static bool HasUnlinkedAccount();

    void OnStart() override;
    void OnDestroy() override { dis.Dispose(); }

private:
    void AskForEmailAccount();
    void SignInWith(const SocialNetworkConfiguration& config);
};
