/*
 * Runs a list of functions that start tweens, ordered by step number. Play gives the State a new
 * round and calls StartStep, which starts all nodes of one step; when the first of them ends,
 * EndStep starts the next step, repeats a loop or finishes. Stop sets the round to 0, and
 * callbacks compare the round they captured, so stale ones can't move the sequence on. Running
 * sequences with a key are listed in s_sequences, where Kill and IsTweening find them.
 */
#include "core/scene/LeanTweenSequence.h"

#include <algorithm>
#include <climits>
#include <map>
#include <optional>
#include <vector>

namespace game {
using engine::Ref;
using engine::SceneObject;
using engine::Tween;

struct LeanTweenQueue::State {
    struct Node {
        int step;
        std::function<Tween()> start;
        Call complete;
    };
    std::vector<Node> nodes;
    int lastStep = -1;
    std::string key;
    Ref<SceneObject> owner;
    Call complete;
    bool isLoop = false;
    int round = 0;            // 0: not playing; new with each Play, so callbacks of an earlier round are ignored
    std::vector<int> tweens;  // ids only, since the tweens hold the sequence
};
using State = LeanTweenQueue::State;

// A sequence is kept alive by the tween that it waits for, so it ends with the tween's object.
static std::map<std::string, std::weak_ptr<State>, std::less<>> s_sequences;
static int s_rounds;

// An entry can outlive its sequence if the tween that held it went away with its object, so
// finding the key is not enough.
static std::shared_ptr<State> Find(std::string_view key) {
    const auto found = s_sequences.find(key);
    const auto playing = found == s_sequences.end() ? nullptr : found->second.lock();
    return playing && playing->round > 0 ? playing : nullptr;
}

static void Stop(State& queue) {
    // The round is cleared before the tweens are cancelled, so anything this sets off finds the
    // sequence stopped.
    if (std::exchange(queue.round, 0) == 0) return;
    for (const int id : std::exchange(queue.tweens, {})) engine::findTween(id).cancel();
    if (const auto known = s_sequences.find(queue.key); known != s_sequences.end()) s_sequences.erase(known);
}

static void StartStep(const std::shared_ptr<State>& queue, int after);

static void EndStep(const std::shared_ptr<State>& queue, int step) {
    std::erase_if(queue->tweens, [](int id) { return !engine::findTween(id); });
    const bool more = std::ranges::any_of(queue->nodes, [&](const State::Node& node) { return node.step > step; });
    if (more) return StartStep(queue, step);
    const int round = queue->round;
    if (!queue->isLoop) {       // first, since `complete` may play another one with this key
        queue->tweens.clear();  // tweens beside the last step run to their own end
        Stop(*queue);
    }
    queue->complete();
    if (queue->isLoop && queue->round == round) StartStep(queue, -1);
}

static void StartStep(const std::shared_ptr<State>& queue, int after) {
    // Step numbers may have gaps: with steps 0, 1 and 5, an `after` of 1 leads to 5, and -1 leads
    // to the lowest.
    int step = INT_MAX;
    for (const State::Node& node : queue->nodes) {
        if (node.step > after) step = std::min(step, node.step);
    }
    const int round = queue->round;
    bool first = true;
    // A copy, as start() can run a callback that appends nodes.
    for (const State::Node& node : std::vector(queue->nodes)) {
        if (node.step != step) continue;
        Tween tween = node.start();
        // Stop couldn't cancel this tween, since its id is not in `tweens` yet.
        if (queue->round != round) return tween.cancel();  // a callback has ended or replaced the sequence
        if (!tween) return Stop(*queue);                   // the object to move is gone
        // If a step lists tweens of 0.3 and 1 seconds in this order, the next step begins after
        // 0.3 seconds while the other runs on. The captured `queue` is what keeps the State alive.
        tween.onComplete([queue, step, round, complete = node.complete, leads = std::exchange(first, false)] {
            complete();
            if (leads && queue->round == round) EndStep(queue, step);
        });
        queue->tweens.push_back(tween.id());
    }
}

LeanTweenQueue::LeanTweenQueue() : m_state(std::make_shared<State>()) {}

LeanTweenQueue& LeanTweenQueue::Append(std::function<Tween()> start, int step, Call complete) {
    // A given number also sets lastStep back: after steps 0, 1 and 2, an append to step 0 followed
    // by one without a number lands in step 1.
    m_state->lastStep = step < 0 ? m_state->lastStep + 1 : step;
    m_state->nodes.push_back({m_state->lastStep, std::move(start), std::move(complete)});
    return *this;
}

// Pauses and callbacks are steps, too, and last until the next frame at least.
static std::function<Tween()> Pause(State* queue, double seconds, LeanTweenQueue::Call call = {}) {
    // The pointer is raw because the State owns this function, and a shared one would keep the
    // State alive for good. The owner is read when the pause starts, so SetGameObject may come
    // later in the chain.
    return [=] {
        call();
        return engine::delayedCall(
            seconds, [] {}, queue->owner);
    };
}
LeanTweenQueue& LeanTweenQueue::AppendInterval(double seconds, int step) {
    return Append(Pause(m_state.get(), seconds), step);
}
LeanTweenQueue& LeanTweenQueue::AppendCallback(Call call, int step) {
    return Append(Pause(m_state.get(), 0, std::move(call)), step);
}
LeanTweenQueue& LeanTweenQueue::OnStart(Call call) {
    // In a sequence without steps, this makes the callback step 0, and the next append becomes
    // step 1.
    m_state->lastStep = std::max(m_state->lastStep, 0);
    m_state->nodes.insert(m_state->nodes.begin(), {0, Pause(m_state.get(), 0, std::move(call)), {}});
    return *this;
}
LeanTweenQueue& LeanTweenQueue::OnComplete(Call call) {
    m_state->complete = std::move(call);
    return *this;
}

LeanTweenQueue& LeanTweenQueue::SetId(std::string_view key, SceneObject* owner) {
    m_state->key = key;
    return owner ? SetGameObject(owner) : *this;
}
LeanTweenQueue& LeanTweenQueue::SetGameObject(SceneObject* owner) {
    m_state->owner = owner;
    return *this;
}

LeanTweenQueue& LeanTweenQueue::Play() {
    if (m_state->nodes.empty()) return *this;
    // Kill stops another sequence with this key; Stop is needed for this one when it has no key.
    // Registration comes before StartStep, whose callbacks may already look for the key.
    LeanTweenSequence::Kill(m_state->key);
    Stop(*m_state);
    m_state->round = ++s_rounds;
    if (!m_state->key.empty()) s_sequences[m_state->key] = m_state;
    StartStep(m_state, -1);
    return *this;
}
LeanTweenQueue& LeanTweenQueue::PlayLoop() {
    m_state->isLoop = true;
    return Play();
}
void LeanTweenQueue::Dispose() {
    Stop(*m_state);
}

LeanTweenQueue LeanTweenSequence::Sequence() {
    return {};
}
bool LeanTweenSequence::IsTweening(std::string_view key) {
    return Find(key) != nullptr;
}
void LeanTweenSequence::Kill(std::string_view key, bool complete) {
    // Holding the State here keeps it alive after Stop has cancelled the tweens, so `complete` can
    // still be read.
    const auto queue = Find(key);
    if (!queue) return;
    Stop(*queue);
    if (complete) engine::delayedCall(0, queue->complete, queue->owner);
}
void LeanTweenSequence::Dispose() {
    // Stop erases from s_sequences, so the loop runs over the contents taken out of it.
    for (const auto& [key, sequence] : std::exchange(s_sequences, {})) {
        if (const auto queue = sequence.lock()) Stop(*queue);
    }
    engine::cancelAllTweens();
}

static Tween MoveAxis(SceneObject* object, bool inWorld, int axis, float to, double seconds) {
    // StartStep stops the sequence when it gets this empty tween.
    if (!object) return {};
    return engine::tween(
        seconds,
        [=, from = std::optional<float>()](float part) mutable {
            engine::Vec3 place = inWorld ? object->position() : object->localPosition;
            // The start is read at the first update, so the object may move between creation and
            // then. From 10 to 40, a `part` of 0.5 gives 25. The other axes are read anew each
            // time, which lets tweens on different axes run together.
            if (!from) from = place[axis];
            place[axis] = *from + (to - *from) * part;
            inWorld ? object->setPosition(place) : void(object->localPosition = place);
        },
        object);
}
Tween MoveY(SceneObject* object, float to, double seconds) {
    return MoveAxis(object, true, 1, to, seconds);
}
Tween MoveLocalX(SceneObject* object, float to, double seconds) {
    return MoveAxis(object, false, 0, to, seconds);
}
Tween MoveLocalY(SceneObject* object, float to, double seconds) {
    return MoveAxis(object, false, 1, to, seconds);
}
Tween MoveLocalZ(SceneObject* object, float to, double seconds) {
    return MoveAxis(object, false, 2, to, seconds);
}

}  // namespace game
