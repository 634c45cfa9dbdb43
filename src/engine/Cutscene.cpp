/*
 * Drives the clips and tracks below a cutscene's object from one clock. Starting gathers them,
 * then each update moves the clock and Sample compares the previous time with the current one to
 * decide which clips to enter, play and leave. Hooks may stop or restart the cutscene or destroy
 * components, so loops walk lists of their own, test each reference and compare m_run. Stopping
 * and destruction both go through End.
 */
#include "engine/Cutscene.h"

#include "engine/Camera.h"
#include "engine/Frame.h"

namespace engine {

static constexpr float kBefore = 1e-6f;  // seconds before the start, so that clips at the very start are entered too

Cutscene& Clip::cutscene() const {
    return *object().getAbove<Cutscene>();
}
SceneObject* Clip::actor() const {
    const Track* const track = object().getAbove<Track>();
    return track ? track->actor.get() : nullptr;
}
// With length 4, blendIn 1 and blendOut 2, the weight is 0.5 at time 0.5 and again at 3. The first
// two tests also keep a blend of 0 seconds from being divided by. Where the blends overlap,
// blendIn wins.
float Clip::weight(float time) const {
    if (time <= 0) return blendIn <= 0;
    if (time >= length) return blendOut <= 0;
    if (time < blendIn) return time / blendIn;
    return time > length - blendOut ? (length - time) / blendOut : 1;
}
void MessageClip::enter() {
    cutscene().onMessage(key.value, number);
}

template <class T>
static std::vector<Ref<T>> AllBelow(const SceneObject& object) {
    const std::vector<T*> found = object.getAll<T>();
    return {found.begin(), found.end()};
}
template <class T>
static void Call(const Ref<T>& component, std::string_view hook, auto&& call) {
    if (component) guarded([&] { return std::string(hook) + component->describe(); }, [&] { call(*component); });
}

void Cutscene::play(Callable<void()> stopped, float from) {
    // A run still in progress is ended first, so its clips are left and its own callback is called
    // before the new one is stored.
    stop();
    m_stopped = std::move(stopped);
    setTime(from);
    m_sampled = m_time - kBefore;
    m_playing = true;
    m_paused = false;
    m_clips = AllBelow<Clip>(object());
    std::stable_sort(m_clips.begin(), m_clips.end(), [](auto& a, auto& b) { return a->start < b->start; });
    m_tracks = AllBelow<Track>(object());
    for (const Ref<Track>& track : std::vector(m_tracks)) {
        Call(track, "onPlay of ", [](Track& each) { each.onPlay(); });
    }
}

void Cutscene::End() {
    // Clearing m_playing before any hook runs makes a nested stop or End return at once.
    if (!std::exchange(m_playing, false)) return;
    ++m_run;
    for (const Ref<Clip>& clip : std::exchange(m_clips, {})) {
        if (clip && std::exchange(clip->m_inside, false)) Call(clip, "leave of ", [](Clip& each) { each.leave(); });
    }
    for (const Ref<Track>& track : std::exchange(m_tracks, {})) {
        Call(track, "onStopped of ", [](Track& each) { each.onStopped(); });
    }
}
void Cutscene::stop() {
    if (!m_playing) return;
    End();
    // The callback is taken out before it is called, so it can start the cutscene again with a new
    // one.
    std::exchange(m_stopped, {})();
}

void Cutscene::setTime(float time) {
    m_time = std::clamp<float>(time, 0, std::max<float>(length, 0));
}
Camera* Cutscene::camera() const {
    if (!director) return nullptr;
    const auto cameras = director->getAll<Camera>(true);
    return cameras.empty() ? nullptr : cameras.front();
}

void Cutscene::update() {
    if (!m_playing) return;
    if (!m_paused) m_time += static_cast<float>(frame().delta) * speed;
    const int run = m_run;
    Sample();
    // A changed run means a hook has ended this playback, and the time and lists may belong to a
    // new one.
    if (run != m_run || m_paused || m_time < length) return;
    if (!loop) return stop();
    m_time = 0;
    m_sampled = -kBefore;
}

void Cutscene::Sample() {
    const float from = std::exchange(m_sampled, m_time), now = m_time;
    const int run = m_run;
    for (const Ref<Clip>& clip : std::vector(m_clips)) {
        if (!clip) continue;
        const bool inside = now >= clip->start && now < clip->end();
        // A long frame can jump over a whole clip: from 1.9 to 2.3, a clip from 2 to 2.2 is
        // entered, played at its full length and left in this one pass.
        const bool crossed = from < clip->start && now >= clip->end();
        if ((inside || crossed) && !std::exchange(clip->m_inside, true)) {
            Call(clip, "enter of ", [](Clip& each) { each.enter(); });
        }
        if (run != m_run) return;
        if (clip && clip->m_inside) {
            Call(clip, "play of ", [&](Clip& each) { each.play(std::clamp<float>(now - each.start, 0, each.length)); });
        }
        if (run != m_run) return;
        if (clip && !inside && std::exchange(clip->m_inside, false)) {
            Call(clip, "leave of ", [](Clip& each) { each.leave(); });
        }
        if (run != m_run) return;
    }
}

}  // namespace engine
