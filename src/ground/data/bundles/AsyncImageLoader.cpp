/*
 * Turns a file, a web answer or a sprite address into one Response and hands it to the window's
 * callbacks. Pictures from files and from the web share the same decoding step, while sprite
 * addresses are looked up in the loaded bundle groups. Every path shown ends in Finish or
 * AsyncLoadError, which set the loaded flag before they call out.
 */
#include "ground/data/bundles/AsyncImageLoader.h"

#include "engine/device/Files.h"
#include "engine/draw/Texture.h"
#include "engine/draw/WebPicture.h"
#include "engine/net/WebRequest.h"
#include "engine/sprites/SpriteCollection.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/cText.h"

#include <charconv>
#include <filesystem>
#include <ranges>

static constexpr std::string_view SpriteScheme = "sprite://";

void AsyncImageLoader::StartLoad(const std::string& localUrl, const std::string& wwwUrl) {
    std::error_code none;
    // The overload with an error code doesn't throw. An empty or unreadable path simply counts as
    // no file, and the URL is used.
    if (std::filesystem::is_regular_file(localUrl, none)) StartLoad_Local(localUrl);
    else StartLoad_WWW(wwwUrl);
}

void AsyncImageLoader::StartLoad_Local(const std::string& localUrl) {
    Destroy();
    LoadImage(LoadType::Local, ReadFile(localUrl));
}

void AsyncImageLoader::StartLoad_WWW(const std::string& wwwUrl) {
    Destroy();
    if (wwwUrl.starts_with(SpriteScheme)) return LoadSprite(wwwUrl);
    // The callbacks hold a plain pointer to this loader, so the subscription must stay in
    // disposeWebReq, which cancels it when the loader goes away.
    disposeWebReq.Add(WebRequest::GetBytes(wwwUrl)
                          .TimeOut(static_cast<float>(timeoutSeconds))
                          .Subscribe(nullptr, [this](const std::string& bytes) { LoadImage(LoadType::Web, bytes); },
                                     [this](const Failure&) { AsyncLoadError(); }));
}

void AsyncImageLoader::LoadImage(LoadType from, const std::string& bytes) {
    Response response{from};
    try {
        response.Texture = TextureFromWeb(bytes);
    } catch (const std::exception&) {
        return AsyncLoadError();
    }
    Finish(response);
}

void AsyncImageLoader::LoadSprite(const std::string& url) {
    const std::string path = url.substr(SpriteScheme.size());
    // Exactly one slash is allowed: "icons/sword" passes, "icons" and "a/b/c" don't.
    if (std::ranges::count(path, '/') != 1) {
        Debugs::LogErrorFormat("요청 : {0}의 CollectionName/Sprite 파상에 실패하였습니다.", url);
        return AsyncLoadError();
    }
    const std::string collectionName = path.substr(0, path.find('/'));
    std::string sprite = path.substr(collectionName.size() + 1);
    int textId = 0; // sprites can differ by language: the name is then a text id
    const auto [end, fault] = std::from_chars(sprite.data(), sprite.data() + sprite.size(), textId);
    // The whole name must be a number. "1205" becomes text 1205, but "12_a" stops at the
    // underscore and stays as it is. Reading *end is allowed at the end of the text because a
    // std::string ends with a null character.
    if (fault == std::errc() && *end == '\0') sprite = cText::GetText(textId);

    for (const AssetBundleGroupName& group : AssetBundleGroupName::GetValues() | std::views::reverse)
        if (auto found = BundlePatchManager::Instance()->TryLoadResources<SpriteCollection>(&group, collectionName))
            return Finish({LoadType::AssetBundle, nullptr, std::move(found), sprite});
    Debugs::LogErrorFormat("요청 : {0} 에 해당하는 collection이 없습니다.", url);
    AsyncLoadError();
}

// Calls a copy of the callback, and does so last, as it may destroy this loader.

void AsyncImageLoader::Finish(const Response& response) {
    // Also set when no callback is registered.
    loaded = true;
    if (const auto callback = OnLoadFinish) callback(response);
}

void AsyncImageLoader::AsyncLoadError() {
    loaded = true;
    if (const auto callback = OnLoadError) callback();
}
