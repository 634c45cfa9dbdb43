// The battle library, which computes each battle; the server computes it again. Its functions have the names that the
// library exports (BattleEntries.def), and while one runs, the library calls back (BattleCallbacks.def):
//     BattleAPI::Battle_UpdateCombat(&combatID, milliseconds);
// The library doesn't come with the client's sources. Without it the game runs, but no battle begins.
#pragma once
#include <utility>

#include "world/battle/BattleRecords.h"

namespace game::BattleAPI {

void Init();         // registers the callbacks, once; logs an error without a library
bool IsAvailable();  // whether the library was found

std::int64_t EngineVersion();  // 0 without the library
void DestroyManager();         // also ends the combat; inside a callback, only once the library has returned
bool IsEnding();               // true while that is pending: callbacks are ignored

void* Entry(const char* name);  // a function of the library; throws if there is none

struct UnderWay {  // exists during a call, in which the library may call back
    UnderWay();
    UnderWay(const UnderWay&) = delete;
    ~UnderWay();
};
// An argument for the library. Ids are copied, so that callbacks can't change them during the call.
template <class T>
struct Argument {
    T value;
    operator T() const { return value; }
};
template <>
struct Argument<const ObjID*> {
    explicit Argument(const ObjID* id) : value(*id) {}
    ObjID value;
    operator const ObjID*() const { return &value; }
};
template <class... A>
bool Call(std::int32_t (*entry)(A...), std::type_identity_t<A>... arguments) {
    const UnderWay call;
    return entry(Argument<A>{arguments}...) != 0;
}

#define ENTRY(name, ...)                                                                         \
    template <class... A>                                                                        \
    bool name(A&&... arguments) {                                                                \
        static auto* const call = reinterpret_cast<std::int32_t (*)(__VA_ARGS__)>(Entry(#name)); \
        return Call(call, std::forward<A>(arguments)...);                                        \
    }
#include "world/battle/BattleEntries.def"
#undef ENTRY

}  // namespace game::BattleAPI
