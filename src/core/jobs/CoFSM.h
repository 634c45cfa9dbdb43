// A state machine in which several states can be active at once. Each state has a routine, and each UpdateCoState runs
// one step of it. Whatever a routine awaits counts as done by the next step, so use CFSM::WaitForSec for long waits.
//
// A state starts at the end of a step. It ends when a successor replaces it, or when its routine has ended.
#pragma once
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "core/Ptr.h"
#include "engine/Routine.h"

namespace game {

class CoFSM;

class CoState {
public:
    virtual ~CoState() = default;
    virtual void OnStart() = 0;
    virtual void OnClear() = 0;
    virtual void OnChangeMainstate() {}

    std::string StateName() const { return engine::plainName(typeid(*this)); }
    CoFSM* MyFsm() const { return m_fsm; }
    void SetCoUpdater(engine::Routine routine);
    void SetNextState(Ptr<CoState> next) { m_next = std::move(next); }

private:
    friend CoFSM;
    void Clear();

    Ptr<CoState> m_next;
    std::shared_ptr<engine::RoutineState> m_updater;
    CoFSM* m_fsm = nullptr;
};

class CoFSM {
public:
    explicit CoFSM(bool enable) : enable(enable) {}
    CoFSM(const CoFSM&) = delete;

    bool enable;  // while false, UpdateCoState does nothing

    void UpdateCoState();
    bool AddState(Ptr<CoState> state);  // false if there is already one of its class
    Ptr<CoState> FindState(const std::type_info& type) const;

    // These do nothing and return false while UpdateCoState runs.
    bool ChangeState(const std::type_info& type, Ptr<CoState> next);
    bool ChangeMainState(Ptr<CoState> state);
    bool RemoveMainState();  // removes all active states
    bool RemoveState(const std::type_info& type);
    bool CleanUpCoState();

    void OnChangeMainState();
    int CountStates() const { return static_cast<int>(m_active.size() + m_new.size()); }
    Ptr<CoState> CurMainState() const { return m_active.empty() ? nullptr : m_active.front(); }
    std::string MainStateName() const { return m_active.empty() ? "null" : m_active.front()->StateName(); }
    std::string ToString() const;

private:
    void Update(Ptr<CoState>& place);

    std::vector<Ptr<CoState>> m_active;  // the first is the main state
    std::vector<Ptr<CoState>> m_new;
    bool m_updating = false;
};

namespace CFSM {
engine::Routine WaitForSec(double seconds);  // in game time
}

}  // namespace game
