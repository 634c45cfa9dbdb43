// A march that only this player sees: the troop of a hero whom he will win, on its way home. It comes once he has its
// timed task.
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
namespace proto {
struct INFO_DUMMY_FIELD_TASK;
}
struct FieldTaskObj;

class DummyFieldTask {
public:
    static void Set(const proto::INFO_DUMMY_FIELD_TASK& record);
    static void Remove();                      // one that waits for its timed task still comes
    static Ptr<const FieldTaskObj> Current();  // null when there is none
    static std::int64_t HeroKind();

private:
    static inline Ptr<const FieldTaskObj> s_shown, s_waiting;
    static inline ObjID s_waitsFor;
};

}  // namespace game
