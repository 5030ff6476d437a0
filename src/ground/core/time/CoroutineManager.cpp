#include "ground/core/time/CoroutineManager.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/sprites/Kit2dSprite.h"

#include <algorithm>

using enum E_PROCESS_TYPE;

void CoroutineManager::Updater::StartWait(float fTime) {
    m_eCurrProcess = WAIT;
    m_fTargetTime = Clock::RealTime() + fTime;
}

bool CoroutineManager::Updater::HasWaited() const {
    if (m_eCurrProcess == WAIT) return Clock::Reached(m_fTargetTime);
    if (m_eCurrProcess != E_PROCESS_TYPE::WWW) return false;
    if (m_Iterator.Finished()) return true; // its condition may use destroyed objects
    const RoutineWait& wait = m_Iterator.Current();
    if (wait.until == Until::Seconds) return Clock::Time() >= m_fTargetTime;
    try {
        return !wait.done || wait.done();
    } catch (...) { // otherwise it would block all later routines, in every frame
        PlatformLog::CurrentException(m_Iterator.Name());
        return true;
    }
}

// The update loop. A step may add and remove any routine.

void CoroutineManager::OnAfterFrame() {
    for (size_t i = 0; i < m_ObjectList.size(); i++) {
        if (i + 16 < m_ObjectList.size()) { // with many owners the loop waits for memory, so prefetch
            __builtin_prefetch(m_ObjectList[i + 16].routines.data());
            __builtin_prefetch(m_ObjectList[i + 8].routines.front().m_Iterator.Id());
        }
        const Life owner = m_ObjectList[i].owner;
        Updater* updater = m_ObjectList[i].routines.data();
        Updater* end = updater + m_ObjectList[i].routines.size();
        unsigned changes = changeCount;
        // A routine that moves to an index already passed is stepped in the next frame.
        for (size_t j = 0;; j++, updater++) {
            if (changes != changeCount) [[unlikely]] {
                CoroutineList* const list = Find(owner.Id()); // the list may have moved forward
                if (!list || list > m_ObjectList.data() + i) break;
                updater = list->routines.data() + j;
                end = list->routines.data() + list->routines.size();
                changes = changeCount;
            }
            if (updater >= end) break;
            if (owner.Ended()) [[unlikely]] {
                RemoveAll(owner.Id());
                i--; // the next owner has moved to this index
                break;
            }
            if (updater->walksToSkip >= 0 && updater->walksToSkip-- == 0) continue;
            if (updater->m_eCurrProcess == END) Remove(owner.Id(), updater->m_Iterator.Id());
            else if (updater->IsDue()) Update(owner.Id(), *updater);
        }
    }
}

[[gnu::always_inline]] inline void CoroutineManager::Update(int nMonoKey, Updater& stepped, bool registered) {
    const void* const id = stepped.m_Iterator.Id();
    const char* const name = stepped.m_Iterator.Name();
    const unsigned changes = changeCount;
    bool more = false;
    try {
        more = stepped.m_Iterator.Step();
    } catch (...) {
        if (registered) Remove(nMonoKey, id);
        return Fail(name);
    }
    Updater* const updater = changes == changeCount ? &stepped : Find(nMonoKey, id);
    if (!updater) return; // the routine removed itself
    const Until asked = more ? updater->m_Iterator.Current().until : Until::NextFrame;
    updater->m_eCurrProcess = PASS;
    updater->m_bPause = false;
    if (registered && (!more || asked == Until::Never)) Remove(nMonoKey, id);
    else if (asked != Until::NextFrame) StartProcess(updater);
}

