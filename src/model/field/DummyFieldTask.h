// A march that only this player sees: the troop of a hero that he will win, on its way home. It appears as soon as the
// player has the timed task that belongs to it.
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
    static void Remove();                      // a march that still waits for its timed task isn't removed
    static Ptr<const FieldTaskObj> Current();  // null when there is none
    static std::int64_t HeroKind();

private:
    static inline Ptr<const FieldTaskObj> s_shown, s_waiting;
    static inline ObjID s_waitsFor;
};

}  // namespace game
