/*
 * Keeps routines in lists by owner and walks them once a frame, running those that are due up to
 * their next yield. The yield helpers leave a request in statics; StartProcess takes it right
 * after the step into the routine's Updater, and MainRoutine obeys it in later walks. Steps may
 * add or remove routines in the midst of a walk, so places are looked up anew and removed Updaters
 * are kept for a while. Controls find a routine only through the owner it was registered with.
 */
#include "core/CoroutineManager.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "ui/framework/OrvaneUIManager.h"

#include <algorithm>

using enum E_PROCESS_TYPE;

// What the routine that is being stepped asks for; read as soon as it is suspended.
static PerRun<E_PROCESS_TYPE> m_eCurrProcess;
static PerRun<float> m_fWaitSecond;
static PerRun<std::function<bool()>> m_Www;

// The yielded value itself is empty: the request travels through the statics alone, where the next
// helper call overwrites it.
static CoroutineManager::Yielded Ask(E_PROCESS_TYPE process) {
    *m_eCurrProcess = process;
    return {};
}
CoroutineManager::Yielded CoroutineManager::Pass() { return Ask(PASS); }
CoroutineManager::Yielded CoroutineManager::End() { return Ask(END); }
CoroutineManager::Yielded CoroutineManager::Pause() { return Ask(PAUSE); }
CoroutineManager::Yielded CoroutineManager::Wait(float fSecond) {
    *m_fWaitSecond = fSecond;
    return Ask(WAIT);
}
CoroutineManager::Yielded CoroutineManager::WWW(std::function<bool()> isDone) {
    *m_Www = std::move(isDone);
    return Ask(E_PROCESS_TYPE::WWW);
}

// One routine.

void CoroutineManager::Updater::MainRoutine() {
    // With bFirstUpdate the count is 0 in the first walk, which steps, and 1 in the second, which
    // is left out. Without it the count stays at 0.
    if (m_bFirstUpdate && m_nUpdateCount++ == 1) return;
    switch (m_eCurrProcess) {
        case PASS:
            return Update();
        case WAIT:
            if (!m_bPause && Clock::Reached(m_fTargetTime)) Update();
            return;
        case END:
            // Left from an END in the first step, which RemoveThis couldn't carry out yet;
            // StartProcess carries out later ones.
            return RemoveThis();
        case PAUSE:
            // Suspends it again in each walk, so Resume() alone doesn't end a yielded Pause.
            return Pause();
        // Qualified, as the member function WWW hides the enumerator in here.
        case E_PROCESS_TYPE::WWW:
            if (!m_bPause && (!m_WWW || m_WWW())) Update();
    }
}

void CoroutineManager::Updater::Update() {
    if (m_bPause) return;
    // Noted before the step, because removal empties m_Iterator: the changed id shows it below,
    // and the log still needs the name.
    const void* const self = m_Iterator.Id();
    const char* const name = m_Iterator.Name();
    bool more = false;
    *::m_eCurrProcess = PASS;
    try {
        // A routine that yields some other value leaves the request at PASS, as set above.
        more = m_Iterator.Step();
    } catch (...) {
        RemoveThis();
        PlatformLog::Error(
            "[코루틴매니저-FatalError] 심각한 에러가 있어 에디터를 일시정지합니다. 다음 에러 로그를 확인하십시오.");
        PlatformLog::Error(
            std::string("[코루틴매니저-FatalError] 잘못된 코루틴 사용이 있어 이 코루틴(") + name +
            ")은 제거되었습니다. 해당 코루틴을 확인하십시오. 자세한 내용은 아래의 에러를 확인하십시오.\n" +
            PlatformLog::CurrentExceptionText());
        OrvaneUIManager::DebugBreakPopup(std::string("ERROR : CoroutineManager : ") + name);
        if (*OnErrorEvent) (*OnErrorEvent)(std::current_exception());
        return;
    }
    if (m_Iterator.Id() != self) return;  // it removed itself
    if (more)
        StartProcess();
    else
        RemoveThis();
    // Keeps the count far from int's limit. Starting at 0 again, it makes MainRoutine leave out
    // one more walk.
    if (m_nUpdateCount > 1'000'000) m_nUpdateCount = 0;
}

void CoroutineManager::Updater::StartProcess() {
    m_eCurrProcess = std::exchange(*::m_eCurrProcess, PASS);  // a step around this one hasn't asked for anything yet
    // Set either way, so a Pause() called on this routine during its own step doesn't outlast the
    // step.
    m_bPause = m_eCurrProcess == PAUSE;
    if (m_eCurrProcess == WAIT)
        StartWait(*m_fWaitSecond);
    else if (m_eCurrProcess == END)
        RemoveThis();
    else if (m_eCurrProcess == E_PROCESS_TYPE::WWW && *m_Www)
        m_WWW = std::exchange(*m_Www, nullptr);
}

