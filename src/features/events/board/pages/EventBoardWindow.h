#pragma once
#include "engine/Component.h"
#include "ground/data/bundles/AsyncImageLoader.h"

class Kit2dSpriteFromTexture;
struct EventData;

/// The page of one event on the board: its picture, and what the kind of event adds.
class EventBoardWindow : public Component {
public:
    virtual void Init(const std::shared_ptr<EventData>& data); // once
    void Show();                                               // fetches the picture, if it is gone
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
