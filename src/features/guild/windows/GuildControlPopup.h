#pragma once
#include "game/guild/GuildRequests.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class Kit2dSprite;

/// A player who wants to join.
class GuildApproveSlot : public Component {
public:
    void Init(const ApproveData& applicant);
    void NameFields(Fields& f) override;

private:
    void Detail();
    void Approve() { Answer(true); }
    void Refuse() { Answer(false); }
    void Answer(bool approve);
    ApproveData data;
    Ref<Kit2dSprite> JobIcon, image;
    Ref<CustomTextMesh> levelName;
};

/// Lets the guild's master and vice master accept or refuse new members.
class GuildControlPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void RefreshApproveList();
    RowList<GuildApproveSlot> list;
};
