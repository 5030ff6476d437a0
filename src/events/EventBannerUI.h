/*
 * Keeps a list of banners that callers fill one at a time, with ResetBanner to start over.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The banners that show in towns.
class EventBannerUI : public Component {
public:
    struct IBanner {
        void SetBannerImgURL(const std::string& imageURL) { PENDING("event banners"); }
        void SetBannerImgSprite(const std::string& spriteName) { PENDING("event banners"); }
        void SetLinkURL(const std::string& linkURL) { PENDING("event banners"); }
        void SetOpenUI(int uiKey) { PENDING("event banners"); }
        void SetAutoProfile(int mapIndex, int npcID) { PENDING("event banners"); }
    };
    void ResetBanner() { banners.clear(); }
    // The reference leads into the vector, so the next AddBanner may invalidate it: finish one
    // banner before adding another.
    IBanner& AddBanner() { return banners.emplace_back(); }
    void ShowBanner() { PENDING("event banners"); }

private:
    std::vector<IBanner> banners;
};
