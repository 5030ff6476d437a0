/*
 * Loads an event's picture and shows it behind the page. Init stores the event and connects the
 * loader's callbacks, so it must run before Show, which takes its paths from the event. Show
 * starts a load only if there is no picture yet, and ShowPicture receives the result. Hide drops
 * both the load and the picture, so the next Show loads again.
 */
#include "features/events/board/pages/EventBoardWindow.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/events/EventData.h"
#include "game/events/EventImageCache.h"
#include "game/events/EventManager.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

COMPONENT(EventBoardWindow);

using LoadType = AsyncImageLoader::LoadType;

void EventBoardWindow::NameFields(Fields& f) { f("background", background); }

std::string EventBoardWindow::LocalPath() const {
    return EventImageCache::GetLocalImagePath(data->eventType, EventManager::Instance()->curEventVer, data->localUrl());
}

void EventBoardWindow::Init(const std::shared_ptr<EventData>& event) {
    data = event;
    // Stays hidden until a picture has arrived, and is hidden again if loading fails.
    background->Object().SetActive(false);
    asyncImageLoader.OnLoadFinish =
        Bound(this, [this](const AsyncImageLoader::Response& response) { ShowPicture(response); });
    asyncImageLoader.OnLoadError = Bound(this, [this] { background->Object().SetActive(false); });
    // Delete the pictures of an older version of the event list.
    if (!EventImageCache::IsExist(data->eventType, EventManager::Instance()->curEventVer, data->localUrl()))
        EventImageCache::DeleteImageFolder(data->eventType);
}

void EventBoardWindow::Show() {
    Object().SetActive(true);
    if (!background->HasSpriteCollection()) asyncImageLoader.StartLoad(LocalPath(), data->WWWUrl());
}

void EventBoardWindow::Hide() {
    Clear();
    Object().SetActive(false);
}

void EventBoardWindow::Clear() {
    asyncImageLoader.Destroy();
    // Also runs from OnDestroy, when the background may no longer exist.
    if (background) background->Clear();
}

void EventBoardWindow::ShowPicture(const AsyncImageLoader::Response& response) {
    background->Object().SetActive(true);
    // A picture from a bundle is already a sprite in a collection, so no sprite is created and
    // nothing is saved.
    if (response.LoadType == LoadType::AssetBundle)
        return background->Sprite()->SetSprite(response.Collection, response.SpriteName);
    // Saved under the same type, version and name that LocalPath uses, so a later load can find it
    // there.
    if (response.LoadType == LoadType::Web)
        EventImageCache::SaveImage(data->eventType, EventManager::Instance()->curEventVer, data->localUrl(),
                                   *response.Texture);
    constexpr float pixelsPerUnit = 7.5f;
    background->Create({pixelsPerUnit}, response.Texture, SpriteAnchor::MiddleCenter);
}