void CoroutineManager::Updater::StartWait(float fTime) {
    m_eCurrProcess = WAIT;
    // A fixed point in time: it draws nearer while the routine is paused, too, so a long pause
    // uses up the wait.
    m_fTargetTime = Clock::ExactRealTime() + fTime;
}

void CoroutineManager::Updater::RemoveThis() {
    // During the first step, inside its registration, it isn't found: it stays until the next walk removes it.
    if (auto manager = Instance()) manager->RemoveCoroutine(m_nMonoKey, *this);
}

// The walk.

void CoroutineManager::OnAfterFrame() {
    // Holds what was removed before this walk until the walk ends. What is removed from now on
    // collects in the emptied m_Removed, so an Updater that removes itself outlives its own step.
    const auto gone = std::exchange(m_Removed, {});
    for (size_t i = 0; i < m_ObjectList.size(); i++) {
        const Life owner = m_ObjectList[i].owner;
        // Steps may add and remove routines and owners. What moves into a place that was passed waits for the next
        // walk.
        for (size_t j = 0; i < m_ObjectList.size() && m_ObjectList[i].owner == owner; j++) {
            // Asked before each step, so when a step ends the owner, the routines after it no
            // longer run.
            if (owner.Ended()) {
                RemoveAllCoroutines(owner.Id());
                // At i = 0 this wraps around, and the loop's i++ brings it back to 0.
                i--;  // the next owner has come into this place
                break;
            }
            // Fetched anew each round, as a step may have changed the lists. Of A, B and C, if A
            // ends at j = 0, B moves to place 0 and j = 1 steps C; B's turn comes in the next
            // walk.
            const auto& routines = m_ObjectList[i].routines;
            if (j >= routines.size()) break;
            routines[j]->MainRoutine();
        }
    }
}

// Registration.

size_t CoroutineManager::Find(int nMonoKey) const {
    size_t i = 0;
    while (i < m_ObjectList.size() && m_ObjectList[i].owner.Id() != nMonoKey) i++;
    return i;
}

Ref<CoroutineManager::Updater> CoroutineManager::GetCoroutine(int nMonoKey, const Routine& routine) const {
    const size_t place = Find(nMonoKey);
    if (routine && place < m_ObjectList.size())
        for (const auto& each : m_ObjectList[place].routines)
            if (each->m_Iterator == routine) return each.get();
    return nullptr;
}
Ref<CoroutineManager::Updater> CoroutineManager::GetCoroutine(const Ref<Component>& owner,
                                                              const Routine& routine) const {
    return GetCoroutine(owner.InstanceId(), routine);
}

Routine CoroutineManager::AddCoroutine(Ref<Component> owner, Routine routine, float fDelay, bool bFirstUpdate) {
    if (!routine) return nullptr;
    const int key = owner->InstanceId();
    if (GetCoroutine(key, routine)) return routine;
    const size_t place = Find(key);
    if (place == m_ObjectList.size()) m_ObjectList.push_back({owner.Life(), {}});
    // The Updater is on the heap, so it stays put when its first step registers more routines and
    // the vectors grow.
    const Ref<Updater> updater = m_ObjectList[place].routines.emplace_back(std::make_unique<Updater>()).get();
    // Set before the first step, so a routine registered inside that step counts as the later one.
    m_LastRoutine = updater;
    updater->m_Iterator = routine;
    if (fDelay > 0)
        updater->StartWait(fDelay);
    else if (bFirstUpdate) {
        updater->m_bFirstUpdate = true;
        updater->Update();
    }
    // The first step may have removed all of the owner's routines, this one included; then the Ref
    // is empty.
    if (updater) updater->m_nMonoKey = key;
    return routine;
}

Routine CoroutineManager::AddGlobalCoroutine(Routine routine) { return AddCoroutine(this, std::move(routine)); }

Routine CoroutineManager::AddNextCoroutine(Ref<Component> owner, const Routine& routine,
                                           const std::vector<Routine>& next) {
    const auto before = GetCoroutine(owner, routine);
    if (!before) return nullptr;
    for (const Routine& each : next) {
        // Registered without a first step and suspended at once, so no walk can step it before its
        // turn. A routine that the owner already has is suspended as well.
        if (!AddCoroutine(owner, each, 0, false)) continue;
        const auto updater = GetCoroutine(owner, each);
        updater->Pause();
        before->m_Next_RoutineList.push_back(updater);
    }
    return routine;
}
Routine CoroutineManager::AddNextCoroutine(Ref<Component> owner, const Routine& routine, Routine next) {
    return AddNextCoroutine(owner, routine, std::vector{std::move(next)});
}
// Gives nothing if the last registered routine has been removed or belongs to another owner.
Routine CoroutineManager::AddNextCoroutine(Ref<Component> owner, Routine next) {
    return AddNextCoroutine(owner, m_LastRoutine ? m_LastRoutine->m_Iterator : nullptr, std::move(next));
}

