#include "features/events/banners/EventBannerUI.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "engine/draw/WebPicture.h"
#include "engine/net/WebRequest.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/events/EventActions.h"
#include "features/shop/package/ShopRoutes.h"
#include "game/duel/PvPManager.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/HudWidgetRow.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(EventBanner);
COMPONENT(EventBannerUI);

static const HudWidgetRow bannerStrip{HudWidget::EventBanner, "EventBannerUI",
                                      HudWidgetRow::Keep<&BattleFieldUI::eventBannerUI>};

static constexpr float TurnSeconds = 3, TapTolerance = 0.1f;

void EventBannerData::SetBannerImgURL(const std::string& path) {
    imageURL = NetworkManager::Instance()->orvaneServerInfo.imageURL + path;
    spriteName.clear();
}

// A banner.

void EventBanner::NameFields(Fields& f) {
    f("texture", texture);
    f("sprite", sprite);
    f("errorText", errorText);
    f("readyImageText", readyImageText);
}

void EventBanner::SetPhase(Phase phase) {
    curPhase = phase;
    readyImageText->SetActive(phase == Phase::Loading);
    errorText->SetActive(phase == Phase::Fail);
    sprite->Object().SetActive(phase == Phase::Success && !shown.spriteName.empty());
    texture->Object().SetActive(phase == Phase::Success && shown.spriteName.empty());
}

void EventBanner::ResetBanner(const EventBannerData* banner) {
    download.Dispose();
    texture->Clear();
    shown = banner ? *banner : EventBannerData();
    SetPhase(Phase::Init);
    Object().SetActive(banner != nullptr);
}

void EventBanner::OnShow() {
    if (curPhase != Phase::Init) return;
    if (!shown.spriteName.empty()) {
        sprite->SetSprite(shown.spriteName);
        return SetPhase(Phase::Success);
    }
    SetPhase(Phase::Loading);
    const auto arrived = [this](const std::shared_ptr<Texture>& picture) {
        constexpr float pixelsPerUnit = 7.5f;
        texture->Create({pixelsPerUnit}, picture, SpriteAnchor::MiddleCenter);
        SetPhase(picture ? Phase::Success : Phase::Fail);
    };
    const auto decode = [](const std::string& bytes) { return TextureFromWeb(bytes); };
    download.Add(WebRequest::GetBytes(shown.imageURL).TimeOut(60).Select(decode).Subscribe(
        this, arrived, [this](const Failure&) { SetPhase(Phase::Fail); }));
}

// The row of banners.

void EventBannerUI::NameFields(Fields& f) {
    f("bannerLength", bannerLength);
    f("space", space);
    f("root", root);
    f("bannerTemplate", bannerTemplate);
    f("scroll", scroll);
}

static bool IsInTown() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return map && map->eMapInfoType == MapInfoType::SAFETY_ZONE;
}

static bool LeadsToOpen(const EventBannerData& banner) {
    return banner.actionType != EventBannerData::ActionType::OpenUI || IsShopTabOpen(ShopTabType{banner.uiKey});
}

void EventBannerUI::Init() {
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &EventBannerUI::OnCompleteMapChange);
    root->SetActive(false);
    Follow(this, [this] { return std::ranges::count_if(offered, LeadsToOpen); }, &EventBannerUI::ShowBanner);
}

/// Called late, because the scroll area only creates its touch area when it is first shown.
void EventBannerUI::ListenToTouches() {
    if (std::exchange(isListening, true)) return;
    scroll->backgroundUIItem->OnDown.Add(this, [this] { touchStartPos = scroll->backgroundUIItem->TouchPos(); });
    scroll->backgroundUIItem->OnRelease.Add(this, &EventBannerUI::OnRelease);
}

void EventBannerUI::ResetBanner() {
    offered.clear();
    banners.clear();
    timer = TurnSeconds;
    for (const auto& each : bannerList) each->ResetBanner(nullptr);
}

void EventBannerUI::ShowBanner() {
    banners.clear();
    std::ranges::copy_if(offered, std::back_inserter(banners), LeadsToOpen);
    for (const auto& each : bannerList) each->ResetBanner(nullptr);
    while (bannerList.size() < banners.size()) {
        const auto made = bannerList.emplace_back(Instantiate(bannerTemplate, scroll->contentContainer));
        const float place = bannerLength / 2 + Step() * static_cast<float>(bannerList.size() - 1);
        made->Object().SetLocalPosition({place / PixelsPerUnit, 0, -1});
    }
    for (size_t i = 0; i < banners.size(); i++) bannerList[i]->ResetBanner(&banners[i]);
    scroll->SetContentLength((Step() * static_cast<float>(banners.size()) - space) / PixelsPerUnit);
    scroll->SetValue(0);
}

void EventBannerUI::OnCompleteMapChange() {
    if (IsInTown()) RequestEventBannerInfo();
}

