#pragma once
#include "engine/SceneObject.h"
#include "engine/net/GSObject.h"

class CustomTextMesh;
class OrvaneUIControl;
class ReBirthPopup;
class UserItemData;
struct PayType;
struct Protocol;

/// What the panels of the revival window share: a wait with a default at its end, a question before each choice, and
/// one request. The field's is beside this; those of the dungeons and the arena are theirs.
class RebirthPanel : public Component {
public:
    static std::vector<std::shared_ptr<UserItemData>> RevivalItems(); // the playing character's stacks

    void Init(Ref<ReBirthPopup> root);
    void NameFields(Fields& f) override;
    void OnFrame() override;

protected:
    using Action = std::function<void()>;
    static constexpr int RevivingInText = 262935, ReviveHereQuestion = 260399, ReturnToTownQuestion = 260398;
    static constexpr float UsualWait = 60;

    virtual float Show() = 0; // gives the seconds to wait
    virtual float FrameTime() const;
    virtual std::string WaitText(int seconds) const = 0;
    virtual void OnTimeUp() = 0;

    // The message closes with the window.
    void Tell(int textId);
    void Confirm(int textId, Action yes);
    void Confirm(int textId, int price, const PayType* payType, Action yes);
    void ConfirmDia(int textId, int price, Action yes); // or says that they don't suffice
    static bool CanPay(int dia);                        // says so if not

    static std::string WithSeconds(int textId, int seconds);
    static std::shared_ptr<GSObject> Choice(auto value) {
        return std::make_shared<GSObject>(std::vector<GSObject::Entry>{{"1", value}});
    }

    /// Sends, takes the diamonds in advance and closes the window, unless a request was sent before. A refusal gives
    /// them back, and opens the window anew for one who is still dead. False: nothing was sent.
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
