#pragma once
#include "game/guild/GuildData.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CustomTextMesh;
class GuildSummary;

/// One guild, and the way into it.
class GuildSearchResultUI : public OrvaneUIWindow {
public:
    /// Before a guild is asked to take the player in. Nothing is asked while he has to wait after leaving another one.
    static void AskToJoin(const std::string& guildName, std::function<void()> yes);

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Join();
    void Search();
    GuildData guild;
    Ref<GuildSummary> summary;
    Ref<CustomTextMesh> introduction;
    Ref<SceneObject> joinButton, masked; // the second in its place, while there is no way in
};
