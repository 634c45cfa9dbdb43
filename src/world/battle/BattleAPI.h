// The battle library: it computes each battle, and the server computes it again. It is asked by the names that it
// exports, which BattleEntries.def lists, and answers by the callbacks of BattleCallbacks.def meanwhile:
//     BattleAPI::Battle_UpdateCombat(&combatID, milliseconds);
// It doesn't come with the client's sources. Without it the game runs, but no battle begins.
#pragma once
#include <utility>

#include "world/battle/BattleRecords.h"

namespace game::BattleAPI {

void Init();         // tells it of the callbacks, once; the log says when there is no library
bool IsAvailable();  // it was found by Init

std::int64_t EngineVersion();  // 0 without it
void DestroyManager();         // with its combat; from inside a callback, once the library has returned
bool IsEnding();               // until then: nobody cares any more what it tells

void* Entry(const char* name);  // throws when it can't be found

struct UnderWay {  // a call, during which it may call back
    UnderWay();
    UnderWay(const UnderWay&) = delete;
    ~UnderWay();
};
// What the library is given. An id stays as it was until the end of the call, whatever callbacks do to the caller's.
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
