#pragma once
#include "engine/Component.h"
#include "features/dungeon/party/DungeonMember.h"

#include <functional>
#include <memory>

class CustomTextMesh;
class Kit2dSprite;
class UICharacterBuildData;

/// A place in the waiting room: a member with a figure, an invitation, or free.
class DungeonWaitingRoomPlayerSlot : public Component {
public:
    void Show(const DungeonMember& member, bool canInvite);
    std::function<void(const DungeonMember&)> onClickInvite; // for a free or invited place
    void NameFields(Fields& f) override;

private:
    void ShowFigure(int cid);
    void OnClickInviteButton() { onClickInvite(member); }

    DungeonMember member;
    int shownCid = 0; // whose figure is shown
    std::shared_ptr<UICharacterBuildData> characterBuildData;
    Ref<SceneObject> existGO, roomLeaderGO, invitingGO, characterHolder, inviteButton;
    Ref<CustomTextMesh> playerName, level, invitedName, inviteButtonText;
    Ref<Kit2dSprite> jobMark, face, inviteButtonIcon;
};