void CoroutineManager::StartProcess(Updater* updater) {
    const RoutineWait& wait = updater->m_Iterator.Current();
    switch (wait.until) {
    case Until::RealSeconds: return updater->StartWait(wait.seconds);
    case Until::Seconds: updater->m_fTargetTime = Clock::Time() + wait.seconds; [[fallthrough]];
    case Until::Done: updater->m_eCurrProcess = E_PROCESS_TYPE::WWW; return;
    case Until::Resumed: updater->m_eCurrProcess = PAUSE; return updater->Pause();
    case Until::Never: updater->m_eCurrProcess = END; return;
    default: PlatformLog::Error(std::string(updater->m_Iterator.Name()) + " has a wait that only StartRoutine knows");
    }
}

void CoroutineManager::Fail(const char* routine) {
    PlatformLog::Error(
        "[코루틴매니저-FatalError] 심각한 에러가 있어 에디터를 일시정지합니다. 다음 에러 로그를 확인하십시오.");
    PlatformLog::Error(std::string("[코루틴매니저-FatalError] 잘못된 코루틴 사용이 있어 이 코루틴(") + routine +
                       ")은 제거되었습니다. 해당 코루틴을 확인하십시오. 자세한 내용은 아래의 에러를 확인하십시오.\n" +
                       PlatformLog::CurrentExceptionText());
    PlatformLog::Error(std::string("ERROR : CoroutineManager : ") + routine);
    if (*OnErrorEvent) (*OnErrorEvent)(std::current_exception());
}

// Registration.

CoroutineManager::CoroutineList* CoroutineManager::Find(int nMonoKey) {
    for (CoroutineList& list : m_ObjectList)
        if (list.owner.Id() == nMonoKey) return &list;
    return nullptr;
}

CoroutineManager::Updater* CoroutineManager::Find(int nMonoKey, const void* routine) {
    if (CoroutineList* list = routine ? Find(nMonoKey) : nullptr)
        for (Updater& updater : list->routines)
            if (updater.m_Iterator.Id() == routine) return &updater;
    return nullptr;
}

CoroutineManager::Updater* CoroutineManager::GetCoroutine(const Ref<Component>& owner, const Routine& routine) {
    return GetCoroutine(owner.InstanceId(), routine);
}

Routine CoroutineManager::AddCoroutine(Ref<Component> owner, Routine routine, float fDelay, bool bFirstUpdate) {
    if (!routine) return nullptr;
    const int key = owner->InstanceId();
    if (GetCoroutine(key, routine)) return routine;
    CoroutineList* list = Find(key);
    if (!list) list = &m_ObjectList.emplace_back(CoroutineList{owner.Life(), {}});
    Updater& updater = list->routines.emplace_back();
    changeCount++;
    updater.m_Iterator = routine;
    m_LastRoutine = routine.Id();
    if (fDelay > 0) {
        updater.StartWait(fDelay);
    } else if (bFirstUpdate) {
        updater.walksToSkip = 1;
        // A routine that ends in this step stays registered until the next update removes it.
        Update(key, updater, false);
    }
    return routine;
}

Routine CoroutineManager::AddGlobalCoroutine(Routine routine) { return AddCoroutine(this, std::move(routine)); }

Routine CoroutineManager::AddNextCoroutine(Ref<Component> owner, const Routine& routine,
                                           const std::vector<Routine>& next) {
    if (!GetCoroutine(owner, routine)) return nullptr;
    for (const Routine& each : next) {
        if (!AddCoroutine(owner, each, 0, false)) continue;
        GetCoroutine(owner, each)->Pause();
        GetCoroutine(owner, routine)->GetRare().m_Next_IteratorList.push_back(each);
    }
    return routine;
}
Routine CoroutineManager::AddNextCoroutine(Ref<Component> owner, const Routine& routine, Routine next) {
    return AddNextCoroutine(owner, routine, std::vector{std::move(next)});
}
Routine CoroutineManager::AddNextCoroutine(Ref<Component> owner, Routine next) {
    const Updater* last = Find(owner.InstanceId(), m_LastRoutine);
    return AddNextCoroutine(owner, last ? last->m_Iterator : nullptr, std::move(next));
}

// Control.

