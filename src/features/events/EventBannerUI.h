#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The banners that show in towns.
class EventBannerUI : public Component {
public:
    struct IBanner {
        std::string imageURL, spriteName, linkURL;
        void SetBannerImgURL(const std::string& url) { imageURL = url; }
        void SetBannerImgSprite(const std::string& name) { spriteName = name; }
        void SetLinkURL(const std::string& url) { linkURL = url; }
        void SetOpenUI(int uiKey) { PENDING("event banners"); }
        void SetAutoProfile(int mapIndex, int npcID) { PENDING("event banners"); }
    };
    void ResetBanner() { banners.clear(); }
    IBanner& AddBanner() { return banners.emplace_back(); }
    void ShowBanner() { PENDING("event banners"); }

    std::vector<IBanner> banners;
};
