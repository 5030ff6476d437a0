#pragma once
#include "game/guild/GuildData.h"
#include "game/guild/GuildRequests.h"
#include "ground/ui/widgets/lists/RowList.h"

class GuildSummary;

/// A guild that is looking for members.
class GuildSlot : public Component {
public:
    void Init(const GuildData& guild);
    void NameFields(Fields& f) override;

private:
    void OnDetailPopup();
    void OnJoinPopup();
    void RequestJoinGuild();
    void ShowWhetherAsked();
    GuildData Data;
    Ref<GuildSummary> summary;
    Ref<SceneObject> JoinButton, JoinButtonBlock; // JoinButtonBlock replaces the button after the request
};

class GuildRecommend : public Component {
public:
    void Init();
    void NameFields(Fields& f) override;

private:
    RowList<GuildSlot> list;
};

/// A guild that hasn't answered the player's request yet.
class GuildRequestSlot : public Component {
public:
    void Init(const GuildRequestData& request);
    void NameFields(Fields& f) override;

private:
    void ShowDetail();
    void Withdraw();
    GuildRequestData data;
    Ref<GuildSummary> summary;
};

class GuildRequestList : public Component {
public:
    void Init();
    void NameFields(Fields& f) override;

private:
    void InitRequestList();
    RowList<GuildRequestSlot> list;
};
