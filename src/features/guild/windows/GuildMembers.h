#pragma once
#include "features/guild/windows/GuildTab.h"
#include "game/guild/GuildMember.h"
#include "ground/ui/widgets/lists/RowList.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
struct PartyInviteMember;

/// A member, with buttons for what the player can do.
class GuildMemberSlot : public Component {
public:
    void Init(const GuildMember& member);
    void NameFields(Fields& f) override;

private:
    std::string LastLogin() const;
    void OnInviteParty();
    void OnClickAttend();
    void OnClickDetail();
    void CheckDeleteMemeber();
    void DeleteMemeber();
    GuildMember data;
    std::shared_ptr<PartyInviteMember> m_CurrMember;
    Ref<CommonButton> m_btnInviteParty;
    Ref<SceneObject> Attend, Delete, online;
    Ref<Kit2dSprite> positionIcon, JobIcon, characterImage;
    Ref<CustomTextMesh> levelName, lastLogin;
};

class GuildMembers : public GuildTab {
public:
    void Init() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void RefreshList();
    void AskIfOthers();
    RowList<GuildMemberSlot> list;
    Ref<CustomTextMesh> m_memberCntT;
    eGuildPosition shownTo{}; // the player's position, which determines the buttons in the rows
};
