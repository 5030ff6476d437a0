#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

/// The values at one point of a transition: a number, a vector and a colour, each of which is optional.
struct MyUIBlendingData {
    float floatValue = 0;
    bool useFloatBlending = false;
    Vector3 vector3Value;
    bool useVector3Blending = false;
    Color colorValue{0, 0, 0, 0};
    bool useColorBlending = false;

    // These blend each value that is used at either end.
    static MyUIBlendingData Blend(const MyUIBlendingData& from, const MyUIBlendingData& to, float t);
    static MyUIBlendingData BezierBlend(const MyUIBlendingData& from, const MyUIBlendingData& mid,
                                        const MyUIBlendingData& to, float t);
    void NameFields(Fields& f);
};

class MyUIInspectorBlendingData : public Component {
public:
    MyUIBlendingData myUIBlendingData;
    void NameFields(Fields& f) override;
};

/// Blends from one point to another in real time, and passes the values on through its events.
///     "MyUIBlendingModel": {"datas": ["Off", "On"]}, "on": {"floatBlendingEvent": "Shade.SetAlpha"}
class MyUIBlendingModel : public Component {
public:
    using Done = std::function<void(Ref<MyUIBlendingModel>)>;
    std::vector<Ref<MyUIInspectorBlendingData>> datas; // for a toggle: off, then on
    AnimationCurve lerpModel = AnimationCurve::Linear();
    Signal<float> floatBlendingEvent;
    Signal<Vector3> vector3BlendingEvent;
    Signal<Color> colorBlendingEvent;

    bool IsBlending() const { return isBlending; }
    void InitAsInspected(int index);
    void InitAs(const MyUIBlendingData& data);

    // These end a running transition without calling its callback. If `time` is 0 or a point doesn't exist, they only
    // call the callback.
    void StartBlending(int fromIndex, int toIndex, float time, Done callback = {});
    void StartBlending(const MyUIBlendingData& from, const MyUIBlendingData& to, float time, Done callback = {});
    /// With `useBezierLerp`, a running transition curves towards its old target on the way to the new one.
    void StartBlendingFromNow(int toIndex, float time, Done callback = {}, bool useBezierLerp = false);
    void StartBlendingFromNow(const MyUIBlendingData& to, float time, Done callback = {}, bool useBezierLerp = false);
    void StopBlending();

    void NameFields(Fields& f) override;

private:
    const MyUIBlendingData* Point(int index) const;
    void Start(const MyUIBlendingData* from, const MyUIBlendingData* to, float time, Done callback, bool curved);
    Routine Run(float time, bool continued, bool curved, Done callback);
    void Send(MyUIBlendingData data);

    MyUIBlendingData curFrom, curTo, midData, nowBlendingData;
    bool isBlending = false;
    double lastTime = 0;
    int stops = 0; // tells a running transition that a handler has stopped it
};
