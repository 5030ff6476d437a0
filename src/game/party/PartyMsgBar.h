#pragma once
#include "engine/SceneObject.h"
#include "game/hud/IBFUI.h"

#include <memory>

class CommonButton;
class CommonTextLayout;
class PartyMember;

/// Shows one short message at a time over the field. While the hero follows a party member, also shows the member's
/// name and a button to stop.
///     PartyMsgBar::Show(3, 263113);
class PartyMsgBar : public Component, public IBFUI {
public:
    // For results of the player's actions. If a full-screen window hides the bar, shows a normal one-line notice
    // instead.
    static void Show(float fTime, const std::string& strMsg);
    static void Show(float fTime, int nLanguageId);

    void Init();
    void Hide(); // hides only the message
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
