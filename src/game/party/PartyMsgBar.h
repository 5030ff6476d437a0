#pragma once
#include "engine/SceneObject.h"
#include "game/hud/IBFUI.h"

#include <memory>

class CommonButton;
class CommonTextLayout;
class PartyMember;

/// One short message at a time over the field, for a while. While the player follows a party member it also says whom,
/// with a button to stop.
///     PartyMsgBar::Show(3, 263113);
class PartyMsgBar : public Component, public IBFUI {
public:
    // An answer to what the player did. Where a full window hides the bar, it is a line like others.
    static void Show(float fTime, const std::string& strMsg);
    static void Show(float fTime, int nLanguageId);

    void Init();
    void Hide(); // the message
    void BeforeDestroy() override;
    void OnEnable() override { Hide(); }
    void NameFields(Fields& f) override;

private:
    void Say(float seconds, const std::string& message);
    void OnShowFollow(const std::shared_ptr<PartyMember>& member);
    void OnHideFollow();
    void ChangeLayout();
    void OnChangeTopPositionZ(float z);

    std::unique_ptr<Handlers> listening;
    Ref<SceneObject> m_trNormal, m_trFollowing;
    Ref<CommonTextLayout> m_textMsg_Normal, m_textMsg_Following;
    Ref<CommonButton> m_btnStopFollowing;
};
