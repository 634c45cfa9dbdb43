// A machine with several states at work at once. Each has a routine that the machine advances by hand, one step in
// each UpdateCoState; whatever the routine waits for counts as come, so long waits are `co_await CFSM::WaitForSec(2)`.
//
// A state comes in at the end of a step, makes way for its successor, or is cleared when its routine has ended.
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

    bool enable;  // it rests while this is off

    void UpdateCoState();
    bool AddState(Ptr<CoState> state);  // one of each class
    Ptr<CoState> FindState(const std::type_info& type) const;

    // These change nothing and answer false while a step runs.
    bool ChangeState(const std::type_info& type, Ptr<CoState> next);
    bool ChangeMainState(Ptr<CoState> state);
    bool RemoveMainState();  // all that are active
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
engine::Routine WaitForSec(double seconds);  // of the game's time
}

}  // namespace game
