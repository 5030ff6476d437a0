#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

/// The state and operations of a part of the screen, independent of the scene. A View displays it.
class IPresenter {
public:
    virtual ~IPresenter() = default;
    Signal<bool> onActive;
    Signal<> onChanged;
    virtual void Init() = 0;
    virtual void Dispose() {}
};

class Presenter : public IPresenter, public Mortal {
public:
    void Init() override {
        AddEvent();
        Initialize();
        Repaint();
    }
    void Dispose() override { RemoveEvent(); }

    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void SetActive(bool isActive) { onActive(isActive); }
    void Repaint() { onChanged(); }

protected:
    virtual void AddEvent() = 0;
    virtual void RemoveEvent() = 0;
    virtual void Initialize() = 0;
};

/// Displays a presenter, which must be set before the view's first frame. The view starts the presenter, follows its
/// changes, and disposes it when the view is destroyed.
template <class T>
class View : public Component {
public:
    void Init(std::shared_ptr<T> t) {
        presenter = std::move(t);
        presenter->onActive.Add(this, &View::SetActive);
        presenter->onChanged.Add(this, &View::Repaint);
    }
    virtual void Repaint() = 0;

    void OnStart() override {
        if (presenter) presenter->Init();
    }
    void OnDestroy() override {
        if (presenter) presenter->Dispose();
    }

protected:
    std::shared_ptr<T> presenter;

private:
    void SetActive(bool isActive) { Object().SetActive(isActive); }
};
