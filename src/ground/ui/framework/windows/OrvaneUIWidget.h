#pragma once
#include "engine/SceneObject.h"

#include <any>
#include <typeindex>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class MyUIBounds;

/// A small part in a line layout that reports its events to its owner's one handler.
class OrvaneUIWidget : public Component {
public:
    using WidgetEventHandler = std::function<void(int id, std::type_index type, const std::any& data)>;
    WidgetEventHandler EventHandler;
    int WidgetID = 0; // a new one with each Init

    void Init(WidgetEventHandler widgetEventHandler);
    Ref<MyUIBounds> WidgetBounds() const;

protected:
    virtual void InitProcess() {}
};

class ButtonWidget : public OrvaneUIWidget {
public:
    enum class Event : int { ButtonClicked = 0 };
    Ref<Kit2dUIItem> uiItem;
    Ref<Kit2dSprite> buttonSprite;

    void SetSprite(const std::string& spriteName); // and takes its width
    void SetSpriteColor(Color color);
    static Event ConvertData(const std::any& data) { return std::any_cast<Event>(data); }
    void NameFields(Fields& f) override;

private:
    void InitProcess() override;
    void OnClick();
};

class TextWidget : public OrvaneUIWidget {
public:
    Ref<CustomTextMesh> textMesh;

    void SetText(const std::string& text); // and takes its width
    void NameFields(Fields& f) override;
};
