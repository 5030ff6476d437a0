#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"

#include "engine/Clock.h"
#include "engine/EventWires.h"
#include "engine/Lerp.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/effects/TimedStep.h"

COMPONENT(MyUIInspectorBlendingData);
COMPONENT(MyUIBlendingModel);

using Data = MyUIBlendingData;

/// Calls `mix` for each value in use, with a pointer to the member.
static Data Mixed(const Data& from, const Data& to, auto mix) {
    Data result;
    const auto channel = [&](auto Data::*value, bool Data::*used) {
        result.*used = from.*used || to.*used;
        if (result.*used) result.*value = mix(value);
    };
    channel(&Data::floatValue, &Data::useFloatBlending);
    channel(&Data::vector3Value, &Data::useVector3Blending);
    channel(&Data::colorValue, &Data::useColorBlending);
    return result;
}

Data Data::Blend(const Data& from, const Data& to, float t) {
    return Mixed(from, to, [&](auto value) { return Lerp(from.*value, to.*value, t); });
}

Data Data::BezierBlend(const Data& from, const Data& mid, const Data& to, float t) {
    const float u = 1 - t, ends = u * u * u + t * t * t; // weight of both ends; the middle has the rest
    return Mixed(from, to, [&](auto value) {
        return LerpUnclamped(mid.*value, LerpUnclamped(from.*value, to.*value, t * t * t / ends), ends);
    });
}

void Data::NameFields(Fields& f) {
    f("floatValue", floatValue);
    f("useFloatBlending", useFloatBlending);
    f("vector3Value", vector3Value);
    f("useVector3Blending", useVector3Blending);
    f("colorValue", colorValue);
    f("useColorBlending", useColorBlending);
}

void MyUIInspectorBlendingData::NameFields(Fields& f) { myUIBlendingData.NameFields(f); }

void MyUIBlendingModel::NameFields(Fields& f) {
    f("datas", datas);
    f("lerpModel", lerpModel);
    ValueEvent(f, "floatBlendingEvent", floatBlendingEvent);
    ValueEvent(f, "vector3BlendingEvent", vector3BlendingEvent);
    ValueEvent(f, "colorBlendingEvent", colorBlendingEvent);
}

const Data* MyUIBlendingModel::Point(int index) const {
    return index >= 0 && index < std::ssize(datas) && datas[index] ? &datas[index]->myUIBlendingData : nullptr;
}

void MyUIBlendingModel::InitAsInspected(int index) {
    StopBlending();
    if (const Data* point = Point(index)) Send(*point);
}

void MyUIBlendingModel::InitAs(const Data& data) {
    StopBlending();
    Send(data);
}

void MyUIBlendingModel::StartBlending(int fromIndex, int toIndex, float time, Done callback) {
    Start(Point(fromIndex), Point(toIndex), time, std::move(callback), false);
}
void MyUIBlendingModel::StartBlending(const Data& from, const Data& to, float time, Done callback) {
    Start(&from, &to, time, std::move(callback), false);
}
void MyUIBlendingModel::StartBlendingFromNow(int toIndex, float time, Done callback, bool useBezierLerp) {
    Start(&nowBlendingData, Point(toIndex), time, std::move(callback), useBezierLerp);
}
void MyUIBlendingModel::StartBlendingFromNow(const Data& to, float time, Done callback, bool useBezierLerp) {
    Start(&nowBlendingData, &to, time, std::move(callback), useBezierLerp);
}

void MyUIBlendingModel::Start(const Data* from, const Data* to, float time, Done callback, bool curved) {
    const bool wasBlending = isBlending;
    StopBlending();
    if (!from || !to || time == 0) {
        if (callback) callback(this);
        return;
    }
    curFrom = *from;
    midData = std::exchange(curTo, *to);
    isBlending = true;
    CoroutineManager::Instance()->AddCoroutine(this,
                                               Run(time, wasBlending, curved && wasBlending, std::move(callback)));
}

void MyUIBlendingModel::StopBlending() {
    isBlending = false;
    stops++;
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
}

Routine MyUIBlendingModel::Run(float time, bool continued, bool curved, Done callback) {
    const int stopsAtStart = stops;
    const auto sinceLast = [&] {
        const double now = Clock::RealTime();
        return static_cast<float>(now - std::exchange(lastTime, now));
    };
    const auto show = [&](float t) {
        if (stops != stopsAtStart) return;
        Send(curved ? Data::BezierBlend(curFrom, midData, curTo, t)
                    : Data::Blend(curFrom, curTo, lerpModel.Evaluate(t)));
    };
    const float sinceInterrupted = sinceLast();
    co_yield TimedStep(time, sinceLast, show, continued ? sinceInterrupted : 0);

    curved = false;
    show(1);
    if (stops != stopsAtStart) co_return;
    isBlending = false;
    if (callback) callback(this);
}

void MyUIBlendingModel::Send(Data data) {
    nowBlendingData = data;
    if (data.useFloatBlending) floatBlendingEvent(data.floatValue);
    if (data.useVector3Blending) vector3BlendingEvent(data.vector3Value);
    if (data.useColorBlending) colorBlendingEvent(data.colorValue);
}
