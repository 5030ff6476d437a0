#pragma once
#include "engine/Component.h"
#include "ground/data/bundles/AsyncImageLoader.h"

class Kit2dSpriteFromTexture;
struct EventData;

/// Base class for a page of the event board: the event's picture, and additions for each kind of event.
class EventBoardWindow : public Component {
public:
    virtual void Init(const std::shared_ptr<EventData>& data); // called once
    void Show();                                               // downloads the event's picture again if it is missing
    void Hide();
    const std::shared_ptr<EventData>& Data() const { return data; }
    std::function<void()> closeEvent; // closes the board

    void OnDestroy() override { Clear(); }
    void NameFields(Fields& f) override;

protected:
    std::shared_ptr<EventData> data;

private:
    void Clear();
    std::string LocalPath() const;
    void ShowPicture(const AsyncImageLoader::Response& response);
    Ref<Kit2dSpriteFromTexture> background;
    AsyncImageLoader asyncImageLoader;
};
