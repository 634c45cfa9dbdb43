/*
 * Steps the routine of each active state once per UpdateCoState, and swaps in successors right
 * after the step. Added states wait in m_new until the active ones have been stepped, so the list
 * being walked doesn't grow. Meanwhile m_updating makes the methods that replace or remove states
 * refuse, while AddState and a state's own SetNextState still work.
 */
#include "core/jobs/CoFSM.h"

#include "core/text/Format.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/RoutineRunner.h"

namespace game {

void CoState::SetCoUpdater(engine::Routine routine) {
    m_updater = engine::holdRoutine(std::move(routine));
}

void CoState::Clear() {
    // The exchange keeps a second Clear from calling OnClear again. It also means that MyFsm() is
    // already null inside OnClear.
    if (!std::exchange(m_fsm, nullptr)) return;
    m_updater = nullptr;
    m_next = nullptr;
    engine::guarded([&] { return "OnClear of " + StateName(); }, [&] { OnClear(); });
}

static void Start(CoState& state) {
    engine::guarded([&] { return "OnStart of " + state.StateName(); }, [&] { state.OnStart(); });
}

void CoFSM::Update(Ptr<CoState>& place) {
    const Ptr<CoState> state = place;
    // Holds the routine during its own step, in which the state may call SetCoUpdater and replace
    // m_updater.
    const auto updater = state->m_updater;
    const bool running = updater && engine::stepRoutine(*updater);
    // Read after the step, so a successor set by the routine takes over in this same update. Its
    // OnStart runs now, but its routine is first stepped by the next update.
    if (const Ptr<CoState> next = state->m_next) {
        place = next;
        next->m_fsm = this;
        state->Clear();
        Start(*next);
    } else if (!running) {
        state->Clear();
    }
}

void CoFSM::UpdateCoState() {
    if (!enable || std::exchange(m_updating, true)) return;
    for (Ptr<CoState>& place : m_active) Update(place);
    for (std::size_t i = 0; i < m_new.size(); ++i) {  // OnStart may add more
        const Ptr<CoState> state = m_new[i];
        Start(*state);
        m_active.push_back(state);
    }
    m_new.clear();
    m_updating = false;
}

static const std::type_info& TypeOf(const CoState& state) {
    return typeid(state);
}
static auto Find(const std::vector<Ptr<CoState>>& states, const std::type_info& type) {
    return std::find_if(states.begin(), states.end(), [&](const auto& state) { return TypeOf(*state) == type; });
}

Ptr<CoState> CoFSM::FindState(const std::type_info& type) const {
    for (const auto* states : {&m_active, &m_new}) {
        if (const auto found = Find(*states, type); found != states->end()) return *found;
    }
    return nullptr;
}

bool CoFSM::AddState(Ptr<CoState> state) {
    if (FindState(TypeOf(*state))) return false;
    state->m_fsm = this;
    m_new.push_back(std::move(state));
    return true;
}

bool CoFSM::ChangeState(const std::type_info& type, Ptr<CoState> next) {
    const Ptr<CoState> state = m_updating ? nullptr : FindState(type);
    // Only notes the successor: an active state still gets one more step before the next update
    // swaps it.
    if (state) state->SetNextState(std::move(next));
    return state != nullptr;
}

bool CoFSM::ChangeMainState(Ptr<CoState> state) {
    if (m_updating) return false;
    RemoveMainState();
    AddState(std::move(state));
    return true;
}

bool CoFSM::RemoveMainState() {
    if (m_updating || m_active.empty()) return false;
    // The list is emptied first, so OnClear already finds no active states.
    for (const Ptr<CoState>& state : std::exchange(m_active, {})) state->Clear();
    return true;
}

bool CoFSM::RemoveState(const std::type_info& type) {
    if (m_updating) return false;
    const int before = CountStates();
    if (const auto found = Find(m_active, type); found != m_active.end()) {
        const Ptr<CoState> state = *found;
        m_active.erase(found);
        state->Clear();
    }
    // A state still in m_new hasn't been started, so it goes without OnClear.
    if (const auto found = Find(m_new, type); found != m_new.end()) m_new.erase(found);
    return CountStates() < before;
}

bool CoFSM::CleanUpCoState() {
    if (m_updating) return false;
    RemoveMainState();
    m_new.clear();
    return true;
}

void CoFSM::OnChangeMainState() {
    if (const Ptr<CoState> main = CurMainState()) main->OnChangeMainstate();
}

std::string CoFSM::ToString() const {
    std::string text = "<-- CFSM Information ----------\n";
    text += *Format("State List : Active = {0} Reserved = {1}\n", m_active.size(), m_new.size());
    for (std::size_t i = 0; i < m_active.size(); ++i) text += *Format("A[{0}] {1}\n", i, m_active[i]->StateName());
    for (std::size_t i = 0; i < m_new.size(); ++i) text += *Format("R[{0}] {1}\n", i, m_new[i]->StateName());
    return text + "--- CFSM Information ---------->\n";
}

engine::Routine CFSM::WaitForSec(double seconds) {
    // With 0.1 seconds and frames of 0.04, the rest goes 0.06, 0.02, -0.02: three frames. Zero or
    // less doesn't wait at all.
    for (; seconds > 0; seconds -= engine::frame().delta) co_await engine::nextFrame();
}

}  // namespace game
