#pragma once
#include "engine/Observable.h"
#include "game/hud/placement/BFUIPlacement.h"

class Kit2dSprite;
class Kit2dSpriteFromTexture;
class Kit2dUIScrollableArea;

/// What a banner shows, and where a tap on it leads: the last of the three that was set.
struct EventBannerData {
    enum class ActionType { LinkToURL, AutoMove, OpenUI };
    std::string imageURL, spriteName, linkURL; // the picture's whole address, or a sprite
    ActionType actionType{};
    int mapIndex = 0, npcID = 0, uiKey = 0; // the last is a ShopTabType

    void SetBannerImgURL(const std::string& path); // below the server's folder of pictures
    void SetBannerImgSprite(const std::string& name) {
        spriteName = name;
        imageURL.clear();
    }
    void SetLinkURL(const std::string& url) {
        linkURL = url;
        actionType = ActionType::LinkToURL;
    }
    void SetAutoProfile(int map, int npc) {
        mapIndex = map;
        npcID = npc;
        actionType = ActionType::AutoMove;
    }
    void SetOpenUI(int key) {
        uiKey = key;
        actionType = ActionType::OpenUI;
    }
};

/// One picture of the strip. It is fetched when it first comes into view.
class EventBanner : public Component {
public:
    void ResetBanner(const EventBannerData* banner); // null hides it; a download that runs is dropped
    void OnShow();
    void NameFields(Fields& f) override;

private:
    enum class Phase { Init, Loading, Success, Fail };
    void SetPhase(Phase phase);
    Phase curPhase = Phase::Init;
    EventBannerData shown;
    Subscriptions download;
    Ref<Kit2dSpriteFromTexture> texture;
    Ref<Kit2dSprite> sprite;
    Ref<SceneObject> errorText, readyImageText;
};

/// The banners that turn over the field in towns. They are filled with `ResetBanner`, `AddBanner` for each, and
/// `ShowBanner`.
class EventBannerUI : public InSlot<&BFUIPlacement::PlacementReference::bannerUI> {
public:
    void Init();
    void ResetBanner();
    EventBannerData& AddBanner() { return offered.emplace_back(); }
    void ShowBanner();
    void RequestEventBannerInfo(); // if the server has others than the client
    void OnFrame() override;
    void NameFields(Fields& f) override;

    std::vector<EventBannerData> banners; // those that show

private:
    float Step() const { return bannerLength + space; }
    float ValueOf(int index) const;
    int GetItemIndexFromScrollValue() const;
    void OnCompleteMapChange();
    void ListenToTouches();
    void OnRelease();

    std::vector<EventBannerData> offered; // some may lead to what the hero has yet to open
    std::vector<Ref<EventBanner>> bannerList; // made on demand, and used again
    Vector3 touchStartPos;
    float lastMove = 0, timer = 0;
    bool isListening = false;

    float bannerLength = 0, space = 0; // pixels
    Ref<SceneObject> root;
    Ref<EventBanner> bannerTemplate;
    Ref<Kit2dUIScrollableArea> scroll;
};