void CoroutineManager::PauseCoroutine(const Ref<Component>& owner, const Routine& key) {
    if (Updater* updater = GetCoroutine(owner, key)) updater->Pause();
}
void CoroutineManager::ResumeCoroutine(const Ref<Component>& owner, const Routine& key) {
    if (Updater* updater = GetCoroutine(owner, key)) updater->Resume();
}
bool CoroutineManager::RemoveCoroutine(const Ref<Component>& owner, const Routine& key) {
    return Remove(owner.InstanceId(), key.Id());
}
bool CoroutineManager::RemoveGlobalCoroutine(const Routine& key) { return RemoveCoroutine(this, key); }
void CoroutineManager::RemoveAllCoroutines(const Ref<Component>& owner) { RemoveAll(owner.InstanceId()); }

bool CoroutineManager::Remove(int nMonoKey, const void* routine) {
    Updater* const found = Find(nMonoKey, routine);
    if (!found) return false;
    changeCount++;
    const Updater removed = std::move(*found); // destroyed last: the destructors of its locals may do anything
    CoroutineList* const list = Find(nMonoKey);
    list->routines.erase(list->routines.begin() + (found - list->routines.data()));
    if (list->routines.empty()) m_ObjectList.erase(m_ObjectList.begin() + (list - m_ObjectList.data()));
    if (!removed.rare) return true;
    for (const Routine& next : removed.rare->m_Next_IteratorList)
        if (Updater* updater = GetCoroutine(nMonoKey, next)) updater->Resume();
    return true;
}

void CoroutineManager::RemoveAll(int nMonoKey) {
    while (const CoroutineList* list = Find(nMonoKey)) Remove(nMonoKey, list->routines.front().m_Iterator.Id());
}

size_t CoroutineManager::Count() const {
    size_t count = 0;
    for (const CoroutineList& list : m_ObjectList) count += list.routines.size();
    return count;
}

void CoroutineManager::Clear() {
    while (!m_ObjectList.empty()) RemoveAll(m_ObjectList.front().owner.Id());
    m_FadeCoroutineList.clear();
}

Routine CoroutineManager::TestRoutine() {
    for (;;) co_yield Pass();
}

// Fades.

Routine CoroutineManager::AddFadeCoroutine(Ref<Component> owner, Ref<Kit2dSprite> sprite, float fTargetAlpha,
                                           float fFadeTime, bool bFirstUpdate) {
    if (!sprite) return nullptr;
    RemoveFadeCoroutine(owner, sprite);
    std::erase_if(m_FadeCoroutineList, [](const auto& each) { return each.second.Finished(); });
    const Routine fade = FadeBlind(sprite, fTargetAlpha, fFadeTime);
    m_FadeCoroutineList[sprite.InstanceId()] = fade;
    return AddCoroutine(owner, fade, 0, bFirstUpdate);
}

void CoroutineManager::RemoveFadeCoroutine(const Ref<Component>& owner, const Ref<Kit2dSprite>& sprite) {
    const auto found = m_FadeCoroutineList.find(sprite.InstanceId());
    if (found == m_FadeCoroutineList.end()) return;
    RemoveCoroutine(owner, found->second);
    m_FadeCoroutineList.erase(found);
}

Routine CoroutineManager::FadeBlind(Ref<Kit2dSprite> sprite, float fTargetAlpha, float fFadeTime) {
    if (!sprite) co_return;
    const auto setAlpha = [&](float alpha) {
        Color color = sprite->Color();
        color.a = alpha;
        sprite->SetColor(color);
    };
    float alpha = sprite->Color().a;
    const float direction = alpha <= fTargetAlpha ? 1.f : -1.f;
    for (; sprite; co_yield Pass()) {
        alpha += direction * (fFadeTime > 0 ? Clock::DeltaTime() / fFadeTime : 1);
        setAlpha(alpha);
        if (alpha > 1) co_return setAlpha(0.9999f);
        if (alpha < 0) co_return setAlpha(0.0001f);
    }
}
