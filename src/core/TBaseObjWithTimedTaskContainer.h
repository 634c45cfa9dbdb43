// A container whose objects timed tasks work on: it finds them by the task, and removes the tasks with their object.
// Clear it with eFollowProcess::Yes and don't Set it, else it keeps the ids of tasks whose objects have gone.
#pragma once
#include "core/BaseObjTimedTaskSupporter.h"
#include "core/IObjWithTimedTaskContainer.h"
#include "core/TDefaultObjContainer.h"

namespace game {

// The link between task and object is kept twice: m_repoTimedTask leads from a task to its
// object's id, and the object holds the ids of its tasks. Registering, unregistering and
// RemoveData change both sides together. Where SupportTimedTask() is false, those parts are
// discarded at compile time.
template <class Self, class Obj, class Event>
class TBaseObjWithTimedTaskContainer : public TDefaultObjContainer<Self, ObjID, Obj, Event>,
                                       public IObjWithTimedTaskContainer {
    using Container = TDefaultObjContainer<Self, ObjID, Obj, Event>;

public:
    Ptr<const Obj> GetDataByTimedTask(std::int64_t timedTaskID) const { return Target(timedTaskID); }
    std::vector<Ptr<const Obj>> GetAllDataOnTimedTask() const {  // an object with two tasks comes twice
        std::vector<Ptr<const Obj>> targets;
        for (const auto& [timedTaskID, targetObjID] : m_repoTimedTask) {
            // A task whose object is no longer found is left out, so the result can be shorter
            // than the map.
            if (auto target = this->GetData(targetObjID)) targets.push_back(std::move(target));
        }
        return targets;
    }

    bool ExistsOnTimedTask() const final { return !m_repoTimedTask.empty(); }
    bool ContainsTimedTaskBaseObj(std::int64_t timedTaskID) const final {
        return m_repoTimedTask.contains(timedTaskID);
    }
    void RegisterTimedTaskToBaseObj(const ObjID& targetObjID, std::int64_t timedTaskID) final {
        // Task 0 and an invalid object id are only reported; nothing is stored.
        if (timedTaskID == 0 || !this->ValidateID(targetObjID)) return ReportUnknownTask(targetObjID, timedTaskID);
        if constexpr (Container::SupportTimedTask()) {
            const Ptr<Obj> target = this->Stored(targetObjID);
            // A task belongs to the first object it was registered for. If task 7 is on object A,
            // registering it for B changes nothing and calls no hook.
            if (!target || !m_repoTimedTask.emplace(timedTaskID, targetObjID).second) return;
            target->AddTimedTaskID(timedTaskID);
            OnRegisterTimedTask(*target, timedTaskID);
        }
    }
    void UnregisterTimedTaskFromBaseObj(std::int64_t timedTaskID) final {
        if constexpr (Container::SupportTimedTask()) {
            const Ptr<Obj> target = Target(timedTaskID);
            if (!target) return;
            End(*target, timedTaskID);
            target->RemoveTimedTaskID(timedTaskID);
        }
    }

protected:
    virtual void OnRegisterTimedTask(Obj&, std::int64_t /*timedTaskID*/) {}
    // Runs while the task is still in the map and among the object's own ids; both are cleared
    // afterwards.
    virtual void OnUnregisterTimedTask(Obj&, std::int64_t /*timedTaskID*/) {}

    Ptr<Obj> RemoveData(const ObjID& id) final {
        // The local pointer keeps the object alive for the hooks below, after the container has
        // given it up.
        const Ptr<Obj> object = Container::RemoveData(id);
        if constexpr (Container::SupportTimedTask()) {
            if (!object) return object;
            const HashSet<std::int64_t> timedTaskIDs = object->TimedTaskIDs();  // the hook may unregister them itself
            for (const std::int64_t timedTaskID : timedTaskIDs) End(*object, timedTaskID);
            object->ClearTimedTaskIDs();
        }
        return object;
    }

private:
    // Looks up twice, from task to object id and from there to the stored object; null if the task
    // is unknown.
    Ptr<Obj> Target(std::int64_t timedTaskID) const {
        const auto found = m_repoTimedTask.find(timedTaskID);
        return found == m_repoTimedTask.end() ? nullptr : this->Stored(found->second);
    }
    void End(Obj& target, std::int64_t timedTaskID) {
        engine::guarded("OnUnregisterTimedTask", [&] { OnUnregisterTimedTask(target, timedTaskID); });
        // Erasing by key does no harm if the hook has already taken the task out.
        m_repoTimedTask.erase(timedTaskID);
    }

    HashMap<std::int64_t, ObjID> m_repoTimedTask;
};

}  // namespace game
