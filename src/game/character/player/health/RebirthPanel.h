#pragma once
#include "engine/SceneObject.h"
#include "engine/net/GSObject.h"

class CustomTextMesh;
class OrvaneUIControl;
class ReBirthPopup;
class UserItemData;
struct PayType;
struct Protocol;

/// The base of the revival window's panels: a countdown with a default action at its end, a confirmation popup for each
/// choice, and a single request. The panels of dungeons and the arena are in their folders.
class RebirthPanel : public Component {
public:
    static std::vector<std::shared_ptr<UserItemData>> RevivalItems(); // the items in the hero's bag that can revive

    void Init(Ref<ReBirthPopup> root);
    void NameFields(Fields& f) override;
    void OnFrame() override;

protected:
    using Action = std::function<void()>;
    static constexpr int RevivingInText = 262935, ReviveHereQuestion = 260399, ReturnToTownQuestion = 260398;
    static constexpr float UsualWait = 60;

    virtual float Show() = 0; // returns how many seconds to count down
    virtual float FrameTime() const;
    virtual std::string WaitText(int seconds) const = 0;
    virtual void OnTimeUp() = 0;

    // These messages close together with the window.
    void Tell(int textId);
    void Confirm(int textId, Action yes);
    void Confirm(int textId, int price, const PayType* payType, Action yes);
    // asks the player to confirm the price, or says that there aren't enough diamonds
    void ConfirmDia(int textId, int price, Action yes);
    static bool CanPay(int dia); // if the player can't pay, shows a message

    static std::string WithSeconds(int textId, int seconds);
    static std::shared_ptr<GSObject> Choice(auto value) {
        return std::make_shared<GSObject>(std::vector<GSObject::Entry>{{"1", value}});
    }

    /// Sends a request, unless one was sent before: deducts the diamonds in advance and closes the window. If the
    /// server refuses, returns the diamonds, and reopens the window if the hero is still dead. Returns whether it was
    /// sent.
    bool Request(const Protocol* command, std::shared_ptr<GSObject> payload, int dia,
                 std::function<void(const GSObject& reply)> onSuccess = {}, Action onRefusal = {});

    Ref<ReBirthPopup> _root;
    bool isOnceRebirthReqSent = false;

private:
    std::string WaitNow() const { return WaitText(static_cast<int>(_remainTime)); }
    void ShowWait();
    void CloseQuestion();

    Ref<CustomTextMesh> remainTime;
    Ref<OrvaneUIControl> rebirthReqPopup;
    float _remainTime = 0;
    bool isCountStarted = false;
};
