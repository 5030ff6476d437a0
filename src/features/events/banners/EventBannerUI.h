#pragma once
#include "engine/Observable.h"
#include "game/hud/placement/BFUIPlacement.h"

class Kit2dSprite;
class Kit2dSpriteFromTexture;
class Kit2dUIScrollableArea;

/// A banner and the action when it is tapped. If several actions are set, the last one counts.
struct EventBannerData {
    enum class ActionType { LinkToURL, AutoMove, OpenUI };
    std::string imageURL, spriteName, linkURL; // the picture: spriteName if it is set, or else imageURL, a full address
    ActionType actionType{};
    int mapIndex = 0, npcID = 0, uiKey = 0; // uiKey: a ShopTabType

    void SetBannerImgURL(const std::string& path); // path: relative to the server's image folder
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

/// One of the banners. Its picture is downloaded when it first becomes visible.
class EventBanner : public Component {
public:
    void ResetBanner(const EventBannerData* banner); // null hides the banner; also cancels a running download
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

/// The rotating banners on the HUD in towns. To set them, call `ResetBanner`, then `AddBanner` for each, and
/// `ShowBanner`.
class EventBannerUI : public InSlot<&BFUIPlacement::PlacementReference::bannerUI> {
public:
    void Init();
    void ResetBanner();
    EventBannerData& AddBanner() { return offered.emplace_back(); }
    void ShowBanner();
    void RequestEventBannerInfo(); // loads the banners if the server has a newer version
    void OnFrame() override;
    void NameFields(Fields& f) override;

    std::vector<EventBannerData> banners; // the banners for features that the hero has unlocked

private:
    float Step() const { return bannerLength + space; }
    float ValueOf(int index) const;
    int GetItemIndexFromScrollValue() const;
    void OnCompleteMapChange();
    void ListenToTouches();
    void OnRelease();

    std::vector<EventBannerData> offered; // all banners, including those for features that the hero hasn't unlocked yet
    std::vector<Ref<EventBanner>> bannerList; // created when needed, and reused
    Vector3 touchStartPos;
    float lastMove = 0, timer = 0;
    bool isListening = false;

    float bannerLength = 0, space = 0; // in pixels
    Ref<SceneObject> root;
    Ref<EventBanner> bannerTemplate;
    Ref<Kit2dUIScrollableArea> scroll;
};