// Banners from the server.

static EventBannerData ReadBanner(const RecordReader& read) {
    const std::string image = read.Get<std::string>("3"), link = read.Get<std::string>("u");
    EventBannerData banner;
    if (image.size() > 2 && image.starts_with("s:")) banner.SetBannerImgSprite(Text::Replace(image, "s:", ""));
    else banner.SetBannerImgURL(image);
    if (EventActions::IsWebAddress(link)) banner.SetLinkURL(link);
    if (read.Has("n")) banner.SetAutoProfile(read.Has("m") ? read.Get<int>("m") : -1, read.Get<int>("n"));
    if (read.Has("ut")) banner.SetOpenUI(read.Get<int>("ut"));
    return banner;
}

void EventBannerUI::RequestEventBannerInfo() {
    const auto hub = MultiGameManager::Instance();
    if (!hub->IsBannerRefreshRequired()) return;
    const auto answered = [this, hub](bool isSuccess, const Record& reply, auto) {
        if (!isSuccess) return;
        ResetBanner();
        hub->curEventClientVer = hub->curEventServerVer = reply->GetInt("v");
        if (!reply->ContainsKey("1")) return;
        for (const Record& each : RecordReader("banners", *reply).Objects("1"))
            if (const RecordReader read("banner", *each); !read.Get<std::string>("3").empty())
                AddBanner() = ReadBanner(read);
        ShowBanner();
    };
    const NonBlockingRequests nonBlocking; // so that the request doesn't block the player's input
    Protocol::REQUEST_EVENT_BANNER_LIST->Send(Keys({{"1", hub->curEventClientVer}}), Bound(this, answered));
}

float EventBannerUI::ValueOf(int index) const {
    return banners.size() < 2 ? 0 : static_cast<float>(index) / static_cast<float>(banners.size() - 1);
}

int EventBannerUI::GetItemIndexFromScrollValue() const {
    return static_cast<int>(bannerLength / 2 / Step() + scroll->Value() * static_cast<float>(banners.size() - 1));
}

void EventBannerUI::OnRelease() {
    const Vector3 moved = scroll->backgroundUIItem->TouchPos() - touchStartPos;
    lastMove = moved.x;
    const int index = GetItemIndexFromScrollValue();
    if (index >= std::ssize(banners) || moved.x * moved.x + moved.y * moved.y >= TapTolerance * TapTolerance) return;
    const EventBannerData tapped = banners[index];
    switch (tapped.actionType) {
    case EventBannerData::ActionType::LinkToURL: return EventActions::OpenLink(tapped.linkURL);
    case EventBannerData::ActionType::AutoMove: return EventActions::WalkToNpc(tapped.npcID, tapped.mapIndex);
    case EventBannerData::ActionType::OpenUI: return GoToShopWithShopTab(ShopTabType{tapped.uiKey});
    }
}

/// In portrait, the opponent's health bar is in the place of the banners. It stays for some seconds after a duel.
static bool IsPlaceTaken() {
    const auto bar = BattleFieldUI::Instance()->monsterHealthUI;
    const auto duels = PvPManager::Instance();
    return duels->IsCountingDown() || duels->isThisClientPlayingDuel() || (bar && bar->BarType() != eHPBarType::NONE);
}

void EventBannerUI::OnFrame() {
    root->SetActive(IsInTown() && !banners.empty() && !IsPlaceTaken());
    if (!root->ActiveSelf()) return;
    ListenToTouches();
    const int last = static_cast<int>(banners.size()) - 1;
    const int current = GetItemIndexFromScrollValue();
    for (int i = std::max(current - 1, 0); i <= std::min(current + 1, last); i++)
        if (std::fabs(scroll->Value() - ValueOf(i)) * static_cast<float>(last) < 1) bannerList[i]->OnShow();

    if (last < 1 || scroll->IsScrolling() || scroll->ScrollSpeed() > 0.01f) return void(timer = TurnSeconds);
    // Snaps to a whole picture, preferring the one in the direction of the swipe. After a pause, moves on to the next.
    const float value = scroll->Value(), bias = (lastMove < 0 ? 0.3f : -0.3f) / static_cast<float>(last);
    const float place = (value + bias) * static_cast<float>(last) + bannerLength / 2 / Step();
    const float target = ValueOf(std::clamp(static_cast<int>(place), 0, last));
    if (std::fabs(value - target) >= 0.0001f) {
        timer = TurnSeconds;
        return scroll->SetValue(std::fabs(value - target) < 0.002f ? target : value + (target - value) * 0.3f);
    }
    timer -= Clock::DeltaTime();
    if (timer > 0) return;
    timer = TurnSeconds;
    lastMove = 0;
    scroll->SetValue(ValueOf((current + 1) % (last + 1)));
}
