#pragma once
#include "engine/Component.h"
#include "features/dungeon/party/DungeonMember.h"

#include <functional>
#include <memory>

class CustomTextMesh;
class Kit2dSprite;
class UICharacterBuildData;

/// A place in the waiting room: a member with his figure, an invitation, or a free one.
class DungeonWaitingRoomPlayerSlot : public Component {
public:
    void Show(const DungeonMember& member, bool canInvite);
    std::function<void(const DungeonMember&)> onClickInvite; // on a free place, or on one who is invited
    void NameFields(Fields& f) override;

private:
    void ShowFigure(int cid);
    void OnClickInviteButton() { onClickInvite(member); }

    DungeonMember member;
    int shownCid = 0; // whose figure stands there
    std::shared_ptr<UICharacterBuildData> characterBuildData;
    Ref<SceneObject> existGO, roomLeaderGO, invitingGO, characterHolder, inviteButton;
    Ref<CustomTextMesh> playerName, level, invitedName, inviteButtonText;
    Ref<Kit2dSprite> jobMark, face, inviteButtonIcon;
};
