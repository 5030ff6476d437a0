#pragma once
#include "game/guild/GuildType.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CustomArea;
class GuildCreate;
class GuildRecommend;
class GuildRequestList;

/// Opens the right guild window for the player, and closes immediately.
class GuildUI : public OrvaneUIControl {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
};

/// For players without a guild: ways to find or found one.
class GuildNoneParticipantUI : public OrvaneUIWindow {
public:
    enum class E_VIEW_TYPE : int { MAIN = 0, SELECT_TYPE = 1, RECOMMEND = 2, CREATE = 3, REQUEST_LIST = 4 };
    void GoTo(E_VIEW_TYPE view);
    bool OnClickBackBtn() override;

    // Meant for guides, but unused: they find parts by name.
    Ref<CustomArea> SearchHighlight() const { return searchHighlight; }
    Ref<CustomArea> RecommendHighlight() const { return recommendHighlight; }
    Ref<CustomArea> CreateHighlight() const { return createHighlight; }

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void GoBack();
    void Search();
    void Recommend() { GoTo(E_VIEW_TYPE::RECOMMEND); }
    void Found() { GoTo(E_VIEW_TYPE::SELECT_TYPE); }
    void Requests() { GoTo(E_VIEW_TYPE::REQUEST_LIST); }
    void Neutral() { ChooseType(E_GUILD_TYPE::NEUTRAL); }
    void Harmony() { ChooseType(E_GUILD_TYPE::HARMONY); }
    void Chaos() { ChooseType(E_GUILD_TYPE::CHAOS); }
    void ChooseType(E_GUILD_TYPE type);

    std::vector<Ref<SceneObject>> views; // indexed by E_VIEW_TYPE
    E_VIEW_TYPE currentView = E_VIEW_TYPE::MAIN;
    Ref<GuildCreate> createUI;
    Ref<GuildRecommend> recommendUI;
    Ref<GuildRequestList> requestUI;
    Ref<CustomArea> searchHighlight, recommendHighlight, createHighlight;
};
