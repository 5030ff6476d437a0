#pragma once
#include "game/guild/GuildData.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"

class CustomTextMesh;
class Kit2dUIToggleButtonGroup;

/// The member whose position should change.
struct Game_Popup_GuildChangePosition : UICreateData {
    Game_Popup_GuildChangePosition(std::string charName, int uid, int cid, eGuildPosition position)
        : position(position), uid(uid), cid(cid), charName(std::move(charName)) {}
    eGuildPosition position;
    int uid, cid;
    std::string charName;
};

/// Promotes a member, or makes a member the new master: the player picks a position, then confirms it.
class GuildMemberChangePosition : public OrvaneUIBase {
public:
    static std::string GetTextByPosition(eGuildPosition position);
    Signal<> OnEnd; // raised when closed

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    void ShowPosition();
    void ConfirmPosition();
    void Confirm();
    void CloseIt();

    eGuildPosition position{}, newPosition{}; // newPosition: None until the player has picked a position
    int uid = 0, cid = 0;
    std::string charName;
    Ref<SceneObject> pickPanel, confirmPanel, pickButton; // pickButton is hidden until a position is picked
    Ref<Kit2dUIToggleButtonGroup> toggleGroup;
    Ref<CustomTextMesh> pickText, confirmText, currPositionTxt, nextPositionTxt;
};