// Control.

void CoroutineManager::PauseCoroutine(const Ref<Component>& owner, const Routine& key) {
    if (auto updater = GetCoroutine(owner, key)) updater->Pause();
}
void CoroutineManager::ResumeCoroutine(const Ref<Component>& owner, const Routine& key) {
    if (auto updater = GetCoroutine(owner, key)) updater->Resume();
}
bool CoroutineManager::RemoveCoroutine(const Ref<Component>& owner, const Routine& key) {
    const auto updater = GetCoroutine(owner, key);
    return updater && RemoveCoroutine(owner.InstanceId(), *updater);
}
bool CoroutineManager::RemoveGlobalCoroutine(const Routine& key) { return RemoveCoroutine(this, key); }
void CoroutineManager::RemoveAllCoroutines(const Ref<Component>& owner) { RemoveAllCoroutines(owner.InstanceId()); }

// The Updater moves to m_Removed first, as it may be the one running, and an emptied list goes at
// once, since lists are never empty. Only when the lists are in order again do Refs to it turn
// empty, the next routines resume and the routine's locals end, for those may call the manager
// again.
bool CoroutineManager::RemoveCoroutine(int nMonoKey, const Updater& updater) {
    const size_t place = Find(nMonoKey);
    if (place == m_ObjectList.size()) return false;
    auto& routines = m_ObjectList[place].routines;
    const auto found =
        std::find_if(routines.begin(), routines.end(), [&](const auto& each) { return each.get() == &updater; });
    if (found == routines.end()) return false;
    m_Removed.push_back(std::move(*found));
    routines.erase(found);
    if (routines.empty()) m_ObjectList.erase(m_ObjectList.begin() + static_cast<std::ptrdiff_t>(place));

    Updater& removed = *m_Removed.back();
    removed.EndLife();
    for (const auto& next : removed.m_Next_RoutineList)
        if (next) next->Resume();
    const Routine last = std::exchange(removed.m_Iterator, nullptr);  // its locals may do anything when they end
    return true;
}

// Searches afresh after each removal and goes on until the owner has none, so routines that are
// added or resumed meanwhile go as well.
void CoroutineManager::RemoveAllCoroutines(int nMonoKey) {
    for (size_t place; (place = Find(nMonoKey)) < m_ObjectList.size();)
        RemoveCoroutine(nMonoKey, *m_ObjectList[place].routines.front());
}

void CoroutineManager::Clear() {
    while (!m_ObjectList.empty()) RemoveAllCoroutines(m_ObjectList.front().owner.Id());
    m_FadeCoroutineList.clear();
}

// Fades.

Routine CoroutineManager::AddFadeCoroutine(Ref<Component> owner, Ref<Sprite> sprite, float fTargetAlpha,
                                           float fFadeTime, bool bFirstUpdate) {
    if (!sprite) return nullptr;
    RemoveFadeCoroutine(owner, sprite);
    // Drops the entries of fades that have ended, so the map doesn't grow with every sprite.
    std::erase_if(m_FadeCoroutineList, [](const auto& each) { return !each.second; });
    const Routine fade = AddCoroutine(owner, FadeBlind(sprite, fTargetAlpha, fFadeTime), 0, bFirstUpdate);
    m_FadeCoroutineList[sprite.InstanceId()] = GetCoroutine(owner, fade);
    return fade;
}

void CoroutineManager::RemoveFadeCoroutine(const Ref<Component>& owner, const Ref<Sprite>& sprite) {
    const auto found = m_FadeCoroutineList.find(sprite.InstanceId());
    if (found == m_FadeCoroutineList.end()) return;
    if (found->second) RemoveCoroutine(owner.InstanceId(), *found->second);
    m_FadeCoroutineList.erase(found);
}

Routine CoroutineManager::FadeBlind(Ref<Sprite> sprite, float fTargetAlpha, float fFadeTime) {
    if (!sprite) co_return;
    const auto setAlpha = [&](float alpha) {
        Color color = sprite->Color();
        color.a = alpha;
        sprite->SetColor(color);
    };
    float alpha = sprite->Color().a;
    // The target only picks the direction: from 0.5 towards 0.7 the fade still runs up to the end.
    const float direction = alpha <= fTargetAlpha ? 1.f : -1.f;
    for (; sprite; co_yield Pass()) {
        // From 0.3 upwards in 0.5 s, frames of 0.1 s add 0.2 each: 0.5, 0.7, 0.9, then 1.1, which
        // is past 1 and ends at 0.9999. Without a fade time a step adds 1; from 0 that gives
        // exactly 1, so a second step ends it.
        alpha += direction * (fFadeTime > 0 ? Clock::DeltaTime() / fFadeTime : 1);
        setAlpha(alpha);
        if (alpha > 1) co_return setAlpha(0.9999f);
        if (alpha < 0) co_return setAlpha(0.0001f);
    }
}
