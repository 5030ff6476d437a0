#pragma once
#include "game/guild/GuildData.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CustomTextMesh;
class GuildSummary;

/// Details of a guild, with a button to join it.
class GuildSearchResultUI : public OrvaneUIWindow {
public:
    /// Asks the player to confirm before the request to join. If the player has left another guild recently and must
    /// wait, says so instead.
    static void AskToJoin(const std::string& guildName, std::function<void()> yes);

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Join();
    void Search();
    GuildData guild;
    Ref<GuildSummary> summary;
    Ref<CustomTextMesh> introduction;
    Ref<SceneObject> joinButton, masked; // `masked` replaces the button while the player can't join
};
