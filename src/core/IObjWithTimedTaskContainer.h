// A container whose objects timed tasks work on. Whoever keeps the tasks tells it which one begins or ends on which
// object, and needn't know what it holds.
#pragma once
#include <cstdint>

#include "core/ObjID.h"

namespace game {

class IObjWithTimedTaskContainer {
public:
    virtual bool ExistsOnTimedTask() const = 0;
    virtual bool ContainsTimedTaskBaseObj(std::int64_t timedTaskID) const = 0;
    virtual void RegisterTimedTaskToBaseObj(const ObjID& targetObjID, std::int64_t timedTaskID) = 0;
    virtual void UnregisterTimedTaskFromBaseObj(std::int64_t timedTaskID) = 0;

protected:
    ~IObjWithTimedTaskContainer() = default;
    static void ReportUnknownTask(const ObjID& targetObjID, std::int64_t timedTaskID);
};

}  // namespace game
