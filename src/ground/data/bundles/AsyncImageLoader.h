#pragma once
#include "engine/Observable.h"

class SpriteCollection;
class Texture;

/// Loads one picture at a time for a window: from a file, from a URL, or as "sprite://collection/name" from the
/// bundles. Only URLs load asynchronously. A new start, Destroy or the loader's destruction cancels a running load.
class AsyncImageLoader {
public:
    enum class LoadType : int { None = 0, Local = 1, Web = 2, AssetBundle = 3 };
    struct Response {
        AsyncImageLoader::LoadType LoadType{};
        std::shared_ptr<::Texture> Texture = {};           // for Local and Web
        std::shared_ptr<SpriteCollection> Collection = {}; // for AssetBundle
        std::string SpriteName = {};
    };

    std::function<void(const Response&)> OnLoadFinish;
    std::function<void()> OnLoadError;
    bool loaded = false; // whether one of the two callbacks was called

    void SetTimeoutSeconds(int seconds) { timeoutSeconds = seconds; }
    void StartLoad(const std::string& localUrl, const std::string& wwwUrl); // uses the file if it exists
    void StartLoad_WWW(const std::string& wwwUrl);
    void StartLoad_Local(const std::string& localUrl);
    void Destroy() { disposeWebReq.Dispose(); }

private:
    void LoadImage(LoadType from, const std::string& bytes);
    void LoadSprite(const std::string& url);
    void Finish(const Response& response);
    void AsyncLoadError();

    int timeoutSeconds = 60;
    Subscriptions disposeWebReq;
};
